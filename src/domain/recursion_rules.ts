import { createTempId } from '@/core/utils';
import { makeFindRecord, makeListSelector } from '@/domain/list_selector';
import { compareTexts } from '@/domain/sorting';
import { dispatchPromise, fetchResources } from '@/store';
import { getCurrentUser } from '@/store/accessors';
import type { Id, RecursionRuleRecord } from '@/store/records';

// A rule makes the service repeat a task or a milestone. The item names its rule; it learns of a new one only from
// the event socket.

type RuleProps = Partial<RecursionRuleRecord>;

const DEFAULT_RULE = {
  task: null,
  type: 'date',
  trigger: null,
  schedule: null,
  till: null,
  cron: null,
  bi_weekly: 0,
};

export const fetchRecursionRules = (projectId: Id, fetchAll?: boolean): Promise<any> =>
  fetchResources('RECURSION_RULES_FETCH_REQUESTED', { projectId }, fetchAll);

export const fetchRecursionRule = (ruleId: Id): Promise<RecursionRuleRecord> =>
  dispatchPromise({ type: 'RECURSION_RULE_FETCH_REQUESTED', payload: { ruleId } });

/** `fields` name the task or the milestone to repeat. The rule's times are on the user's clock, and stay on it. */
export function createRecursionRule(fields: RuleProps): Promise<any> {
  const user = getCurrentUser();
  const rule = {
    ...DEFAULT_RULE,
    ...fields,
    id: createTempId(),
    tz_offset: user?.tz_offset ?? 0,
    tz_iana: user?.tz_iana ?? 'UTC',
  };
  return dispatchPromise({ type: 'RECURSION_RULE_CREATE_REQUESTED', payload: { rule } });
}

/** With `preventSave` only the store changes. */
export const updateRecursionRule = (ruleId: Id, ruleProps: RuleProps, preventSave?: boolean): Promise<any> =>
  dispatchPromise({ type: 'RECURSION_RULE_UPDATE_REQUESTED', payload: { ruleId, ruleProps }, preventSave });

export const removeRecursionRule = (ruleId: Id): Promise<any> =>
  dispatchPromise({ type: 'RECURSION_RULE_REMOVE_REQUESTED', payload: { ruleId } });

const findRule = makeFindRecord<RecursionRuleRecord>((rule, id) => rule.id === id);
export const makeGetRecursionRule = () => findRule;

const getProjectRules = makeListSelector(
  (projectId: Id) => (rule: RecursionRuleRecord) => rule.project === projectId,
  { compare: (a, b) => compareTexts(a.id, b.id) },
);
/** The project's rules by their ids. */
export const makeGetSortedActiveProjectResourceRepeatRules = () => getProjectRules;
