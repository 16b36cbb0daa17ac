import type { TemplateRecord } from '@/store/records';
import type { Action, EntitySlice, OwnerFetchStates } from '@/store/shapes';

export type TemplatesState = EntitySlice<TemplateRecord, OwnerFetchStates>;

export const initialState: TemplatesState = {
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

export const templates = (state = initialState, _action: Action): TemplatesState => state;
