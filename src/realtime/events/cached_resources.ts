import { markRemoved } from '@/cache/mutations';
import * as favorites from '@/domain/favorites/favorites';
import * as folders from '@/domain/favorites/folders';
import * as labels from '@/domain/labels';
import * as statuses from '@/domain/users/statuses';
import * as timeEntries from '@/domain/time_entries';
import type { FavoriteRecord, LabelRecord, UserStatusTemplateRecord } from '@/store/records';
import { addItemFromEvent, removeItemFromEvent, updateFromEvent, updateItemFromEvent } from './cache_edits';
import type { Listeners } from './hub';

/** Nobody reads these yet; the service sends them beside the statuses. */
const templates = {
  QUERY_KEY: 'user-status-templates',
  schemifyFn: (fields: Partial<UserStatusTemplateRecord>): UserStatusTemplateRecord => ({
    id: '',
    created_at: new Date().toISOString(),
    created_by: '',
    name: '',
    emoji: 'balloon',
    online: true,
    default_duration: 0,
    is_default: false,
    ...fields,
  }),
};

interface Resource {
  QUERY_KEY: string;
  schemifyFn: (fields: any) => { id: string };
}

const add = ({ QUERY_KEY, schemifyFn }: Resource) => addItemFromEvent([QUERY_KEY], schemifyFn);
const update = ({ QUERY_KEY }: Resource) => updateItemFromEvent([QUERY_KEY]);
const remove = ({ QUERY_KEY }: Resource) => removeItemFromEvent([QUERY_KEY]);

const removeLabel = remove(labels);
const removeFolder = remove(folders);
const emptyFolder = updateFromEvent<FavoriteRecord>([favorites.QUERY_KEY], (items, { id }) =>
  favorites.removeFromFolder(items, id),
);
const updateTimeEntry = update(timeEntries);

/** The merged labels go, and the one that took their place may have changed with it. */
const takeInMerge = updateFromEvent<LabelRecord>([labels.QUERY_KEY], (items = [], event) => {
  const { master_label_id, merge_labels = [], updated_props } = event;
  return items.map((label) => {
    if (merge_labels.includes(label.id)) return markRemoved(label);
    return label.id === master_label_id ? { ...label, ...updated_props } : label;
  });
});

// Labels stand in the store's tasks, files, docs and people too.
const labelListeners: Listeners = {
  label_created: add(labels),
  label_edited: update(labels),
  label_removed(event, context) {
    removeLabel(event, context);
    return { type: 'LABEL_REMOVE_SOCKET', payload: { id: event.id } };
  },
  labels_merged(event, context) {
    takeInMerge(event, context);
    const { master_label_id: masterLabelId, merge_labels: mergeLabels, updated_props: updatedProps } = event;
    return { type: 'LABELS_MERGE_SOCKET', payload: { masterLabelId, mergeLabels, updatedProps } };
  },
};

export const cachedResourceListeners: Listeners = {
  ...labelListeners,

  time_tracking_start: add(timeEntries),
  time_tracking_stop: (event, context) =>
    updateTimeEntry({ ...timeEntries.getStopTimeEntryProps(), ...event }, context),
  time_record_added: add(timeEntries),
  time_record_edited: update(timeEntries),
  time_record_removed: remove(timeEntries),

  favorite_created: add(favorites),
  favorite_updated: update(favorites),
  favorite_removed: remove(favorites),

  favorite_folder_created: add(folders),
  favorite_folder_edited: update(folders),
  favorite_folder_removed(event, context) {
    emptyFolder(event, context);
    removeFolder(event, context);
  },

  user_status_created: add(statuses),
  user_status_edited: update(statuses),
  user_status_removed: remove(statuses),

  user_status_template_created: add(templates),
  user_status_template_edited: update(templates),
  user_status_template_removed: remove(templates),
};
