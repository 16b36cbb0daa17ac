import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, useWindowDimensions, View, type StyleProp, type ViewStyle } from 'react-native';
import { PREDEFINED_RECURSIONS } from '@/core/constants';
import { getDateFromDefaultTime } from '@/core/dates';
import {
  CRON_MONTHS,
  getFriendlyDayName,
  parseSchedule,
  type RepeatFormModel,
  type RepeatPeriod,
} from '@/domain/schedule';
import { BusyButton } from '@/ui/busy_button';
import { Select } from '@/ui/select';
import { DateBox, NumberField, Radios, Row, useTexts } from './rows';
import { fillIn, isByWeek } from './timing';

interface RecurFormProps {
  value: RepeatFormModel;
  /** what the times are, or "custom"; none until something is chosen */
  preset?: string;
  /** the name of the zone whose clock the rule goes by */
  zone: string;
  end: Date | null;
  onChange: (value: RepeatFormModel, preset?: string) => void;
  onEndChange: (end: Date) => void;
}

/** When a date-based rule repeats: a preset, or a step and period with its details. */
export function RecurForm({ value, preset, zone, end, onChange, onEndChange }: RecurFormProps) {
  const [picks, setPicks] = useState(0);
  const { type } = value;
  const byWeek = isByWeek(value);

  const pickPreset = (id: string, model: RepeatFormModel) => {
    // It stands for what has been set by hand, which stays.
    if (id === 'custom' && preset === id) return;
    setPicks(picks + 1);
    onChange(fillIn(model), id);
  };
  const setStart = (startingOn: number) => onChange({ ...value, startingOn }, preset);
  const row = { value, onChange: (model: RepeatFormModel) => onChange(fillIn(model), 'custom') };
  return (
    <View style={styles.form}>
      <PredefinedOptions selected={preset} onSelect={pickPreset} />
      {/* What is still typed belongs to the model before the preset. */}
      <View key={picks} style={styles.form}>
        <TypeSelector {...row} />
        {type === 'year' && <MonthSelector {...row} />}
        {type === 'month' && <StartingOnSelector value={value} onChange={setStart} />}
        {type === 'month' && <MonthTypeSelector {...row} />}
        {type === 'month' && byWeek && <WeekOfMonthSelector {...row} />}
        {type === 'year' || (type === 'month' && !byWeek) ? (
          <DayOfMonthSelector {...row} />
        ) : (
          <DayOfWeekSelector {...row} multiple={type === 'dayOfMonth' || type === 'dayOfYear'} />
        )}
        <TimeSelector {...row} zone={zone} />
        <EndSelector end={end} onChange={onEndChange} />
      </View>
    </View>
  );
}

interface RowProps {
  value: RepeatFormModel;
  onChange: (value: RepeatFormModel) => void;
}

interface PredefinedOptionsProps {
  selected?: string;
  onSelect: (id: string, model: RepeatFormModel) => void;
}

function PredefinedOptions({ selected, onSelect }: PredefinedOptionsProps) {
  const t = useTexts();
  const options = PREDEFINED_RECURSIONS.map((option) => ({ ...option, text: t(`predefined.${option.id}`) }));
  return (
    <Row label={t('Select')}>
      <Select
        label={t('Select')}
        options={options}
        selected={selected}
        onSelect={({ id, schedule }) => onSelect(id, parseSchedule(schedule, 0))}
      />
    </Row>
  );
}

const PERIODS: readonly { id: RepeatPeriod; key: string }[] = [
  { id: 'dayOfYear', key: 'cronTypes.day' },
  { id: 'dayOfMonth', key: 'cronTypes.dayOfMonth' },
  { id: 'weekOfYear', key: 'cronTypes.week' },
  { id: 'weekOfMonth', key: 'cronTypes.weekOfMonth' },
  { id: 'month', key: 'cronTypes.month' },
  { id: 'year', key: 'cronTypes.year' },
];

const readStep = (text: string) => Math.max(Math.floor(Number(text)) || 1, 1);

function TypeSelector({ value, onChange }: RowProps) {
  const t = useTexts();
  const { type, every, time, showTimezone } = value;
  const label = t('Every (period type)');
  return (
    <Row label={label}>
      <View style={styles.pair}>
        <View style={styles.step}>
          <NumberField
            label={label}
            value={every}
            read={readStep}
            onChange={(step) => onChange({ ...value, every: step })}
          />
        </View>
        <Select
          label={t('Period')}
          options={PERIODS.map(({ id, key }) => ({ id, text: t(key, { count: every }) }))}
          selected={type}
          onSelect={({ id }) => id !== type && onChange({ type: id, every, time, showTimezone })}
          style={styles.period}
        />
      </View>
    </Row>
  );
}

interface MonthSelectProps {
  label: string;
  hint?: string;
  selected?: number;
  onSelect: (month: number) => void;
}

function MonthSelect({ label, hint, selected, onSelect }: MonthSelectProps) {
  const { t } = useTranslation('date');
  const options = Object.entries(CRON_MONTHS).map(([month, name]) => ({
    id: Number(month),
    text: t(`months.${name}`),
  }));
  return (
    <Row label={label} hint={hint}>
      <Select label={label} options={options} selected={selected} onSelect={({ id }) => onSelect(id)} />
    </Row>
  );
}

function MonthSelector({ value, onChange }: RowProps) {
  const t = useTexts();
  return (
    <MonthSelect
      label={t('In (month)')}
      selected={value.month}
      onSelect={(month) => onChange({ ...value, month })}
    />
  );
}

function StartingOnSelector({
  value,
  onChange,
}: {
  value: RepeatFormModel;
  onChange: (month: number) => void;
}) {
  const t = useTexts();
  return (
    <MonthSelect
      label="Starting on"
      hint={t('startingOnHelper')}
      selected={value.startingOn}
      onSelect={onChange}
    />
  );
}

