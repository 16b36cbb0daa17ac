import { rootReducer, type RootState } from '@/store/root_reducer';

// The common reactions, through the slices that have them. A row names the kind of record as its actions and
// payloads do, and where a new record goes.
const KINDS: { key: keyof RootState; kind: string; type: string; place: 'front' | 'end'; query?: object }[] =
  [
    { key: 'tasks', kind: 'task', type: 'TASK', place: 'end', query: { projectId: 'p1' } },
    { key: 'taskGroups', kind: 'taskGroup', type: 'TASK_GROUP', place: 'end', query: { projectId: 'p1' } },
    { key: 'milestones', kind: 'milestone', type: 'MILESTONE', place: 'front', query: { projectId: 'p1' } },
    { key: 'projects', kind: 'project', type: 'PROJECT', place: 'front', query: {} },
    { key: 'docs', kind: 'doc', type: 'DOC', place: 'front', query: { projectId: 'p1' } },
    {
      key: 'folders',
      kind: 'folder',
      type: 'FOLDER',
      place: 'end',
      query: { projectId: 'p1', folderId: 'f1' },
    },
    { key: 'embeds', kind: 'embed', type: 'EMBED', place: 'end', query: { projectId: 'p1' } },
    { key: 'checklists', kind: 'checklist', type: 'CHECKLIST', place: 'end' },
    { key: 'recursionRules', kind: 'rule', type: 'RECURSION_RULE', place: 'end' },
  ];

const EMPTY = rootReducer(undefined, { type: 'START' });

const reduce = (state: RootState, ...actions: [type: string, payload?: object][]) =>
  actions.reduce((current, [type, payload]) => rootReducer(current, { type, payload }), state);

