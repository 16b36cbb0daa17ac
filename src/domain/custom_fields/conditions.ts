import type { CustomFieldValueCompareOperator, FormFieldType } from '@/core/enums';

type Operator = CustomFieldValueCompareOperator;

const OPERATORS: Partial<Record<FormFieldType, readonly Operator[]>> = {
  file: ['populated'],
  text: ['eq', 'neq', 'contains', 'ncontains'],
  textarea: ['eq', 'neq', 'contains', 'ncontains'],
  email: ['eq', 'neq', 'contains', 'ncontains'],
  dropdown: ['eq', 'neq', 'selected'],
  checkboxes: ['eq', 'neq', 'selected'],
  number: ['eq', 'neq', 'gt', 'lt'],
  date: ['eq', 'neq', 'gt', 'lt'],
};

/** What a condition on a form's field can ask. */
export const getFieldConditionOperatorsByFieldType = (type: FormFieldType): readonly Operator[] =>
  OPERATORS[type] ?? ['eq', 'neq'];

/** More than 0 when the value is greater; NaN for what can't be compared. */
function compare(value: unknown, target: unknown): number {
  if (typeof value === 'string' && typeof target === 'string') return value.localeCompare(target);
  return typeof value === 'number' && typeof target === 'number' ? value - target : NaN;
}

const contains = (value: unknown, target: unknown) =>
  typeof value === 'string' && typeof target === 'string' ? value.includes(target) : null;

/** A text or a list with something in it, a number above 0, true; null for what can be neither full nor empty. */
function isFilled(value: unknown): boolean | null {
  if (typeof value === 'string' || Array.isArray(value)) return value.length > 0;
  if (typeof value === 'number') return value > 0 ? true : value === 0 ? false : null;
  return typeof value === 'boolean' ? value : null;
}

const CONDITIONS: Record<Operator, (value: unknown, target: unknown) => boolean> = {
  eq: (value, target) => value === target,
  neq: (value, target) => value !== target,
  gt: (value, target) => compare(value, target) > 0,
  lt: (value, target) => compare(value, target) < 0,
  contains: (value, target) => contains(value, target) === true,
  ncontains: (value, target) => contains(value, target) === false,
  populated: (value) => isFilled(value) === true,
  npopulated: (value) => isFilled(value) === false,
  selected: (value) => Array.isArray(value) && value.length > 0,
  nselected: (value) => Array.isArray(value) && value.length === 0,
};

/** Whether the value meets the condition. Values of different kinds are neither equal nor in any order. */
export const getConditionResult = (value: unknown, target: unknown, operator: Operator): boolean =>
  CONDITIONS[operator]?.(value, target) ?? false;
