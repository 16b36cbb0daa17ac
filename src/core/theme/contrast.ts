function getLuminance(color: string): number | undefined {
  const digits = /^#([\da-f]{3}|[\da-f]{6})$/i.exec(color.trim())?.[1];
  const channels = digits
    ? digits.match(digits.length === 3 ? /./g : /../g)!.map((part) => parseInt(part.padEnd(2, part), 16))
    : /^rgba?\(([^)]*)/i
        .exec(color)?.[1]
        ?.split(/[\s,/]+/)
        .map(Number);
  if (!channels || channels.length < 3) return undefined;
  const [red = 0, green = 0, blue = 0] = channels.map((value) =>
    value <= 10 ? value / 255 / 12.92 : ((value / 255 + 0.055) / 1.055) ** 2.4,
  );
  return 0.2126 * red + 0.7152 * green + 0.0722 * blue;
}

const ENOUGH = 4.5;

/** White for text on such a background where that can be read, else black. Of several colours it must fit all. */
export function getTextColorOn(...backgrounds: readonly (string | null | undefined)[]): string {
  const luminances = backgrounds.flatMap((color) => getLuminance(color ?? '') ?? []);
  if (!luminances.length) return '#fff';
  const onWhite = 1.05 / (Math.max(...luminances) + 0.05);
  const onBlack = (Math.min(...luminances) + 0.05) / 0.05;
  return onWhite >= ENOUGH || onWhite >= onBlack ? '#fff' : '#000';
}
