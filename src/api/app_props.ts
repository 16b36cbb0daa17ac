import { userStorage } from '@/store/user_storage';
import { store } from '@/store';
import type { Id } from '@/store/records';

import { family } from './requests/families';
import { dispatchWithinTeam, toMessage, watch } from './requests/request_worker';
import { updateStored } from './stored_record';

/** Whose details were open when the app was closed, and how. */
export const fetchAppProps = () => userStorage.get('app_props');

export const activateUserDetailed = (userId: Id, type?: string, tab?: string) =>
  updateStored('app_props', () => ({
    activeUserDetailed: userId,
    userDetailedType: type || 'flyout',
    userDetailedTab: tab,
  }));

export const deactivateUserDetailed = () => updateStored('app_props', () => ({ activeUserDetailed: null }));

export const appPropsWorkers = [
  family('APP_PROPS_FETCH', fetchAppProps, [], 'props'),
  family('USER_DETAILED_DEACTIVATE', deactivateUserDetailed, []),
  family('USER_DETAILED_ACTIVATE', activateUserDetailed, ['userId', 'type', 'tab'], {}, null),
];

// A step is the tour's name, ":" and the step. Whoever starts or skips a tour has passed it.
function passTour(type: string, stepId: string) {
  const dispatch = dispatchWithinTeam();
  try {
    const [tour] = stepId.split(':');
    store.dispatch({
      type: 'CURRENT_USER_UPDATE_REQUESTED',
      payload: { userProps: { tour_passed: tour } },
    });
    dispatch(`${type}_SUCCEEDED`, () => ({ stepId }));
  } catch (error) {
    dispatch(`${type}_FAILED`, () => toMessage(error));
  }
}

const tourFamily = (type: string, work: (stepId: string) => void) =>
  watch(type, async ({ payload }) => work(payload?.stepId), false);

export const tourWorkers = [
  tourFamily('TOUR_START', (stepId) => {
    if (stepId) passTour('TOUR_START', stepId);
  }),
  tourFamily('TOUR_SKIP', (stepId) => passTour('TOUR_SKIP', stepId)),
];
