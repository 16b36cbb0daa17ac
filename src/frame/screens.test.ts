import { screens } from './screens';
import { parts } from './top_bar/registrations';

// The compiler doesn't check these names, and they are only looked up when a screen is first shown.
it('finds the component of every screen and top-bar part', () => {
  const missing = Object.entries({ ...screens, ...parts }).filter(([, load]) => !load());
  expect(missing.map(([name]) => name)).toEqual([]);
});
