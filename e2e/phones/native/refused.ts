import type { View } from './views';

// Browsers take more than phones: there a length is a number or a share, and a text stands within a <Text>.

const VALUES: Record<string, RegExp> = {
  position: /^(absolute|relative|static)$/,
  overflow: /^(visible|hidden|scroll)$/,
  display: /^(none|flex|contents)$/,
};
const LENGTH = /^(auto|-?[\d.]+%)$/;
const HAS_LENGTH =
  /^(width|height|min|max|margin|padding|top|left|right|bottom|inset|gap|border.*(Width|Radius)|fontSize|lineHeight)/;

function isRefused([key, value]: [string, unknown]): boolean {
  if (typeof value === 'number') return Number.isNaN(value);
  if (typeof value !== 'string') return false;
  return VALUES[key]?.test(value) === false || (HAS_LENGTH.test(key) && !LENGTH.test(value));
}

export function findRefusedProps({ name, props }: View): string[] {
  const refused = Object.entries(props ?? {}).filter(isRefused);
  return refused.map(([key, value]) => `Phones refuse the ${key} "${value}" of a ${name}`);
}

export const findRefusedText = (parent: View, { name, props }: View): string[] =>
  name === 'RCTRawText' && !/Text$/.test(parent.name)
    ? [`Phones refuse the text "${props.text}" in a ${parent.name}`]
    : [];
