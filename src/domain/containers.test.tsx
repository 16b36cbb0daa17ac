import { act, render, screen, waitFor } from '@testing-library/react';
import type { ReactElement } from 'react';
import { Provider } from 'react-redux';
import { root } from '@/frame/root_worker';
import { AjaxService } from '@/core/request';
import {
  DiscussionContainer,
  DocContainer,
  FileContainer,
  FolderContainer,
  MilestoneContainer,
  ProjectContainer,
  TaskContainer,
  UserContainer,
} from '@/domain/containers';
import { DocName } from '@/domain/names';
import { startWorkers, store } from '@/store';

jest.mock('@/core/request', () => ({ ...jest.requireActual('@/core/request'), AjaxService: jest.fn() }));
jest.mock('@/core/log', () => ({ ...jest.requireActual('@/core/log'), logError: jest.fn() }));
const service = jest.mocked(AjaxService);
startWorkers(root);

const answer = (records: Record<string, object>) =>
  service.mockImplementation(({ url }) =>
    records[url]
      ? Promise.resolve({ data: records[url] })
      : Promise.reject(Object.assign(new Error(`No ${url}`), { response: { status: 404 } })),
  );
const getUrls = () => service.mock.calls.map(([{ url }]) => url);

const Shown = (props: object) => <i>{JSON.stringify(props)}</i>;
const getShown = () => screen.getAllByText(/^\{/).map(({ textContent }) => JSON.parse(textContent!));
const show = (element: ReactElement) => render(<Provider store={store}>{element}</Provider>);
const dispatch = (type: string, payload: object = {}) =>
  act(async () => void store.dispatch({ type, payload }));

beforeEach(() => {
  service.mockReset();
  store.dispatch({ type: 'RESET_STORE' });
});

it('asks once for a person whom fifty rows miss', async () => {
  answer({ 'members/u1': { id: 'u1', name: 'Ann' } });
  show(
    <>
      {Array.from({ length: 50 }, (_, key) => (
        <UserContainer key={key} id="u1">
          <Shown />
        </UserContainer>
      ))}
    </>,
  );
  expect(getShown()[0]).toEqual({ id: 'u1', loading: true });
  await waitFor(() => expect(getShown()[49]).toEqual({ id: 'u1', name: 'Ann' }));
  expect(getUrls()).toEqual(['members/u1']);
});

it("hands over the record beside the child's own props", async () => {
  answer({ 'tasks/WEB-12': { id: 't1', nice_id: 'WEB-12', name: 'Paint' } });
  const Row = ({ id, name, label }: { id?: string; name?: string; label: string }) => (
    <p>{`${label}: ${name} (${id})`}</p>
  );
  show(
    <TaskContainer id={{ id: 'WEB-12' }}>
      <Row label="Task" />
    </TaskContainer>,
  );
  expect(await screen.findByText('Task: Paint (t1)')).toBeTruthy();
});

it.each([
  ['a doc', DocContainer, { error: true }],
  ['a milestone', MilestoneContainer, { error: true, removed: true }],
  ['a person', UserContainer, { removed: true }],
])('tells of %s that does not exist, and does not ask again', async (_kind, Container, marks) => {
  answer({});
  const element = (
    <Container id="x1">
      <Shown />
    </Container>
  );
  const { unmount } = show(element);
  await waitFor(() => expect(getShown()).toEqual([{ id: 'x1', ...marks }]));
  unmount();
  show(element);
  await dispatch('ANYTHING');
  expect(getShown()).toEqual([{ id: 'x1', ...marks }]);
  expect(service).toHaveBeenCalledTimes(1);
});

it('asks for a fresh copy of a record that the store wants anew, and shows the old one meanwhile', async () => {
  await dispatch('FOLDER_ADD_SOCKET', { folder: { id: 'd1', name: 'Old' } });
  show(<FolderContainer id="d1">{({ name }) => name}</FolderContainer>);
  expect(service).not.toHaveBeenCalled();
  let resolve = (_answer: { data: unknown }) => {};
  service.mockReturnValue(new Promise((settle) => (resolve = settle)));
  await dispatch('MARK_ALL_FOR_REFETCH');
  expect(screen.getByText('Old')).toBeTruthy();
  await act(async () => resolve({ data: { id: 'd1', name: 'New' } }));
  expect(await screen.findByText('New')).toBeTruthy();
  expect(getUrls()).toEqual(['folders/d1']);
});

it.each([undefined, null, '', 'undefined', 'temp-1'])('never asks for the id %p', async (id) => {
  show(
    <FileContainer id={id}>
      <Shown />
    </FileContainer>,
  );
  await dispatch('ANYTHING');
  expect(getShown()[0].loading).toBe(true);
  expect(service).not.toHaveBeenCalled();
});

it('calls a function with what it would hand over, and fetches without any children', async () => {
  answer({ 'folders/d1': { id: 'd1', name: 'Plans' }, 'projects/p1': { id: 'p1', name: 'House' } });
  show(
    <>
      <FolderContainer id="d1" />
      <ProjectContainer id="p1">{({ loading, name }) => (loading ? 'Wait' : name)}</ProjectContainer>
    </>,
  );
  expect(screen.getByText('Wait')).toBeTruthy();
  expect(await screen.findByText('House')).toBeTruthy();
  expect(getUrls().sort()).toEqual(['folders/d1', 'projects/p1']);
});

it("hands on a chat container's own props", async () => {
  await dispatch('DISCUSSION_ADD_SOCKET', { discussion: { id: 'c1', name: 'Kitchen' } });
  show(
    <DiscussionContainer id="c1" name="overruled" isOpen>
      <Shown />
    </DiscussionContainer>,
  );
  const discussion = { id: 'c1', name: 'Kitchen' };
  expect(getShown()).toEqual([{ ...discussion, isOpen: true, discussion }]);
});

it('shows the name of a doc in a text element of its own, or bare', async () => {
  answer({ 'docs/d1': { id: 'd1', name: 'Plan', project: { id: 'p1' } } });
  const { container } = show(
    <>
      <DocName id="d1" wrap /> / <DocName id="d1" />
    </>,
  );
  expect(container.textContent).toBe(' / ');
  await waitFor(() => expect(container.textContent).toBe('Plan / Plan'));
  expect(screen.getByText('Plan')).toBeTruthy();
});
