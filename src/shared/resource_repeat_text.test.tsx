import '@/frame/translations';
import { render } from '@testing-library/react';
import { Text } from 'react-native';
import { Provider } from 'react-redux';
import { PREDEFINED_RECURSIONS } from '@/core/constants';
import { LocaleContext, makeLocaleSettings } from '@/core/locale';
import { store } from '@/store';
import { ResourceRepeatText } from './resource_repeat_text';

const t = [9 * 3600];
const year = Array.from({ length: 12 }, (_, index) => index + 1);
const preset = (name: string) => ({
  schedule: PREDEFINED_RECURSIONS.find(({ id }) => id === name)!.schedule,
});

beforeEach(() => {
  jest.spyOn(Date.prototype, 'getTimezoneOffset').mockReturnValue(0);
  store.dispatch({ type: 'RESET_STORE' });
  store.dispatch({ type: 'TASK_GROUP_FETCH_SUCCEEDED', payload: { taskGroup: { id: 'g1', name: 'Doing' } } });
});

it.each<[string, object]>([
  ['When it is set to Doing', { type: 'status', trigger: 'g1', schedule: { d: [2], t } }],
  ['When it is completed', { type: 'completion' }],
  ['', { type: 'date' }],
  ['', { id: 'r1', loading: true }],

  ['Every month on the first Monday at 9:00', preset('firstMondayOfMonth')],
  ['Every month on the last Friday at 9:00', preset('lastFridayOfMonth')],
  ['Every month on the last day at 9:00', preset('lastDayOfMonth')],
  ['Every 3 months on the last day at 9:00', preset('lastDayOfQuarter')],
  ['Every week on Friday at 9:00', preset('everyFriday')],
  ['Every week on M, W, F at 9:00', { schedule: { d: [2, 4, 6], t } }],
  ['Every day at 9:00', { schedule: { t } }],
  ['Every 2 days at 9:00', { schedule: { dy: [1, 3, 5], t } }],
  ['Every month on days 1, 15 at 9:00', { schedule: { M: year, D: [1, 15], t } }],
  ['Every month in the third week on Monday at 9:00', { schedule: { M: year, wm: [3], d: [2], t } }],
  ['Every year on March 1 at 9:00', { schedule: { Y: [1970, 1971], M: [3], D: [1], t } }],
  ['Every day at 10:00', { schedule: { t }, tz_offset: '60' }],
  [
    'Every week on Monday at 2:00 (Asia/Kolkata)',
    { schedule: { d: [2], t: [2 * 3600] }, tz_offset: -330, tz_iana: 'Asia/Kolkata' },
  ],

  ['Quarterly on day 1 at 9:00', { cron: '0 9 1 */3 *' }],
  ['Every other Tuesday at 9:00', { cron: '0 9 * * 2', bi_weekly: 1 }],
  ['Every year on May 4 at 9:00', { cron: '0 9 4 5 *' }],
  ['Every month on day 4 at 9:00', { cron: '0 9 4 * *' }],
  ['Every Monday at 9:00', { cron: '0 9 * * 1' }],
  ['Every week on M, T at 9:00', { cron: '0 9 * * 1,2' }],
  [
    'Every day at 23:00 (America/New York)',
    { cron: '0 23 * * *', tz_offset: 300, tz_iana: 'America/New_York' },
  ],
])('says "%s"', (text, rule) => {
  const { container } = render(
    <Provider store={store}>
      <LocaleContext value={makeLocaleSettings({ time_format: '24h' }, false)}>
        <Text>
          <ResourceRepeatText type="date" {...rule} />
        </Text>
      </LocaleContext>
    </Provider>,
  );
  expect(container.textContent).toBe(text);
});
