import { rootReducer, type RootState } from '@/store/root_reducer';

const start = rootReducer(undefined, { type: '' });

// What the socket's actions are called, and how they name the record and its id.
it.each<[keyof RootState, string, string, string]>([
  ['roles', 'ROLE', 'role', 'roleId'],
  ['templates', 'TEMPLATE', 'template', 'templateId'],
  ['recursionRules', 'RECURSION_RULE', 'rule', 'ruleId'],
  ['embeds', 'EMBED', 'embed', 'embedId'],
  ['folders', 'FOLDER', 'folder', 'folderId'],
  ['goals', 'GOAL', 'goal', 'goalId'],
  ['goalGroups', 'GOAL_GROUP', 'goalGroup', 'groupId'],
  ['automations', 'AUTOMATION', 'automation', 'automationId'],
  ['forms', 'FORM', 'form', 'formId'],
  ['annotations', 'ANNOTATION', 'annotation', 'annotationId'],
])('%s follow the socket', (key, family, kind, idName) => {
  const getItems = (state: RootState) => (state[key] as { items: unknown[] }).items;
  const add = {
    type: `${family}_ADD_SOCKET`,
    payload: { [idName]: 'x1', [kind]: { id: 'x1', name: 'Old' } },
  };

  const added = rootReducer(start, add);
  expect(getItems(added)).toEqual([{ id: 'x1', name: 'Old' }]);
  expect(rootReducer(added, add)).toBe(added);

  const change = { id: 'x1', name: 'New', color: undefined };
  const updated = rootReducer(added, {
    type: `${family}_UPDATE_SOCKET`,
    payload: { [idName]: 'x1', [kind]: change },
  });
  expect(getItems(updated)).toEqual([{ id: 'x1', name: 'New' }]);

  const removed = rootReducer(updated, { type: `${family}_REMOVE_SOCKET`, payload: { [idName]: 'x1' } });
  expect(getItems(removed)).toEqual([{ id: 'x1', removed: true }]);
  expect(getItems(rootReducer(removed, { type: 'RESET_STORE' }))).toEqual([]);
});
