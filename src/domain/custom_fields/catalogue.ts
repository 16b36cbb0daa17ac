import type { CustomFieldAssociation, CustomFieldType } from '@/core/enums';

interface CustomFieldKind {
  id: CustomFieldType;
  name: string;
  description: string;
  color: string;
  /** what a field of the type can belong to */
  availableAssociations: readonly CustomFieldAssociation[];
}

const EVERYWHERE = ['task', 'milestone', 'project'] as const;
const WORK = ['task', 'milestone'] as const;

const kind = (
  id: CustomFieldType,
  name: string,
  description: string,
  color: string,
  availableAssociations: CustomFieldKind['availableAssociations'] = EVERYWHERE,
): CustomFieldKind => ({ id, name, description, color, availableAssociations });

/** The types on offer, in their order. A type that isn't among them is not shown. */
export const CUSTOM_FIELD_TYPES: readonly CustomFieldKind[] = [
  kind('budget', 'Budget', 'Set a budget.', '#009084', WORK),
  kind('text', 'Text', 'Capture key information like name or location.', '#df9100'),
  kind('dropdown', 'Dropdown', 'Add statuses with colors or regular dropdowns.', '#c44ae4'),
  kind('number', 'Number', 'Use number fields for accounting, inventory or tracking.', '#c65010'),
  kind('url', 'URL', 'Add clickable links to websites.', '#017ec0'),
  kind('phone', 'Phone', 'Use Plenor as a CRM by adding phone numbers.', '#c65010'),
  kind('email', 'Email', 'Track clients, vendors, leads, and more.', '#df9100'),
  kind('location', 'Location', 'Enter zip code, street, city or country.', '#017ec0'),
  kind('currency', 'Currency', 'Add information such as budget, cost, or price.', '#c44ae4', WORK),
  kind('checkbox', 'Checkbox', 'Yes or no? Add simple true or false checkboxes.', '#009084'),
  kind('date', 'Date', 'Add date', '#df9100'),
  kind('calc', 'Formula', 'Calculate different fields', '#017ec0'),
  kind('datesdiff', 'Dates difference', 'Calculate difference between two dates', '#c65010'),
  kind('user', 'User', 'Assign users to resources', '#c44ae4'),
];

type Types = readonly CustomFieldType[];
export const NUMERIC_FIELD_TYPES: Types = ['budget', 'number', 'currency', 'calc'];
export const CURRENCY_FIELD_TYPES: Types = ['budget', 'currency'];
export const FILTERABLE_CUSTOM_FIELD_TYPES: Types = ['dropdown', 'date', 'user'];
export const DATE_CUTOM_FIELDS: Types = ['date', 'reminder'];

/** From whom a field can be hidden; owners see every field. */
export const ROLE_OPTIONS = [
  { id: 'manager', label: 'Admins' },
  { id: 'regular', label: 'Team members' },
  { id: 'client', label: 'Guests' },
] as const;

/** The dates that a record has by itself. */
export const NATIVE_DATE_FIELDS_ASSOCIATIONS_MAP: Readonly<
  Record<CustomFieldAssociation, readonly string[]>
> = {
  task: ['created_at', 'completed_on', 'start_date', 'due_date', 'reminder'],
  milestone: ['created_at', 'start', 'end'],
  project: ['created_at'],
};

export type OrderKey =
  'task_custom_fields_order' | 'milestone_custom_fields_order' | 'custom_fields_order' | '';

/** Where a project keeps the order of its fields; empty for what has none. */
export function getOrderKey(association: string | null | undefined): OrderKey {
  if (association === 'task' || association === 'milestone') return `${association}_custom_fields_order`;
  return association === 'project' ? 'custom_fields_order' : '';
}
