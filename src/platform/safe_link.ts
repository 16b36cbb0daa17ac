/** Refuses addresses that run a script or read the device's files: links come from other people's messages. */
export function checkLink(url: string): void {
  const scheme = url.replace(/[\u0000-\u0020]/g, ''); // browsers skip these characters too
  if (/^(javascript|data|vbscript|file):/i.test(scheme)) throw new Error("Don't open this kind of link");
}