const MONTH_TYPES = ['on date', 'by week'] as const;

function MonthTypeSelector({ value, onChange }: RowProps) {
  const t = useTexts();
  const select = (type: (typeof MONTH_TYPES)[number]) => {
    // A week of the month beside a date, or beside an occurrence, would never fall due.
    const {
      dayOfMonth: _day,
      weekOfMonth: _week,
      dayOfWeekCount: _count,
      dayOfWeek: _days,
      ...others
    } = value;
    onChange(
      type === 'on date' ? { ...others, dayOfMonth: 1 } : { ...others, dayOfWeekCount: 1, dayOfWeek: [1] },
    );
  };
  return (
    <Row label="">
      <Radios
        label={t('cronTypes.month', { count: 1 })}
        options={MONTH_TYPES}
        selected={isByWeek(value) ? 'by week' : 'on date'}
        onSelect={select}
      />
    </Row>
  );
}

/** Nothing stands for the last one, as 0 does. */
const readPlace = (first: number, last: number) => (text: string) => {
  const place = text.trim() === '' ? 0 : Math.trunc(Number(text));
  return Number.isNaN(place) ? 1 : Math.max(first, Math.min(place, last));
};
const readOccurrence = readPlace(-6, 5);
const readDay = readPlace(-31, 31);

function WeekOfMonthSelector({ value, onChange }: RowProps) {
  const t = useTexts();
  const { weekOfMonth, ...others } = value;
  return (
    <Row label={t('Week')} hint={t('weekOfMonthHelper')}>
      <NumberField
        label={t('Week')}
        value={value.dayOfWeekCount ?? weekOfMonth}
        read={readOccurrence}
        onChange={(dayOfWeekCount) => onChange({ ...others, dayOfWeekCount })}
      />
    </Row>
  );
}

function DayOfMonthSelector({ value, onChange }: RowProps) {
  const t = useTexts();
  const label = t('Date of (month day)');
  return (
    <Row label={label} hint={t('monthDayHelper')}>
      <NumberField
        label={label}
        value={value.dayOfMonth}
        read={readDay}
        isEmptyAtZero
        onChange={(dayOfMonth) => onChange({ ...value, dayOfMonth })}
      />
    </Row>
  );
}

const WEEK_DAYS = [
  { id: 2, key: 'Mon' },
  { id: 3, key: 'Tue' },
  { id: 4, key: 'Wed' },
  { id: 5, key: 'Thu' },
  { id: 6, key: 'Fri' },
  { id: 7, key: 'Sat' },
  { id: 1, key: 'Sun' },
];

/** All seven stand in one line, until larger text needs two. */
const DAY_WIDTH = 36;

function DayOfWeekSelector({ value, onChange, multiple }: RowProps & { multiple: boolean }) {
  const t = useTexts();
  const { fontScale } = useWindowDimensions();
  const chosen = value.dayOfWeek ?? [];
  const press = (id: number) => {
    const others = chosen.filter((day) => day !== id);
    const days = others.length < chosen.length ? others : [...chosen, id].sort((a, b) => a - b);
    onChange({ ...value, dayOfWeek: multiple ? days : [id] });
  };
  return (
    <Row isWide label={t('On (week day)')}>
      <View role={multiple ? 'group' : 'radiogroup'} aria-label={t('On (week day)')} style={styles.days}>
        {WEEK_DAYS.map(({ id, key }) => (
          <CronWeekDayButton
            key={id}
            text={t(`date:weekDays.${key} Short`)}
            name={t(`date:weekDays.${getFriendlyDayName(id - 1)}`)}
            role={multiple ? 'checkbox' : 'radio'}
            isChosen={chosen.includes(id)}
            onPress={() => press(id)}
            style={[styles.day, { minWidth: DAY_WIDTH * fontScale }]}
          />
        ))}
      </View>
    </Row>
  );
}

interface CronWeekDayButtonProps {
  text: string;
  /** in full, for screen readers */
  name: string;
  role: 'checkbox' | 'radio';
  isChosen: boolean;
  onPress: () => void;
  style: StyleProp<ViewStyle>;
}

const CronWeekDayButton = ({ text, name, role, isChosen, ...button }: CronWeekDayButtonProps) => (
  <BusyButton
    role={role}
    aria-label={name}
    aria-checked={isChosen}
    status={isChosen ? 'primary' : 'basic'}
    {...button}
  >
    {text}
  </BusyButton>
);

function TimeSelector({ value, zone, onChange }: RowProps & { zone: string }) {
  const t = useTexts();
  return (
    <Row label={t('At (time)')} hint={value.showTimezone ? zone : undefined}>
      <DateBox
        label={t('At (time)')}
        mode="time"
        format="time"
        value={getDateFromDefaultTime(new Date(), value.time)}
        onChange={(date) => onChange({ ...value, time: date.getHours() * 3600 + date.getMinutes() * 60 })}
      />
    </Row>
  );
}

function EndSelector({ end, onChange }: { end: Date | null; onChange: (end: Date) => void }) {
  const t = useTexts();
  return (
    <Row label={t('Ends (date)')}>
      <DateBox
        label={t('Ends (date)')}
        format="fullDateTime"
        placeholder={t('common:never')}
        value={end}
        min={new Date()}
        onChange={onChange}
      />
    </Row>
  );
}

const styles = StyleSheet.create({
  form: { gap: 12 },
  pair: { flexDirection: 'row', gap: 8 },
  step: { width: 72 },
  period: { flex: 1, minWidth: 0 },
  days: { flexDirection: 'row', flexWrap: 'wrap', gap: 4 },
  day: { flex: 1, paddingHorizontal: 0 },
});
