import { makeListSelector } from '@/domain/list_selector';
import { compareNames } from '@/domain/sorting';
import type { CustomFieldRecord, Id } from '@/store/records';

type MaybeId = Id | null | undefined;

const getVisible = makeListSelector(
  (roleId: MaybeId, association?: string, projectId?: MaybeId) => (field: CustomFieldRecord) =>
    !field.removed &&
    (!association || field.associations?.some((one) => one === association)) &&
    (!roleId || roleId === 'owner' || !field.hidden?.includes(roleId)) &&
    (!projectId || field.projects?.includes(projectId)),
  { compare: compareNames },
);
/** The fields that somebody of that role sees, by name; owners see all. */
export const makeGetCustomFields = () => getVisible;
