import { act, render, screen } from '@testing-library/react';
import { ContentLoader } from './content_loader';
import { LoadingNote } from './loading_note';

it('tells once of a long wait, however many skeletons there are', () => {
  jest.useFakeTimers();
  const draw = (skeletons: number) => (
    <>
      <LoadingNote />
      {Array.from({ length: skeletons }, (_, index) => (
        <ContentLoader key={index} />
      ))}
    </>
  );
  const { rerender } = render(draw(3));
  const readAfter = (ms: number) => {
    act(() => jest.advanceTimersByTime(ms));
    return screen.getAllByRole('status').map(({ textContent }) => textContent);
  };
  expect(readAfter(900)).toEqual(['']);
  rerender(draw(1));
  expect(readAfter(200)).toEqual(['Loading']);
  rerender(draw(0));
  expect(readAfter(0)).toEqual(['']);
  jest.useRealTimers();
});
