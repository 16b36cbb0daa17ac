/** The web, FTP, mail, telephones and maps. */
const SCHEMES = /^(https?|ftps?|mailto|tel|geo|maps):/i;

/** Links come from other people's texts: any other kind may run a script, read files, or start something in an app. */
export function checkLink(url: string): void {
  const address = url.replace(/[\u0000-\u0020]/g, ''); // browsers skip these characters too
  const hasScheme = /^[^/?#]*:/.test(address);
  if (hasScheme && !SCHEMES.test(address)) throw new Error("Don't open this kind of link");
}
