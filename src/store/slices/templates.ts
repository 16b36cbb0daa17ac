import type { TemplateRecord } from '@/store/records';
import { createSlice, listFetch, socketChanges } from '@/store/entity_slice';
import type { EntitySlice, OwnerFetchStates } from '@/store/shapes';

/** One fetch state for each type of template. */
export type TemplatesState = EntitySlice<TemplateRecord, OwnerFetchStates>;

const initialState: TemplatesState = {
  items: [],
  fetchInfo: {
    project: {},
    milestone: {},
    task: {},
    task_group: {},
    subtask: {},
    document: {},
    custom_field: {},
    custom_field_dropdown_option: {},
  },
};

export const templates = createSlice(initialState, {
  ...listFetch('TEMPLATES_FETCH', 'templates', {
    buckets: ({ type }) => [[type]],
    lists: (template, { type }) => template.type === type,
  }),
  ...socketChanges('TEMPLATE', 'template'),
});
