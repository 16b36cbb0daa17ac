import { fireEvent, screen, waitFor } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { Platform } from 'react-native';
import { AjaxService } from '@/core/request';
import { openAs } from '@/frame/test_app';
import { taskSingle } from '@/navigation/layouts';
import { links } from '@/platform/links';
import type { Row, Team } from '../../../service/world';
import { TEXT_KINDS } from './text_rows';

const PHOTOS = 't_photos_demo';
const openTask = (member: string, prepare?: (team: Team) => unknown) =>
  openAs(member, () => taskSingle({ taskId: PHOTOS }), prepare);
const getField = (team: Team, name: string) =>
  [...team.fields.values()].find((field) => field.name === name)!;
const getValue = (team: Team, name: string) =>
  team.tasks.get(PHOTOS)!.fields.find(({ id }: Row) => id === getField(team, name).id)?.value;
const setValue = (team: Team, name: string, value: unknown) =>
  team.tasks.get(PHOTOS)!.fields.push({ id: getField(team, name).id, value });

const getBox = (name: string) => screen.findByLabelText<HTMLInputElement>(name);
const type = (box: HTMLElement, value: string) => {
  fireEvent.focus(box);
  fireEvent.change(box, { target: { value } });
  fireEvent.blur(box);
};

it('saves what is typed, chosen and ticked', async () => {
  const { team } = await openTask('m_mara_demo');
  type(await getBox('Effort in days'), '2,5 days');
  await waitFor(() => expect(getValue(team, 'Effort in days')).toBe('2,5'));
  await screen.findByLabelText('Edit Effort in days');

  type(await getBox('Contact'), 'nobody');
  expect((await getBox('Contact')).value).toBe('');
  type(await getBox('Contact'), 'ana@zidorizu.test');
  await waitFor(() => expect(getValue(team, 'Contact')).toBe('ana@zidorizu.test'));
  await userEvent.click(await screen.findByLabelText('Edit Contact'));
  type(await getBox('Contact'), 'nobody');
  await screen.findByText('ana@zidorizu.test');

  await userEvent.click(screen.getByLabelText('Approved'));
  await waitFor(() => expect(getValue(team, 'Approved')).toBe(true));

  await userEvent.click(screen.getByText('Online shop'));
  await userEvent.click(await screen.findByText('Café'));
  await waitFor(() => expect(getValue(team, 'Channel')).toBe('Café'));
});

it('saves what was typed when the screen is left, and nothing else', async () => {
  const { team } = await openTask('m_mara_demo', (prepared) => setValue(prepared, 'Page', 'example.com'));
  await userEvent.click(await screen.findByLabelText('Edit Page')); // only looks at it
  fireEvent.change(await getBox('Contact'), { target: { value: 'ana@zidorizu.test' } });
  setValue(team, 'Page', 'newer.example.com');
  const before = team.tasks.get(PHOTOS)!.fields.length;
  await userEvent.click(screen.getByText(/^Comments/));
  await waitFor(() => expect(getValue(team, 'Contact')).toBe('ana@zidorizu.test'));
  expect(team.tasks.get(PHOTOS)!.fields).toHaveLength(before + 1);
});

it('asks again for a first value that was refused', async () => {
  await openTask('m_mara_demo');
  await getBox('Contact');
  const trouble = { method: 'PUT', path: 'tasks/{id}/fields/{field_id}', status: 400 };
  await AjaxService({ method: 'post', url: 'test/disturb', data: trouble });
  type(await getBox('Contact'), 'ana@zidorizu.test');
  await waitFor(async () => expect((await getBox('Contact')).value).toBe(''));
});

it('brings back what the service was down for, and leaves the user where they write now', async () => {
  await openTask('m_mara_demo');
  const trouble = { method: 'PUT', path: 'tasks/{id}/fields/{field_id}', status: 502 };
  await AjaxService({ method: 'post', url: 'test/disturb', data: trouble });
  await userEvent.click(await screen.findByLabelText('Edit Cost'));
  fireEvent.change(await getBox('Cost'), { target: { value: '500' } });
  await userEvent.click(await getBox('Contact'));
  expect((await getBox('Cost')).value).toBe('500');
  expect(document.activeElement).toBe(await getBox('Contact'));
});

it.each([
  ['Page', 'example.com/map', 'http://example.com/map'],
  ['Contact', 'ana@zidorizu.test', 'mailto:ana@zidorizu.test'],
  ['Place', 'Quay 5 & 6', 'geo:0,0?q=Quay%205%20%26%206'],
])('opens a %s', async (name, value, address) => {
  const open = jest.spyOn(links, 'open').mockResolvedValue();
  await openTask('m_mara_demo', (team) => {
    getField(team, name).projects.push('p_website');
    setValue(team, name, value);
  });
  await userEvent.click(await screen.findByText(value));
  expect(open).toHaveBeenCalledWith(address);
});

it('opens a place on iPhones by a link of their own', () => {
  const system = jest.replaceProperty(Platform, 'OS', 'ios');
  expect(TEXT_KINDS.location!.getAddress!('Quay 5 & 6')).toBe('maps:?q=Quay%205%20%26%206');
  system.restore();
});

it('only shows the values to those who may not edit the task', async () => {
  await openTask('m_jonas_demo', (team) => {
    const bookkeeper = [...team.roles.values()].find(({ name }) => name === 'Bookkeeper')!;
    Object.assign(team.members.get('m_jonas_demo')!, { role: bookkeeper.name, role_id: bookkeeper.id });
  });
  await screen.findByText('€450.00');
  expect(screen.queryByLabelText('Edit Cost')).toBeNull();
  expect(screen.queryByLabelText('Contact')).toBeNull();
});
