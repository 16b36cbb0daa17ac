/* eslint-disable @typescript-eslint/no-redeclare -- each name is both the list of its members and their type */

// Texts that the service stores and sends. Where all members are listed, this is their order.

type ValueOf<Members> = Members[keyof Members];

function named<Name extends string>(...names: Name[]): { readonly [Member in Name]: Member } {
  return Object.fromEntries(names.map((name) => [name, name])) as { [Member in Name]: Member };
}

export const TasksViewConfigType = {
  KANBAN: 'kanban',
  TABLE: 'table',
  CALENDAR: 'calendar',
  SWIMLANE: 'swimlane',
  TIMELINE: 'timeline',
  REPORT: 'report',
} as const;
export type TasksViewConfigType = ValueOf<typeof TasksViewConfigType>;

export const FullTimePeriod = { DAY: 'day', WEEK: 'week', MONTH: 'month', YEAR: 'year' } as const;
export type FullTimePeriod = ValueOf<typeof FullTimePeriod>;

export const TemplateType = {
  PROJECT: 'project',
  MILESTONE: 'milestone',
  TASK: 'task',
  SUBTASK: 'subtask',
  DOCUMENT: 'document',
  TASK_GROUP: 'task_group',
  CUSTOM_FIELD: 'custom_field',
  CUSTOM_FIELD_DROPDOWN_OPTION: 'custom_field_dropdown_option',
} as const;
export type TemplateType = ValueOf<typeof TemplateType>;

export const ProjectModuleName = named(
  'dashboard',
  'discussions',
  'docs',
  'files',
  'roadmap',
  'task',
  'calendar',
  'forms',
  'embed',
);
export type ProjectModuleName = ValueOf<typeof ProjectModuleName>;

export const CustomFieldAssociation = named('task', 'milestone', 'project');
export type CustomFieldAssociation = ValueOf<typeof CustomFieldAssociation>;

export const CustomFieldType = named(
  'budget',
  'text',
  'dropdown',
  'reminder',
  'number',
  'url',
  'phone',
  'email',
  'location',
  'currency',
  'checkbox',
  'date',
  'calc',
  'user',
  'datesdiff',
);
export type CustomFieldType = ValueOf<typeof CustomFieldType>;

/** `gt` and `lt` compare numbers; an "n" in front of the others turns them round. */
export const CustomFieldValueCompareOperator = named(
  'eq',
  'neq',
  'contains',
  'ncontains',
  'gt',
  'lt',
  'selected',
  'nselected',
  'populated',
  'npopulated',
);
export type CustomFieldValueCompareOperator = ValueOf<typeof CustomFieldValueCompareOperator>;

export const FormFieldType = named(
  'text',
  'textarea',
  'dropdown',
  'checkboxes',
  'number',
  'date',
  'file',
  'email',
);
export type FormFieldType = ValueOf<typeof FormFieldType>;

export const FavoriteType = named(
  'module',
  'fileFolder',
  'docFolder',
  'doc',
  'file',
  'projectEmbed',
  'personalTasks',
  'personalNotes',
  'createdByMe',
  'allTasks',
  'overview',
  'workloads',
  'usersList',
);
export type FavoriteType = ValueOf<typeof FavoriteType>;

export const MentionSuggestionType = named('user', 'label', 'special');
export type MentionSuggestionType = ValueOf<typeof MentionSuggestionType>;

export const MentionSpecialSuggestion = named('everyone', 'here', 'subscribers');
export type MentionSpecialSuggestion = ValueOf<typeof MentionSpecialSuggestion>;
