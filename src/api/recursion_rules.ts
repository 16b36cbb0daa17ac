import type { Id, RecursionRuleRecord } from '@/store/records';

import { del, get, post, put, restCall } from './requests/call';
import { createFamily, family, listFamily, recordFamily } from './requests/families';
import type { Page } from './requests/fields';

interface RuleProps extends Partial<RecursionRuleRecord> {
  prompt?: string;
  recur_on_date_only?: boolean;
}

const ruleBody = (rule: RuleProps) => ({
  type: rule.type,
  trigger: rule.trigger,
  schedule: rule.schedule,
  till: rule.till,
  cron: rule.cron,
  bi_weekly: rule.bi_weekly,
  options: rule.options,
  fields: rule.fields,
  prompt: rule.prompt,
  recur_on_date_only: rule.recur_on_date_only,
});

export const fetchRecursionRules = restCall(({ projectId, offset, limit }: Page & { projectId?: Id }) =>
  get('rules', { project_id: projectId, offset, limit }),
);

export const createRecursionRule = restCall((rule: RuleProps) =>
  post('rules', { task_id: rule.source_task, milestone_id: rule.source_milestone, ...ruleBody(rule) }),
);

export const fetchRecursionRule = restCall((id: Id) => get<RecursionRuleRecord>(`rules/${id}`));

export const updateRecursionRule = restCall((id: Id, props: RuleProps) =>
  put(`rules/${id}`, ruleBody(props)),
);

export const removeRecursionRule = restCall((id: Id) => del(`rules/${id}`));

export const recursionRulesWorkers = [
  listFamily('RECURSION_RULES_FETCH', fetchRecursionRules, 'items'),
  createFamily('RECURSION_RULE_CREATE', createRecursionRule, ['rule'], ({ id }) => ({ ruleId: id })),
  recordFamily('RECURSION_RULE_FETCH', fetchRecursionRule, 'ruleId', 'rule'),
  family('RECURSION_RULE_UPDATE', updateRecursionRule, ['ruleId', 'ruleProps'], 'rule'),
  family('RECURSION_RULE_REMOVE', removeRecursionRule, ['ruleId']),
];
