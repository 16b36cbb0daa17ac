import { act, render } from '@testing-library/react';
import { setDefaultOptions, startOfWeek } from 'date-fns';
import { Provider } from 'react-redux';
import { LocaleProvider } from '@/domain/locale';
import { LocaleContext, makeLocaleSettings } from '@/core/locale';
import { store } from '@/store';

const monday = new Date(2024, 4, 6, 17, 5);
const friday = new Date(2024, 4, 3, 17, 5);

afterEach(() => setDefaultOptions({}));

it.each([
  ['nothing chosen', {}, 'May 6, 2024 5:05PM 5/6 Monday'],
  [
    'day first, 24 hours, in German',
    { date_format: 'dd/mm/yyyy', time_format: '24h', language: 'de' } as const,
    '6 Mai, 2024 17:05 6/5 Montag',
  ],
  ['unknown choices', { date_format: 'yy', language: 'ko' } as any, 'May 6, 2024 5:05PM 5/6 Monday'],
])('writes dates with %s', (_case, preferences, expected) => {
  const { formatDate } = makeLocaleSettings(preferences, false);
  const texts = ['fullDate', 'time', 'shortDate', 'EEEE'].map((pattern) => formatDate(monday, pattern));
  expect(texts.join(' ')).toBe(expected);
});

it("counts the team's days", () => {
  expect(makeLocaleSettings({}, true).differenceInDays(monday, friday)).toBe(1);
  expect(makeLocaleSettings({}, false).differenceInDays(monday, friday)).toBe(3);
});

it('starts the week on the day that the user has chosen, everywhere', () => {
  const user = { id: 'me', week_start: 1, language: 'fr' };
  store.dispatch({ type: 'CURRENT_USER_FETCH_SUCCEEDED', payload: { user } });
  const { container } = render(
    <Provider store={store}>
      <LocaleProvider>
        <LocaleContext.Consumer>
          {(locale) => `${locale?.formatDate(monday, 'EEEE')} ${startOfWeek(friday).getDay()}`}
        </LocaleContext.Consumer>
      </LocaleProvider>
    </Provider>,
  );
  expect(container.textContent).toBe('lundi 1');
});

it('has every date written anew when the app comes back in another time zone', () => {
  const seen = new Set();
  render(
    <Provider store={store}>
      <LocaleProvider>
        <LocaleContext.Consumer>{(locale) => void seen.add(locale)}</LocaleContext.Consumer>
      </LocaleProvider>
    </Provider>,
  );
  const comeBack = () => act(() => void document.dispatchEvent(new Event('visibilitychange')));
  comeBack();
  expect(seen.size).toBe(1);
  jest.spyOn(Date.prototype, 'getTimezoneOffset').mockReturnValue(-540);
  comeBack();
  expect(seen.size).toBe(2);
});
