import type { CustomFieldType } from '@/core/enums';
import { makeFindRecord, makeListSelector } from '@/domain/list_selector';
import { compareNames } from '@/domain/sorting';
import type { CustomFieldRecord, Id } from '@/store/records';

type MaybeId = Id | null | undefined;

const isFor = (field: CustomFieldRecord, association?: string, projectId?: MaybeId) =>
  (!association || field.associations?.some((one) => one === association)) &&
  (!projectId || field.projects?.includes(projectId));

/** Owners see all. */
export const isVisibleTo = (roleId: MaybeId, { hidden }: CustomFieldRecord) =>
  !roleId || roleId === 'owner' || !hidden?.includes(roleId);

const isVisible =
  (roleId: MaybeId, association?: string, projectId?: MaybeId) => (field: CustomFieldRecord) =>
    !field.removed && isVisibleTo(roleId, field) && isFor(field, association, projectId);

const getVisible = makeListSelector(isVisible, { compare: compareNames });
const getVisibleUnsorted = makeListSelector(isVisible);
const getByType = makeListSelector(
  (types: readonly CustomFieldType[], association?: string, projectId?: MaybeId) =>
    (field: CustomFieldRecord) =>
      types.some((type) => type === field.type) && isFor(field, association, projectId),
);
const findField = makeFindRecord<CustomFieldRecord>((field, id) => field.id === id);

/** The fields that somebody of that role sees, by name; owners see all. */
export const makeGetCustomFields = () => getVisible;
/** The same in the order of the store. */
export const makeGetLibraryCustomFields = () => getVisibleUnsorted;
/** Those of some types, whoever may see them; also fields that were merged into others. */
export const makeGetCustomFieldsByType = () => getByType;
/** The field with that id, whatever its state. */
export const makeGetCustomField = () => findField;
