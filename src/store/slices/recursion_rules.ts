import type { RecursionRuleRecord } from '@/store/records';
import {
  createSlice,
  creation,
  removal,
  singleFetch,
  socketChanges,
  toTombstone,
  update,
} from '@/store/entity_slice';
import { addMissing } from '@/store/record_list';
import type { EntitySlice, OwnerFetchStates } from '@/store/shapes';

/** Rules are fetched one by one: no fetch state is kept. */
export type RecursionRulesState = EntitySlice<RecursionRuleRecord, { project: OwnerFetchStates }>;

const initialState: RecursionRulesState = { items: [], fetchInfo: { project: {} } };

export const recursionRules = createSlice(initialState, {
  ...singleFetch('RECURSION_RULE_FETCH', 'rule'),
  ...creation('RECURSION_RULE_CREATE', 'rule', addMissing),
  RECURSION_RULE_UPDATE_REQUESTED: update('rule'),
  RECURSION_RULE_REMOVE_REQUESTED: removal('rule', toTombstone),
  ...socketChanges('RECURSION_RULE', 'rule'),
});
