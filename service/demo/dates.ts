const dayMs = 24 * 3600 * 1000;

/** A time on the day that lies `days` after today (before it when negative), by the clock of this machine. */
export function day(days: number, hour = 17, minute = 0): string {
  const date = new Date();
  date.setHours(hour, minute, 0, 0);
  date.setDate(date.getDate() + days);
  return date.toISOString();
}

export const daysAgo = (days: number) => new Date(Date.now() - days * dayMs).toISOString();
export const minutesAgo = (minutes: number) => new Date(Date.now() - minutes * 60_000).toISOString();
