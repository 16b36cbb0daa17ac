import { render, waitFor } from '@testing-library/react';
import { App, prepareApp } from '@/app';
import { LOGIN, MY_WORK } from '@/core/screens';
import { host } from '@/navigation';

it('starts with the sign-in screen when nobody is signed in', async () => {
  const shown: string[] = [];
  host.on('didAppear', ({ componentName }) => shown.push(componentName));
  prepareApp();
  render(<App />);
  await waitFor(() => expect(shown).toContain(LOGIN));
  expect(shown).not.toContain(MY_WORK);
});
