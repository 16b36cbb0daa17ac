import { QueryObserver, useQueryClient } from '@tanstack/react-query';
import { useCallback, useEffect, useMemo, useSyncExternalStore } from 'react';
import { del, get, post, put, restCall } from '@/api/requests/call';
import { DEFAULT_LABELS } from '@/core/constants';
import { LabelType } from '@/domain/notifications/rules';
import { compareNames, compareNumbers } from '@/domain/sorting';
import { getListKey } from '@/cache/lists';
import { useCreateMutation, useRemoveMutation, useUpdateMutation } from '@/cache/mutations';
import { type ListOptions, type Page, type PageRequest, useFetchAllQuery } from '@/cache/queries';
import type { Id, LabelRecord } from '@/store/records';

export const QUERY_KEY = 'labels';

type Labels = readonly LabelRecord[];
type Options = ListOptions<LabelRecord>;

export const schemifyFn = (fields: Partial<LabelRecord>): LabelRecord => ({
  id: '',
  created_at: new Date().toISOString(),
  created_by: '',
  type: LabelType.OTHER,
  color: 'transparent',
  name: '',
  default: false,
  ...fields,
});

export const fetchLabels = restCall((_params: unknown, { offset, limit }: PageRequest) =>
  get<Page<LabelRecord>>('labels', { offset, limit }),
);

export const fetchRemovedLabels = restCall(({ offset, limit }: PageRequest) =>
  get('labels/trash', { offset, limit }),
);

export const fetchLabel = restCall((id: Id) =>
  get<LabelRecord>(`labels/${id}`, undefined, { requires: 'id' }),
);

type NewLabel = Pick<LabelRecord, 'name' | 'color'> & { type?: LabelRecord['type'] };

export const createLabel = restCall(({ type, name, color }: NewLabel) =>
  post('labels', { type, name, color }, { read: ({ id }): { id: Id } => ({ id: id || '' }) }),
);

export const updateLabel = restCall((id: Id, { name, color }: Partial<LabelRecord>) =>
  put(`labels/${id}`, { name, color }),
);

export const removeLabel = restCall((id: Id) => del(`labels/${id}`));

/** The first label takes the place of the others wherever they are used. */
export const mergeLabels = restCall((id: Id, mergedIds: readonly Id[]) =>
  put(`labels/${id}/merge`, { merge_labels: mergedIds }),
);

export const recoverRemovedLabels = restCall((items: unknown) => put('labels/recover', { items }));

function compareLabels(a: LabelRecord, b: LabelRecord): number {
  if (!!a.default !== !!b.default) return a.default ? -1 : 1;
  if (!a.default) return compareNames(a, b);
  return DEFAULT_LABELS.indexOf(a.name) - DEFAULT_LABELS.indexOf(b.name);
}

/** Sorts the list itself: the built-in labels first, then the others by name. */
export const sortLabels = (labels: LabelRecord[]): LabelRecord[] => labels.sort(compareLabels);

/** For lists in label order. Label by label; where one list ends, the longer one comes first. */
export function compareMultipleSortedLabels(a?: Labels | null, b?: Labels | null): number {
  const [left, right] = [a ?? [], b ?? []];
  for (let place = 0; place < Math.min(left.length, right.length); place += 1) {
    const difference = compareLabels(left[place]!, right[place]!);
    if (difference) return difference;
  }
  return compareNumbers(right.length, left.length);
}

const useLabels = (options?: Options) =>
  useFetchAllQuery<LabelRecord, null>([QUERY_KEY], fetchLabels, null, options);

const ofType = (type: LabelRecord['type']) => (labels: Labels) =>
  sortLabels(labels.filter((label) => !label.removed && label.type === type));
const getUserLabels = ofType(LabelType.USER);
const getOtherLabels = ofType(LabelType.OTHER);

/** The labels of people, or with any other type those of tasks, docs and files. */
export const useLabelsByType = (type: string, options?: Options) =>
  useLabels({ select: type === LabelType.USER ? getUserLabels : getOtherLabels, ...options });

export const useOtherLabels = () => useLabelsByType(LabelType.OTHER);
export const useUserLabels = () => useLabelsByType(LabelType.USER);

export function useLabelsByIds(ids: readonly Id[], options?: Options) {
  const select = useMemo(
    () => (labels: Labels) => labels.filter(({ id, removed }) => !removed && ids.includes(id)),
    [ids],
  );
  return useLabels({ select, ...options });
}

const REFETCH_AFTER_MS = 60_000;

/** The label, also a removed one. One that the list lacks brings the whole list anew, at most once a minute. */
export function useLabel(id?: Id | null): LabelRecord | undefined {
  const client = useQueryClient();
  const select = useMemo(() => (labels: Labels) => labels.find((label) => label.id === id) ?? null, [id]);
  // Each chip that is drawn would send a failed request again.
  const { data: label, refetch } = useFetchAllQuery([QUERY_KEY], fetchLabels, null, {
    select,
    enabled: false,
  });
  const isMissing = !!id && !label;
  useEffect(() => {
    if (!isMissing) return;
    const { dataUpdatedAt = 0, errorUpdatedAt = 0 } = client.getQueryState(getListKey([QUERY_KEY])) ?? {};
    if (Date.now() - Math.max(dataUpdatedAt, errorUpdatedAt) > REFETCH_AFTER_MS)
      void refetch({ cancelRefetch: false });
  }, [id, isMissing, client, refetch]);
  return label ?? undefined;
}

/** The names of tags, as far as they are known. Without tags it costs next to nothing, for hundreds of tasks at once. */
export function useLabelNames(ids: readonly Id[] | null | undefined): string {
  const client = useQueryClient();
  const hasLabels = !!ids?.length;
  const subscribe = useCallback(
    (onChange: () => void) =>
      hasLabels
        ? new QueryObserver(client, { queryKey: getListKey([QUERY_KEY]), enabled: false }).subscribe(onChange)
        : () => undefined,
    [client, hasLabels],
  );
  return useSyncExternalStore(subscribe, () => {
    const labels = hasLabels && client.getQueryData<Labels>(getListKey([QUERY_KEY]));
    return labels ? ids.flatMap((id) => labels.find((label) => label.id === id)?.name || []).join(', ') : '';
  });
}

const KEY = [QUERY_KEY] as const;

export const useCreateLabelMutation = () =>
  useCreateMutation<LabelRecord, NewLabel>(KEY, createLabel, schemifyFn);

export const useUpdateLabelMutation = () =>
  useUpdateMutation<LabelRecord, unknown>(KEY, ({ id, ...changes }) => updateLabel(id, changes));

export const useRemoveLabelMutation = () => useRemoveMutation<LabelRecord, unknown>(KEY, removeLabel);
