// What the socket tells of parts of the team that no screen shows yet.

import type { AnnotationRecord, AutomationRecord, FormRecord, ProjectActivityRecord } from '@/store/records';
import { addition, createSlice, onItems, socketChanges } from '@/store/entity_slice';
import { addMissing, dropRecords } from '@/store/record_list';
import type { EntitySlice, OwnerFetchStates } from '@/store/shapes';

export type AutomationsState = EntitySlice<AutomationRecord, { project: OwnerFetchStates }>;

const initialAutomations: AutomationsState = { items: [], fetchInfo: { project: {} } };

export const automations = createSlice(initialAutomations, socketChanges('AUTOMATION', 'automation'));

export type FormsState = EntitySlice<FormRecord, { project: OwnerFetchStates }>;

const initialForms: FormsState = { items: [], fetchInfo: { project: {} } };

export const forms = createSlice(initialForms, socketChanges('FORM', 'form'));

export type AnnotationsState = EntitySlice<AnnotationRecord, { file: OwnerFetchStates }>;

const initialAnnotations: AnnotationsState = { items: [], fetchInfo: { file: {} } };

export const annotations = createSlice(initialAnnotations, socketChanges('ANNOTATION', 'annotation'));

export type ProjectActivityState = EntitySlice<ProjectActivityRecord, { project: OwnerFetchStates }>;

const initialProjectActivity: ProjectActivityState = { items: [], fetchInfo: { project: {} } };

export const projectActivity = createSlice(initialProjectActivity, {
  PROJECT_ACTIVITY_ADD_SOCKET: addition('activity', addMissing),
  PROJECT_ACTIVITY_REMOVE_SOCKET: onItems<ProjectActivityRecord>((items, { id }) =>
    dropRecords(items, (activity) => activity.id === id),
  ),
});
