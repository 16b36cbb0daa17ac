import { store } from '@/store';
import { keepRefusedTexts } from './refused_texts';

it('shows nobody what another user has typed', () => {
  const getTexts = keepRefusedTexts();
  getTexts().set('t1', 'Mine');
  expect(getTexts().get('t1')).toBe('Mine');
  store.dispatch({ type: 'LOGOUT' });
  expect(getTexts().get('t1')).toBeUndefined();
});
