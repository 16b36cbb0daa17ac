/** The first letters of the first two words, as avatars show them. */
export function getInitials(name: string | null | undefined): string {
  return words(name)
    .slice(0, 2)
    .map((word) => [...word][0])
    .join('')
    .toUpperCase();
}

export function getFirstName(name: string | null | undefined): string {
  return words(name)[0] ?? '';
}

function words(text: string | null | undefined): string[] {
  return (text ?? '').split(/\s+/).filter(Boolean);
}

/** The amount in a currency of `CURRENCY_SYMBOLS`, written as the locale (by default the device's) does. */
export function formatCurrency(amount: number, currency?: string | null, locale?: string): string {
  if (!currency) return formatPrice(amount, locale);
  return new Intl.NumberFormat(locale, { style: 'currency', currency }).format(amount);
}

/** A bare price: whole amounts without decimals, others with two. */
export function formatPrice(price: number, locale?: string): string {
  const minimumFractionDigits = Number.isInteger(price) ? 0 : 2;
  return new Intl.NumberFormat(locale, { minimumFractionDigits, maximumFractionDigits: 2 }).format(price);
}

// The phones' script engine has no list formats of its own.
const LISTS: Record<string, { comma: string; and: string }> = {
  en: { comma: ', ', and: ' and ' },
  zh: { comma: '、', and: '和' },
  fr: { comma: ', ', and: ' et ' },
  de: { comma: ', ', and: ' und ' },
  it: { comma: ', ', and: ' e ' },
  ja: { comma: '、', and: '、' },
  pt: { comma: ', ', and: ' e ' },
  ru: { comma: ', ', and: ' и ' },
  es: { comma: ', ', and: ' y ' },
};

/** Joins texts as the locale lists them: "Ann, Ben and Cleo". */
export function getListFormatter(locale: string): { format: (texts: readonly string[]) => string } {
  const { comma, and } = LISTS[locale.slice(0, 2)] ?? LISTS.en!;
  return {
    format: (texts) =>
      [texts.slice(0, -1).join(comma), texts.at(-1)]
        .filter((text) => text !== undefined && text !== '')
        .join(and),
  };
}

export function escapeRegExp(text: string): string {
  return text.replace(/[.*+?^${}()|[\]\\/]/g, '\\$&').replace(/-/g, '\\x2d');
}

/** The doc id in one segment of a web path, which may still carry a query or an anchor. */
export function getCleanIdFromUrl(segment: string): string {
  return segment.replace(/[?#&].*$/s, '').trim();
}
