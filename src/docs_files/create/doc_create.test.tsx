import { act, fireEvent, screen, waitFor } from '@testing-library/react';
import { subscribeToAlerts } from '@/core/alerts';
import { AjaxService } from '@/core/request';
import { delay } from '@/core/utils';
import { openAs } from '@/frame/test_app';
import { docCreate, myWork } from '@/navigation/layouts';
import { dismissModal, showModal } from '@/navigation/openers';
import { store } from '@/store';
import { QUIET_MS } from '@/store/notify_in_bursts';

const alerts: string[] = [];
subscribeToAlerts(({ text }) => alerts.push(text));

const submit = (name: string) => {
  fireEvent.change(screen.getByPlaceholderText('Give it a name...'), { target: { value: name } });
  fireEvent.click(screen.getByRole('button', { name: 'Add Doc' }));
};

it('opens a new doc only while its form is there, and otherwise says that it is ready', async () => {
  const onComplete = jest.fn();
  const { team } = await openAs('m_mara_demo', () => myWork());
  const open = () => act(async () => showModal(docCreate({ accessType: 'personal', onComplete })));
  await open();
  submit('First');
  await waitFor(() => expect(onComplete).toHaveBeenCalledTimes(1));
  const [componentId] = onComplete.mock.calls[0];
  await act(async () => void (await dismissModal(componentId)));

  await open();
  const data = { method: 'POST', path: 'docs/personal', delay: 1000 };
  await AjaxService({ method: 'post', url: 'test/disturb', data });
  submit('Second');
  fireEvent.click(screen.getByRole('button', { name: 'Close' }));
  await waitFor(() => expect(alerts).toEqual(['The doc “Second” is ready.']));
  expect(onComplete).toHaveBeenCalledTimes(1);
  expect([...team.docs.values()].some(({ name }) => name === 'Second')).toBe(true);
});

it('asks for another project when its own has gone', async () => {
  const { team } = await openAs('m_mara_demo', () =>
    docCreate({ projectId: 'p_website', folderId: 'f_open' }),
  );
  act(() => void store.dispatch({ type: 'PROJECT_KICK_SOCKET', payload: { projectId: 'p_website' } }));
  await act(() => delay(2 * QUIET_MS));
  submit('Minutes');
  fireEvent.click(await screen.findByText('New roastery'));
  const findDoc = () => [...team.docs.values()].find(({ name }) => name === 'Minutes');
  await waitFor(() => expect(findDoc()?.project).toBe('p_roastery'));
  expect(findDoc()?.folder).toBe(team.projects.get('p_roastery')!.doc_root_folder);
});

it('puts a doc into the nearest folder that is left', async () => {
  const folderStack = ['f_top', 'f_inner', 'f_open'];
  const { team } = await openAs('m_mara_demo', () =>
    docCreate({ projectId: 'p_website', folderId: 'f_open', folderStack }),
  );
  for (const id of folderStack) store.dispatch({ type: 'FOLDER_ADD_SOCKET', payload: { folder: { id } } });
  store.dispatch({ type: 'FOLDER_REMOVE_SOCKET', payload: { folderId: 'f_inner' } });
  submit('  ');
  submit('Minutes');
  const findDocs = () => [...team.docs.values()].filter(({ folder }) => folder === 'f_top');
  await waitFor(() => expect(findDocs().map(({ name }) => name)).toEqual(['Minutes']));
});
