import type { ProjectTemplateRecord } from '@/store/records';
import { addition, createSlice, removal } from '@/store/entity_slice';
import { putFirst } from '@/store/record_list';

export interface ProjectTemplatesState {
  items: ProjectTemplateRecord[];
}

const initialState: ProjectTemplatesState = { items: [] };

export const projectTemplates = createSlice(initialState, {
  PROJECT_TEMPLATE_CREATE_SOCKET: addition('template', putFirst),
  PROJECT_TEMPLATE_REMOVE_SOCKET: removal('template'),
});
