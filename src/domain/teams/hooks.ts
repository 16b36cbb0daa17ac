import { tzOffset } from '@date-fns/tz';
import { useSelector } from 'react-redux';
import { makeGetCurrentTeam } from '@/domain/teams/selectors';
import type { Id } from '@/store/records';
import type { RootState } from '@/store/root_reducer';

const getCurrentTeam = makeGetCurrentTeam();

export const useCurrentTeam = () => useSelector(({ teams }: RootState) => getCurrentTeam(teams));
export const useCurrentTeamId = (): Id | undefined =>
  useSelector(({ teams }: RootState) => getCurrentTeam(teams)?.id);
export const useCurrentTeamUrl = (): string | undefined =>
  useSelector(({ teams }: RootState) => getCurrentTeam(teams)?.url);

const LAST_MINUTE_OF_DAY = 86340;

/** When the team's day begins, as this device's clock shows it: seconds after midnight. */
export function useDefaultStartTime(): number {
  const team = useCurrentTeam();
  return toDeviceTime(team?.team_opening_hours, team?.team_timezone) ?? 0;
}

export function useDefaultEndTime(): number {
  const team = useCurrentTeam();
  return toDeviceTime(team?.team_closing_hours, team?.team_timezone) ?? LAST_MINUTE_OF_DAY;
}

/**
 * By the clocks of this moment, which may change until the day that the time is used for. Below 0 it falls on the
 * day before, from 86400 on the day after.
 */
function toDeviceTime(seconds: number | null | undefined, zone: string | null | undefined) {
  if (!seconds) return undefined;
  if (!zone) return seconds;
  const now = new Date();
  const zoneMinutes = tzOffset(zone, now);
  // A zone that this device doesn't know tells nothing.
  return Number.isNaN(zoneMinutes) ? seconds : seconds - (zoneMinutes + now.getTimezoneOffset()) * 60;
}

export const useFeatureFlagEnabled = (feature: string): boolean =>
  useSelector(({ teams }: RootState) => !!getCurrentTeam(teams)?.feature_flags?.includes(feature));

export const useCanEditOthersMessages = (): boolean =>
  useSelector(({ teams }: RootState) => !!getCurrentTeam(teams)?.edit_others_messages_enabled);