describe.each(KINDS)('$key', ({ key, kind, type, place, query }) => {
  const idName = `${kind}Id`;
  const items = (state: RootState): any[] => (state[key] as any).items;
  const ids = (state: RootState) => items(state).map(({ id }) => id);
  const find = (state: RootState, id: string) => items(state).find((record) => record.id === id);
  const stored = reduce(
    EMPTY,
    [`${type}_ADD_SOCKET`, { [kind]: { id: 'a', name: 'A', color: 'red' } }],
    [`${type}_ADD_SOCKET`, { [kind]: { id: 'b', name: 'B' } }],
  );

  const made = { id: 'temp-1', name: 'New' };
  const created = {
    [idName]: 'new',
    [kind]: { id: 'new' },
    fragment: made,
  };
  const copy: [string, object] = [`${type}_ADD_SOCKET`, { [kind]: { id: 'new', name: 'New' } }];

  if (query) {
    it('takes in a fetched page and keeps the rest', () => {
      const page = {
        [`${kind}s`]: [
          { id: 'c', name: 'C' },
          { id: 'b', name: 'Fresh' },
        ],
        ...query,
      };
      const state = reduce(stored, [`${type}S_FETCH_REQUESTED`, query], [`${type}S_FETCH_SUCCEEDED`, page]);

      expect(new Set(ids(state))).toEqual(new Set(['a', 'b', 'c']));
      expect(find(state, 'a')).toBe(find(stored, 'a'));
      expect(find(state, 'b').name).toBe(key === 'projects' ? 'B' : 'Fresh'); // projects follow their events
      expect(JSON.stringify((state[key] as any).fetchInfo)).toContain('"fetched":true');
    });

    it('remembers a failed list and keeps its records', () => {
      const state = reduce(stored, [`${type}S_FETCH_REQUESTED`, query], [`${type}S_FETCH_FAILED`, query]);

      expect(ids(state)).toEqual(ids(stored));
      expect(JSON.stringify((state[key] as any).fetchInfo)).toContain('"error":true');
    });
  }

  it('ends with one record whichever comes first, the answer or the copy of the socket', () => {
    const pending = reduce(stored, [`${type}_CREATE_REQUESTED`, { [kind]: made }]);
    expect(ids(pending).at(place === 'front' ? 0 : -1)).toBe('temp-1');

    for (const state of [
      reduce(pending, [`${type}_CREATE_SUCCEEDED`, created], copy),
      reduce(pending, copy, [`${type}_CREATE_SUCCEEDED`, created]),
    ]) {
      expect([...ids(state)].sort()).toEqual(['a', 'b', 'new']);
      expect(find(state, 'new').name).toBe('New');
    }
  });

  it('keeps what the socket has told of a new record before the answer', () => {
    const told = { id: 'new', name: 'New', owner: 'u1' };
    const state = reduce(
      stored,
      [`${type}_CREATE_REQUESTED`, { [kind]: made }],
      [`${type}_ADD_SOCKET`, { [kind]: told }],
      [`${type}_CREATE_SUCCEEDED`, created],
    );
    expect(find(state, 'new').owner).toBe('u1');
  });

  it('knows a new record again that was edited before the answer', () => {
    const edited = reduce(
      stored,
      [`${type}_CREATE_REQUESTED`, { [kind]: made }],
      [`${type}_UPDATE_SOCKET`, { [idName]: 'temp-1', [kind]: { name: 'Renamed' } }],
    );
    const saved = reduce(edited, [`${type}_CREATE_SUCCEEDED`, created]);
    const refused = reduce(edited, [`${type}_CREATE_FAILED`, { fragment: made }]);

    expect(find(saved, 'new').name).toBe('Renamed');
    expect([...ids(saved)].sort()).toEqual(['a', 'b', 'new']);
    expect(ids(refused)).toEqual(ids(stored));
  });

  it('changes the given fields of one record', () => {
    const change = { [idName]: 'a', [kind]: { name: 'Changed', color: null } };
    const state = reduce(stored, [`${type}_UPDATE_SOCKET`, change]);

    expect(find(state, 'a')).toMatchObject({ name: 'Changed', color: null });
    expect(find(state, 'b')).toBe(find(stored, 'b'));
    // The echo of a change says nothing new.
    expect(reduce(state, [`${type}_UPDATE_SOCKET`, change])).toBe(state);
  });

  it('keeps a good record when a fetch fails, unless the service says that it is gone', () => {
    const asked = reduce(stored, [`${type}_FETCH_REQUESTED`, { [idName]: 'a' }]);
    expect(find(asked, 'a')).toMatchObject({ name: 'A', loading: true });

    const failed = reduce(asked, [`${type}_FETCH_FAILED`, { [idName]: 'a' }]);
    expect(find(failed, 'a')).toEqual(find(stored, 'a'));

    const gone = reduce(asked, [`${type}_FETCH_FAILED`, { [idName]: 'a', status: 403 }]);
    expect(find(gone, 'a')).toEqual({ id: 'a', error: true, refused: true });

    const never = reduce(stored, [`${type}_FETCH_REQUESTED`, { [idName]: 'x' }]);
    expect(find(reduce(never, [`${type}_FETCH_FAILED`, { [idName]: 'x' }]), 'x')).toEqual({
      id: 'x',
      error: true,
    });
  });

  it('lets go of a removed record and of all with the team', () => {
    const removed = find(reduce(stored, [`${type}_REMOVE_SOCKET`, { [idName]: 'a' }]), 'a');
    expect(removed ?? { removed: true }).toMatchObject({ removed: true });
    expect(reduce(stored, ['TEAM_CHANGE'])[key]).toBe(EMPTY[key]);
  });

  it('asks once for what a long break has made stale', () => {
    const marked = reduce(stored, ['MARK_ALL_FOR_REFETCH']);
    expect(find(marked, 'a')).toMatchObject({ name: 'A', shouldRefetch: true });

    const asked = reduce(marked, [`${type}_FETCH_REQUESTED`, { [idName]: 'a' }]);
    const failed = reduce(asked, [`${type}_FETCH_FAILED`, { [idName]: 'a' }]);
    expect(find(failed, 'a').shouldRefetch).toBeUndefined();
  });
});

