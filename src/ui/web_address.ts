/** Where an outside page is loaded from; null for what is no address of the web. One without a scheme gets https. */
export function toWebAddress(text: string): string | null {
  const given = text.trim();
  const address = /^[a-z][a-z\d+.-]*:\/\//i.test(given) ? given : `https://${given.replace(/^\/\//, '')}`;
  try {
    const { protocol, href } = new URL(address);
    return protocol === 'http:' || protocol === 'https:' ? href : null;
  } catch {
    return null;
  }
}
