import { render, screen } from '@testing-library/react';
import { Month } from './month';

it('lets every day of a period be chosen, also in the months around', () => {
  const look = { color: 'green', textColor: 'black' };
  const markedDates = {
    '2026-02-28': { startingDay: true, endingDay: false, ...look },
    '2026-03-01': { startingDay: false, endingDay: true, ...look },
  };
  const onDayPress = jest.fn();
  render(<Month initialDate="2026-03-01" firstDay={1} markedDates={markedDates} onDayPress={onDayPress} />);
  screen.getByRole('button', { name: 'Saturday 28 February 2026 period start' }).click();
  expect(onDayPress).toHaveBeenCalledWith(expect.objectContaining({ year: 2026, month: 2, day: 28 }));
  screen.getByRole('button', { name: 'Wednesday 1 April 2026' });
});
