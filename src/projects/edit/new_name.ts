/** The name to save; nothing when it is the same. An emptied field would take the name away for everybody. */
export const getNewName = (name: string, firstName: string): string | undefined =>
  name === firstName || !name.trim() ? undefined : name;
