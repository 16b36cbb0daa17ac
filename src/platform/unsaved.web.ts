const owners = new Set<unknown>();
const ask = (event: Event) => event.preventDefault();

/** Lets the browser ask whether the page may go as long as any owner has something that isn't saved yet. */
export function warnBeforeLeaving(owner: unknown, isUnsaved: boolean): void {
  if (isUnsaved) owners.add(owner);
  else owners.delete(owner);
  if (owners.size) window.addEventListener('beforeunload', ask);
  else window.removeEventListener('beforeunload', ask);
}
