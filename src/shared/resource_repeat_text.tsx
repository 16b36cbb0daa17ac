import { Trans, useTranslation } from 'react-i18next';
import { getDateFromDefaultTime } from '@/core/dates';
import type { Handed } from '@/domain/containers';
import {
  CRON_MONTHS,
  CRON_PERIODS,
  decodeCronString,
  getFriendlyDayName,
  getZoneName,
  getZoneShift,
  parseSchedule,
  type RepeatFormModel,
} from '@/domain/schedule';
import type { RecursionRuleRecord } from '@/store/records';
import { DateTimeText } from '@/ui/date_time_text';
import { TaskGroupName } from './names/task_group_name';

type Rule = Partial<Handed<RecursionRuleRecord>>;

/** How a task or milestone repeats, as bare text; `RecursionRuleContainer` hands it the rule. */
export function ResourceRepeatText({ type, trigger, schedule, cron, ...rule }: Rule) {
  const { t } = useTranslation('recurring');
  if (type === 'status') {
    return (
      <Trans t={t} i18nKey="text.status" components={{ TaskGroupName: <TaskGroupName id={trigger} /> }} />
    );
  }
  if (type === 'completion') return t('text.completion');
  if (schedule) return <ScheduleText schedule={schedule} {...rule} />;
  return cron ? <CronText cron={cron} {...rule} /> : null;
}

interface StartAtProps {
  /** seconds after midnight */
  time: number;
  zone: string;
  showTimezone?: boolean;
}

/** The time of day, by the user's clock; one that is told by the rule's own clock names its zone. */
const StartAt = ({ time, zone, showTimezone }: StartAtProps) => (
  <>
    <DateTimeText format="time">{getDateFromDefaultTime(new Date(), time)}</DateTimeText>
    {showTimezone && ` (${zone})`}
  </>
);

/** Weekdays as the texts hold them: their first letters, or the name of a single one. 0 is Sunday. */
function useDayTexts(weekdays: readonly (number | string)[]) {
  const { t } = useTranslation('date');
  const names = weekdays.map((day) => t(`weekDays.${getFriendlyDayName(day)}`));
  const letters = names.map((name) => name[0]).join(', ');
  return { dayName: names[0], letters, days: names.length === 1 ? names[0] : letters };
}

function ScheduleText({ schedule, tz_offset, tz_iana }: Rule) {
  const { t } = useTranslation('recurring');
  const model = parseSchedule(schedule, getZoneShift(tz_offset));
  const { letters, days } = useDayTexts((model.dayOfWeek ?? []).map((day) => day - 1));
  const { key, context, ...values } = getScheduleText(model, schedule?.D);
  return (
    <Trans
      t={t}
      i18nKey={`recurText.${key}`}
      context={context}
      count={model.every}
      values={{
        ...values,
        month: t(`date:months.${CRON_MONTHS[model.month ?? 1]}`),
        daysOfWeekText: letters,
        days,
      }}
      components={{
        StartAt: (
          <StartAt time={model.time} zone={getZoneName({ tz_iana })} showTimezone={model.showTimezone} />
        ),
      }}
    />
  );
}

interface Wording {
  key: string;
  /** a wording of its own for what the usual one can't say */
  context?: string;
  dayOfMonth?: number | string;
  weekOfMonth?: number;
}

/** `daysOfMonth`: schedules made elsewhere may name several, of which the model keeps one. */
function getScheduleText(model: RepeatFormModel, daysOfMonth: readonly number[] = []): Wording {
  const { type, dayOfMonth, dayOfWeek, dayOfWeekCount, weekOfMonth } = model;
  const context = dayOfMonth === 0 ? 'lastDay' : undefined;
  switch (type) {
    case 'year':
      return { key: 'year', context, dayOfMonth: dayOfMonth ?? 1 };
    case 'month':
      if (daysOfMonth.length > 1)
        return { key: 'monthDay', context: 'severalDays', dayOfMonth: daysOfMonth.join(', ') };
      if (dayOfMonth !== undefined) return { key: 'monthDay', context, dayOfMonth };
      return dayOfWeekCount === undefined
        ? { key: 'monthWeek', context: 'wholeWeek', weekOfMonth }
        : { key: 'monthWeek', weekOfMonth: dayOfWeekCount };
    case 'weekOfMonth':
    case 'weekOfYear':
      return { key: 'weekOfMonth' };
    default:
      return { key: 'dayOfMonth', context: dayOfWeek && dayOfWeek.length < 7 ? undefined : 'everyDay' };
  }
}

function CronText({ cron, tz_offset, tz_iana, bi_weekly }: Rule) {
  const { t } = useTranslation('recurring');
  const decoded = decodeCronString({ cronString: cron, cronTZOffset: tz_offset, biWeekly: bi_weekly });
  const { cronType, cronStartAt, cronMonth, cronDayOfMonth, cronDayOfWeek, showTimezone } = decoded;
  const { dayName, letters } = useDayTexts(cronDayOfWeek);
  const [hours = 0, minutes = 0] = cronStartAt.split(':').map(Number);
  const month =
    cronType === 'period'
      ? t(`cronPeriods.${CRON_PERIODS[cronMonth ?? '']}`)
      : t(`date:months.${CRON_MONTHS[cronMonth ?? '']}`);

  const getKey = () => {
    if (cronType === 'period') return bi_weekly ? 'biWeekly' : 'period';
    if (cronType === 'year' || cronType === 'month') return cronType;
    if (cronDayOfWeek.length === 1) return 'week';
    return cronDayOfWeek.length % 7 ? 'days' : 'day';
  };
  return (
    <Trans
      t={t}
      i18nKey={`text.${getKey()}`}
      context={cronDayOfMonth ? undefined : 'everyDay'}
      values={{ month, dayOfMonth: cronDayOfMonth, dayName, days: letters }}
      components={{
        StartAt: (
          <StartAt
            time={(hours * 60 + minutes) * 60}
            zone={getZoneName({ tz_iana })}
            showTimezone={showTimezone}
          />
        ),
      }}
    />
  );
}
