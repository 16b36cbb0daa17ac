import type { AnnotationRecord, AutomationRecord, FormRecord, ProjectActivityRecord } from '@/store/records';
import type { Action, EntitySlice, OwnerFetchStates } from '@/store/shapes';

export type AutomationsState = EntitySlice<AutomationRecord, { project: OwnerFetchStates }>;

export const initialAutomations: AutomationsState = { items: [], fetchInfo: { project: {} } };

export const automations = (state = initialAutomations, _action: Action): AutomationsState => state;

export type FormsState = EntitySlice<FormRecord, { project: OwnerFetchStates }>;

export const initialForms: FormsState = { items: [], fetchInfo: { project: {} } };

export const forms = (state = initialForms, _action: Action): FormsState => state;

export type ProjectActivityState = EntitySlice<ProjectActivityRecord, { project: OwnerFetchStates }>;

export const initialProjectActivity: ProjectActivityState = { items: [], fetchInfo: { project: {} } };

export const projectActivity = (state = initialProjectActivity, _action: Action): ProjectActivityState =>
  state;

export type AnnotationsState = EntitySlice<AnnotationRecord, { file: OwnerFetchStates }>;

export const initialAnnotations: AnnotationsState = { items: [], fetchInfo: { file: {} } };

export const annotations = (state = initialAnnotations, _action: Action): AnnotationsState => state;
