import { normalizeDateForServer } from '@/core/dates';

/** The part of a list that is asked for. */
export interface Page {
  offset?: number;
  limit?: number;
}

type DateValue = Date | string | number | null | undefined;

/** A date that null may clear. */
export const clearableDate = (date: DateValue) => (date ? normalizeDateForServer(date) : date);

/** A date that is either set or not sent. */
export const optionalDate = (date: DateValue) => (date ? normalizeDateForServer(date) : undefined);

/** Ids for a query; none at all is not sent. */
export const joinIds = (ids?: readonly string[]) => (ids?.length ? ids.join(',') : undefined);

/** An infinite order means "at the end", which the service takes from a missing one. */
export const finiteOrder = (order?: number) => (order === Infinity ? undefined : order);

export const filledList = <Item>(list?: readonly Item[] | null) => (list?.length ? list : undefined);

/** One segment of a path, for values that the service didn't make. */
export const segment = encodeURIComponent;
