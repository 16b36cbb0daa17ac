const ask = (event: Event) => event.preventDefault();

/** Lets the browser ask whether the page may go although something hasn't been saved yet. */
export function warnBeforeLeaving(isUnsaved: boolean): void {
  if (isUnsaved) window.addEventListener('beforeunload', ask);
  else window.removeEventListener('beforeunload', ask);
}
