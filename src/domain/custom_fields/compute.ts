import { getFormattedDuration } from '@/core/dates';
import type { CustomFieldAssociation } from '@/core/enums';
import type { CustomFieldRecord, CustomFieldValue, Id } from '@/store/records';
import { NATIVE_DATE_FIELDS_ASSOCIATIONS_MAP } from './catalogue';

export type AssociationDates = Readonly<Record<string, unknown>>;

interface Owner {
  /** the values of the record that the field belongs to */
  resourceFields?: readonly CustomFieldValue[] | null;
  allFields: readonly CustomFieldRecord[];
  /** milliseconds */
  trackedTime?: number | null;
  associationDates?: AssociationDates;
}

/** The dates that the record has by itself, by their names. */
export function getAsssociationDates(
  association: CustomFieldAssociation | null | undefined,
  owner: object | null | undefined,
): AssociationDates {
  const names = (association && NATIVE_DATE_FIELDS_ASSOCIATIONS_MAP[association]) ?? [];
  const record = (owner ?? {}) as AssociationDates;
  return Object.fromEntries(names.filter((name) => name in record).map((name) => [name, record[name]]));
}

const DECIMAL = /^\s*[+-]?(\d+(\.\d*)?|\.\d+)(e[+-]?\d+)?\s*$/i;

/** Nothing counts as 0, and what is no number, such as "12,5", as NaN. */
export function toAmount(value: unknown): number {
  if (value == null || value === '') return 0;
  if (Array.isArray(value)) return value.length ? NaN : 0;
  if (typeof value === 'string') return DECIMAL.test(value) ? Number(value) : NaN;
  return typeof value === 'number' || typeof value === 'boolean' ? Number(value) : NaN;
}

const MS_PER_HOUR = 3_600_000;

/** What a field shows for a record: its stored value, or what is worked out from other values. */
export function computeFieldValue(fieldId: Id, owner: Owner): unknown {
  const { resourceFields, allFields, trackedTime } = owner;
  const field = allFields.find(({ id }) => id === fieldId);
  const stored = resourceFields?.find(({ id }) => id === fieldId)?.value;
  switch (field?.type) {
    case 'budget': {
      const hours = field.tracking_type === 'manual' ? toAmount(stored) : (trackedTime ?? 0) / MS_PER_HOUR;
      return hours * (field.cost_per_hour ?? 0);
    }
    case 'calc':
      return calculate(field, owner);
    case 'datesdiff':
      return getDatesDifference(field, owner);
    default:
      return stored ?? null;
  }
}

function calculate({ id, expression }: CustomFieldRecord, { associationDates: _dates, ...owner }: Owner) {
  if (!Array.isArray(expression)) return 0;
  if (needsItself(id, owner.allFields)) return '';
  let result = 0;
  for (const { fieldId, operator } of expression) {
    const operand = toAmount(computeFieldValue(fieldId, owner));
    if (operator === 'add') result += operand;
    else if (operator === 'subtract') result -= operand;
    else if (operator === 'divide') result /= operand;
    else if (operator === 'multiply') result *= operand;
  }
  return Number.isNaN(result) ? '' : result;
}

/** Whether the formula leads back to itself, also through others. */
function needsItself(id: Id, fields: readonly CustomFieldRecord[]): boolean {
  const seen = new Set<Id>();
  const leadsBack = (from: Id): boolean => {
    if (seen.has(from)) return false;
    seen.add(from);
    const field = fields.find((one) => one.id === from);
    if (field?.type !== 'calc') return false;
    return !!field.expression?.some(({ fieldId }) => fieldId === id || leadsBack(fieldId));
  };
  return leadsBack(id);
}

function getDatesDifference({ dates }: CustomFieldRecord, { resourceFields, associationDates }: Owner) {
  const getDate = (key?: string) =>
    key && (associationDates?.[key] || resourceFields?.find(({ id }) => id === key)?.value);
  const start = getDate(dates?.[0]);
  const end = getDate(dates?.[1]);
  if (!start || !end) return null;
  // A milestone's own dates are numbers, other dates are texts.
  const difference = new Date(end as string).getTime() - new Date(start as string).getTime();
  if (Number.isNaN(difference)) return null;
  return getFormattedDuration(difference, { showDays: true, showSeconds: false });
}
