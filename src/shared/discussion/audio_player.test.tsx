import { fireEvent, render, screen, within } from '@testing-library/react';
import { SimpleAudioPlayer } from './audio_player';

it('shows and ends only its own sound', () => {
  const { prototype } = HTMLMediaElement;
  const tell = (type: string) =>
    function (this: HTMLMediaElement) {
      this.dispatchEvent(new Event(type));
      return Promise.resolve();
    };
  jest.spyOn(prototype, 'play').mockImplementation(tell('playing'));
  const pause = jest.spyOn(prototype, 'pause').mockImplementation(tell('pause') as () => void);

  const draw = (...names: string[]) =>
    names.map((name) => (
      <section key={name} aria-label={name}>
        <SimpleAudioPlayer src={name} duration={1000} />
      </section>
    ));
  const { rerender } = render(draw('a', 'b', 'c'));
  const getButton = (name: string) => within(screen.getByLabelText(name)).getByRole('button');
  const getLabels = (...names: string[]) => names.map((name) => getButton(name).getAttribute('aria-label'));

  fireEvent.click(getButton('a'));
  expect(getLabels('a', 'b', 'c')).toEqual(['Pause', 'Play', 'Play']);
  fireEvent.click(getButton('b'));
  expect(getLabels('a', 'b', 'c')).toEqual(['Play', 'Pause', 'Play']);
  rerender(draw('b', 'c'));
  expect(getLabels('b', 'c')).toEqual(['Pause', 'Play']);
  rerender(draw('c'));
  expect(pause).toHaveBeenCalledTimes(1);
});
