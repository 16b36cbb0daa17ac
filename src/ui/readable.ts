const toChannel = (hex: string) => {
  const share = Number.parseInt(hex, 16) / 255;
  return share <= 0.04045 ? share / 12.92 : ((share + 0.055) / 1.055) ** 2.4;
};

/** How light a colour is, from 0 to 1; null for one that isn't written in hex. */
function getLightness(color: string): number | null {
  const digits = /^#([\da-f]{3}|[\da-f]{6})$/i.exec(color.trim())?.[1];
  if (!digits) return null;
  const pairs = digits.length === 3 ? [...digits].map((digit) => digit + digit) : digits.match(/../g)!;
  const [red = 0, green = 0, blue = 0] = pairs.map(toChannel);
  return 0.2126 * red + 0.7152 * green + 0.0722 * blue;
}

/** Black on this lightness and white on it differ from it by the same. */
const MIDDLE = 0.179;

/** Black or white, whichever can be read on the colours of a record. */
export function getReadableColor(...backgrounds: string[]): string {
  const lightness = backgrounds.map(getLightness).filter((one) => one !== null);
  if (!lightness.length) return '#fff';
  // The contrast is taken by its logarithm, in which two colours have their middle between them.
  const mean = lightness.reduce((sum, one) => sum + Math.log(one + 0.05), 0) / lightness.length;
  return mean > Math.log(MIDDLE + 0.05) ? '#000' : '#fff';
}
