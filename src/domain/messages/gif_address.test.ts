import { readGifAddress, sizeGif, writeGifAddress } from './gif_address';

it.each([
  [480, 270, 'width=325&height=182.8125&smallwidth=181&smallheight=101.8125'],
  [300, 400, 'width=187.5&height=250&smallwidth=181&smallheight=241.33333333333334'],
  [200, 100, 'width=200&height=100&smallwidth=181&smallheight=90.5'],
])('fits a GIF of %i by %i', (width, height, query) => {
  const url = 'https://gifs.example/a.gif?cid=1&width=9';
  const address = writeGifAddress(sizeGif({ url, width, height }, 181));
  expect(address).toBe(`https://gifs.example/a.gif?${query}`);
});

it('finds the sizes behind a query of its own', () => {
  const address = 'https://gifs.example/a.gif?cid=1?width=3&height=2&smallwidth=132.5&smallheight=99';
  expect(readGifAddress(address)).toEqual({ url: 'https://gifs.example/a.gif', width: 132.5, height: 99 });
  expect(readGifAddress('a.gif').width).toBeNaN();
});
