import { act, renderHook } from '@testing-library/react';
import { RequestError } from '@/core/request';
import { useTypedValue } from './use_typed_value';

it('leaves the box open that is opened before the store tells of the value just saved', () => {
  const { result, rerender } = renderHook(({ value }) => useTypedValue(value, {}), {
    initialProps: { value: '' },
  });
  act(() => result.current.type('Ana'));
  act(() => result.current.save());
  expect(result.current).toMatchObject({ text: 'Ana', isEditing: false });
  act(() => result.current.edit());
  rerender({ value: 'Ana' });
  expect(result.current).toMatchObject({ text: 'Ana', isEditing: true });
  rerender({ value: 'Ben' }); // a colleague's
  expect(result.current).toMatchObject({ text: 'Ben', isEditing: false });
});

it.each([
  ['comes back into the box', 'is down', 502, { text: 'Rain', isEditing: true }],
  ['is gone', 'refuses it', 400, { text: 'Sun', isEditing: false }],
])('%s when the service %s', async (_ending, _reason, status, expected) => {
  const onSave = () => Promise.reject(new RequestError('No', { status }));
  const { result } = renderHook(() => useTypedValue('Sun', { onSave }));
  act(() => result.current.type('Rain'));
  await act(async () => result.current.save());
  expect(result.current).toMatchObject(expected);
});

it('keeps what was saved last, though an earlier value turns out to be lost only then', async () => {
  let lose = (_error: Error) => {};
  const onSave = jest.fn(async (_text: string): Promise<void> => {});
  onSave.mockReturnValueOnce(new Promise((_, reject) => (lose = reject)));
  const { result, rerender, unmount } = renderHook(({ value }) => useTypedValue(value, { onSave }), {
    initialProps: { value: '1' },
  });
  for (const text of ['10', '100']) {
    act(() => result.current.type(text));
    act(() => result.current.save());
  }
  await act(async () => lose(new Error('Network Error')));
  expect(result.current).toMatchObject({ text: '100', isEditing: false });
  rerender({ value: '100' });
  unmount();
  expect(onSave.mock.calls).toEqual([['10'], ['100']]);
});
