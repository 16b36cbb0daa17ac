import { getTextColorOn } from './contrast';

it.each([
  ['#000080', '#fff'],
  ['#F57D2C', '#000'], // the orange of counts
  ['#ff0', '#000'],
  ['rgb(191, 22, 22)', '#fff'],
  ['', '#fff'],
])('writes on %s in %s', (background, text) => expect(getTextColorOn(background)).toBe(text));

it('writes on two colours in the one that can be read on both', () => {
  expect(getTextColorOn('#dd8d31', '#ffee7e')).toBe('#000');
});
