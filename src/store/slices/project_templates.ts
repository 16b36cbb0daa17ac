import type { ProjectTemplateRecord } from '@/store/records';
import type { Action } from '@/store/shapes';

export interface ProjectTemplatesState {
  items: ProjectTemplateRecord[];
}

export const initialState: ProjectTemplatesState = { items: [] };

export const projectTemplates = (state = initialState, _action: Action): ProjectTemplatesState => state;
