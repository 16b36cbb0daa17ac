const ask = (event: Event) => event.preventDefault();

/** Lets the browser ask whether the page may go. */
export function askBeforeClosing(isUnsaved: boolean): void {
  if (isUnsaved) window.addEventListener('beforeunload', ask);
  else window.removeEventListener('beforeunload', ask);
}
