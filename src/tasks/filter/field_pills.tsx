import { type ReactNode, useContext, useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { LocaleContext } from '@/core/locale';
import type { CustomFieldRecord, TaskRecord } from '@/store/records';
import { CustomFieldIcon } from '@/shared/custom_fields/icon';
import { CalendarIcon } from '@/ui/icon';
import type { TasksViewContextValue } from '../view/context';
import {
  type DateRange,
  DateRangePickerElement,
  FilterPill,
  FilterSelect,
  PillIcon,
  PillText,
  SelectButton,
} from './pill';

type OnChange = TasksViewContextValue['setFilterItem'];

interface DateFilterProps {
  caption: string;
  icon: ReactNode;
  value: unknown;
  onChange: (range: DateRange | null) => void;
}

function DateFilter({ caption, icon, value, onChange }: DateFilterProps) {
  const locale = useContext(LocaleContext);
  const range = value as DateRange | null | undefined;
  const write = (date: number) => locale?.formatDate(date, 'date') ?? new Date(date).toLocaleDateString();
  const days = range?.start && range.end ? `${write(range.start)}\u00a0-\u00a0${write(range.end)}` : '';
  return (
    <FilterPill>
      <DateRangePickerElement
        value={range ?? undefined}
        label={days ? `${caption}: ${days}` : caption}
        onSubmit={({ start, end }) => onChange({ start, end })}
        onRemove={() => onChange(null)}
      >
        <SelectButton icon={icon}>
          <PillText>{days || caption}</PillText>
        </SelectButton>
      </DateRangePickerElement>
    </FilterPill>
  );
}

export function DueDateFilter({ value, onChange }: { value: unknown; onChange: OnChange }) {
  const { t } = useTranslation('common');
  return (
    <DateFilter
      caption={t('Due Date')}
      icon={<PillIcon icon={CalendarIcon} />}
      value={value}
      onChange={(range) => onChange('dueDate', range)}
    />
  );
}

interface FieldFilterProps {
  field: CustomFieldRecord;
  value: unknown;
  onChange: OnChange;
}

export const CustomDateFilter = ({ field, value, onChange }: FieldFilterProps) => (
  <DateFilter
    caption={field.name ?? ''}
    icon={<CustomFieldIcon type={field.type} />}
    value={value}
    onChange={(range) => onChange('fields', range, field)}
  />
);

/** Offers the options that the tasks hold. */
export function DropdownFilter({
  field,
  value,
  tasks,
  onChange,
}: FieldFilterProps & { tasks: readonly TaskRecord[] }) {
  const { t } = useTranslation('filter');
  const { id: fieldId, name = '', options } = field;
  const used = useMemo(() => {
    const values = new Set(tasks.map(({ fields }) => fields?.find(({ id }) => id === fieldId)?.value));
    return (options ?? []).filter((option) => values.has(option.value));
  }, [tasks, fieldId, options]);
  const chosen = typeof value === 'string' ? value : null;
  return (
    <FilterPill>
      <FilterSelect
        icon={<CustomFieldIcon type={field.type} />}
        label={chosen ? `${name}: ${chosen}` : name}
        selectedElement={<PillText>{chosen ?? name}</PillText>}
        options={[
          { id: null as string | null, text: t('All Options') },
          ...used.map((option) => ({ id: option.value, text: option.value })),
        ]}
        selected={chosen}
        onSelect={({ id }) => onChange('fields', id, field)}
      />
    </FilterPill>
  );
}
