import type { Handed } from '@/domain/containers';
import type { RecursionRuleRecord } from '@/store/records';

/** TODO: when. How a task or milestone repeats, as text; `RecursionRuleContainer` hands it the rule. */
export const ResourceRepeatText = ({ type }: Partial<Handed<RecursionRuleRecord>>) =>
  type ? 'Repeats' : null;
