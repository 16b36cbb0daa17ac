import { act, render, screen } from '@testing-library/react';
import { Text } from 'react-native';
import type { ListProgress } from '@/store/shapes';
import { ListEnd } from './list_end';

jest.useFakeTimers();

const failed: ListProgress = { status: 'failed', tryAgain: () => {} };

it.each<[state: string, progress: ListProgress, isEmpty: boolean, now: string, later?: string]>([
  ['loads with rows, which may be all', { status: 'loading' }, false, '', 'Skeleton'],
  ['loads without rows', { status: 'loading' }, true, 'Skeleton'],
  ['has failed with rows', failed, false, 'Some files could not be loaded.Try again'],
  ['has failed without rows', failed, true, 'The files could not be loaded.Try again'],
  ['is whole', { status: 'loaded' }, false, ''],
  ['is whole and empty', { status: 'loaded' }, true, 'No files'],
])('ends a list that %s', (_, progress, isEmpty, now, later = now) => {
  render(
    <ListEnd progress={progress} what="files" isEmpty={isEmpty} placeholder={<Text>Skeleton</Text>}>
      <Text>No files</Text>
    </ListEnd>,
  );
  const read = () =>
    screen
      .queryAllByText(/./)
      .map(({ textContent }) => textContent)
      .join('');
  expect(read()).toBe(now);
  act(() => jest.advanceTimersByTime(1000));
  expect(read()).toBe(later);
});
