import { act, renderHook } from '@testing-library/react';
import { useUpdatingMemo } from './use_updating_memo';

it('works its value out again as time passes, and redraws only for another one', () => {
  jest.useFakeTimers({ now: 0 });
  const getMinutes = () => Math.floor(Date.now() / 60_000);
  let drawn = 0;
  const { result, unmount } = renderHook(() => {
    drawn++;
    return useUpdatingMemo(getMinutes, []);
  });
  act(() => jest.advanceTimersByTime(59_000));
  expect([result.current, drawn]).toEqual([0, 1]);
  act(() => jest.advanceTimersByTime(2_000));
  expect([result.current, drawn]).toEqual([1, 2]);
  unmount();
  expect(jest.getTimerCount()).toBe(0);
});
