import { dispatchPromise } from '@/store';
import type { Id, RecursionRuleRecord } from '@/store/records';

export const fetchRecursionRule = (ruleId: Id): Promise<RecursionRuleRecord> =>
  dispatchPromise({ type: 'RECURSION_RULE_FETCH_REQUESTED', payload: { ruleId } });
