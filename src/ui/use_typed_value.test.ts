import { act, renderHook } from '@testing-library/react';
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
