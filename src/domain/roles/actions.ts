import { fetchResources } from '@/store';

export const fetchRoles = (fetchAll?: boolean): Promise<any> =>
  fetchResources('ROLES_FETCH_REQUESTED', {}, fetchAll);
