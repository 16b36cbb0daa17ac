import type { Color, Options } from './types';

type Fields = Record<string, unknown>;

const isRecord = (value: unknown): value is Fields =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

function mergeFields(base: Fields, added: Fields): Fields {
  const merged = { ...base };
  for (const [name, value] of Object.entries(added)) {
    if (value === undefined) continue;
    const former = base[name];
    // A title is a text or a component: merged field by field, the old text would stay beside a new component.
    if (name === 'title') merged[name] = isRecord(former) ? { color: former.color, ...value } : value;
    else merged[name] = isRecord(former) && isRecord(value) ? mergeFields(former, value) : value;
  }
  return merged;
}

/** Later options win, field by field; lists and the title (but for its colour) are replaced whole. */
export function mergeOptions(...parts: (Options | undefined)[]): Options {
  return parts.reduce<Fields>((merged, part) => (part ? mergeFields(merged, part) : merged), {});
}

export function pickColor(color: Color | undefined, dark: boolean): string | undefined {
  return typeof color === 'object' ? color[dark ? 'dark' : 'light'] : color;
}