it.each<[keyof RootState, string, string, object, object]>([
  ['projects', 'PROJECT', 'project', {}, { archived: false }],
  ['subteams', 'SUBTEAM', 'subteam', {}, {}],
  ['taskGroups', 'TASK_GROUP', 'taskGroup', { project: 'p1' }, { projectIds: ['p1'] }],
  ['milestones', 'MILESTONE', 'milestone', { project: 'p1' }, { projectId: 'p1' }],
  ['discussions', 'DISCUSSION', 'discussion', { project: null }, {}],
  ['docs', 'DOC', 'doc', { folder: 'f1', parent_doc_id: null }, { projectId: 'p1', folderId: 'f1' }],
  [
    'folders',
    'FOLDER',
    'folder',
    { project_id: 'p1', parent_folder: 'f1', type: 'doc' },
    { projectId: 'p1', folderId: 'f1' },
  ],
  ['embeds', 'EMBED', 'embed', { project_id: 'p1' }, { projectId: 'p1' }],
  ['customFields', 'CUSTOM_FIELD', 'customField', {}, {}],
  ['templates', 'TEMPLATE', 'template', { type: 'task' }, { type: 'task' }],
  ['roles', 'ROLE', 'role', {}, {}],
  ['tasksViews', 'TASKS_VIEW', 'tasksView', { project_id: null }, {}],
])(
  '%s: what was deleted during a long break goes with the next whole list',
  (key, type, kind, fields, query) => {
    const add = (id: string, others: object): [string, object] => [
      `${type}_ADD_SOCKET`,
      { [kind]: { id, ...others } },
    ];
    const elsewhere = { archived: true, project: 'p2', project_id: 'p2', type: 'other', folder: 'f2' };
    const isWhole = ['subteams', 'customFields', 'roles'].includes(key);
    const stored = reduce(
      EMPTY,
      add('kept', fields),
      add('gone', fields),
      ...(isWhole ? [] : [add('elsewhere', elsewhere)]),
      ['MARK_ALL_FOR_REFETCH'],
    );
    const answer = { [`${kind}s`]: [{ id: 'kept', ...fields }], ...query };
    const getIds = (state: RootState) => (state[key] as any).items.map(({ id }: any) => id).sort();
    const succeeded = `${type}S_FETCH_SUCCEEDED`;
    expect(getIds(reduce(stored, [succeeded, { ...answer, hasMore: true }]))).toContain('gone');
    expect(getIds(reduce(stored, [succeeded, answer]))).toEqual(isWhole ? ['kept'] : ['elsewhere', 'kept']);
  },
);

it.each([
  ['folders', 'FOLDERS', { projectId: 'p1', folderId: 'f1' }],
  ['embeds', 'EMBEDS', { projectId: 'p1' }],
  ['customFields', 'CUSTOM_FIELDS', {}],
  ['templates', 'TEMPLATES', { type: 'task' }],
  ['tasksViews', 'TASKS_VIEWS', { projectId: 'p1' }],
] as const)('%s are asked for again after a long break', (key, family, query) => {
  const fetched = reduce(EMPTY, [`${family}_FETCH_SUCCEEDED`, { ...query, [key]: [] }]);
  const isFetched = (state: RootState) => JSON.stringify(state[key].fetchInfo).includes('"fetched":true');
  expect(isFetched(fetched)).toBe(true);
  expect(isFetched(reduce(fetched, ['MARK_ALL_FOR_REFETCH']))).toBe(false);
});

it('still counts a removed record as removed when it is asked for again in vain', () => {
  const state = reduce(
    EMPTY,
    ['DOC_ADD_SOCKET', { doc: { id: 'd1', name: 'Plan' } }],
    ['DOC_REMOVE_SOCKET', { docId: 'd1' }],
    ['MARK_ALL_FOR_REFETCH'],
    ['DOC_FETCH_REQUESTED', { docId: 'd1' }],
    ['DOC_FETCH_FAILED', { docId: 'd1', status: 404 }],
  );
  expect(state.docs.items).toEqual([{ id: 'd1', removed: true }]);
});

it('leaves the whole state as it is when nobody answers', () => {
  expect(
    reduce(EMPTY, ['SOMETHING_ELSE'], ['TASK_UPDATE_SOCKET', { taskId: 'x', task: { name: 'X' } }]),
  ).toBe(EMPTY);
});

it('doesn’t bring back what was deleted here before the service could make it', () => {
  const embed = { id: 'temp-1', title: 'Page' };
  const before = reduce(EMPTY, ['EMBED_CREATE_REQUESTED', { embed }]);
  const after = reduce(before, ['EMBED_REMOVE_REQUESTED', { embedId: 'temp-1' }]);
  const failed = reduce(after, ['EMBED_CREATE_FAILED', { fragment: embed }]);
  const { items } = reduce(failed, ['REQUEST_REFUSED', { before, after }]).embeds;
  expect(items.filter(({ removed }) => !removed)).toEqual([]);
});
