import { waitFor } from '@testing-library/react';
import { myWork } from '@/navigation/layouts';
import { loadTeam, stopLoad } from './team_load';
import { openAs } from './test_app';

it("tells the service when the clocks of the user's zone have changed", async () => {
  const { world } = await openAs('m_mara_demo', () => myWork());
  const account = world.accounts.get('a_mara_demo')!;
  expect(account).toMatchObject({ tz_iana: 'UTC', tz_offset: 0 });
  jest.spyOn(Date.prototype, 'getTimezoneOffset').mockReturnValue(-60);
  void loadTeam(false);
  await waitFor(() => expect(account).toMatchObject({ tz: '-60', tz_offset: -60 }));
  stopLoad();
});
