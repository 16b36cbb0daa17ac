import type { RecursionRuleRecord } from '@/store/records';
import type { Action, EntitySlice, OwnerFetchStates } from '@/store/shapes';

export type RecursionRulesState = EntitySlice<RecursionRuleRecord, { project: OwnerFetchStates }>;

export const initialState: RecursionRulesState = { items: [], fetchInfo: { project: {} } };

export const recursionRules = (state = initialState, _action: Action): RecursionRulesState => state;
