import { act, fireEvent, screen, waitFor } from '@testing-library/react';
import { subscribeToAlerts } from '@/core/alerts';
import { AjaxService } from '@/core/request';
import { openAs } from '@/frame/test_app';
import { createProject, myWork } from '@/navigation/layouts';
import { showModal } from '@/navigation/openers';

it('says that a project is ready whose form has been closed, and leaves the screen as it is', async () => {
  const alerts: string[] = [];
  const stop = subscribeToAlerts(({ text }) => alerts.push(text));
  await openAs('m_mara_demo', () => myWork());
  await act(async () => showModal(createProject({})));
  const data = { method: 'POST', path: 'projects', delay: 1000 };
  await AjaxService({ method: 'post', url: 'test/disturb', data });
  fireEvent.change(screen.getByPlaceholderText('Add a project name...'), { target: { value: 'Harbour' } });
  fireEvent.click(screen.getByRole('button', { name: 'Create Project' }));
  fireEvent.click(screen.getByRole('button', { name: 'Close' }));
  await waitFor(() => expect(alerts).toEqual(['The project “Harbour” is ready.']));
  await screen.findByRole('heading', { name: 'My Work' });
  stop();
});
