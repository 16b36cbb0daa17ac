/** Phones leave an app that is put away some time to end its work. */
export const askBeforeClosing = (_isUnsaved: boolean): void => {};
