/** Phones leave an app that is put away some time to end its work. */
export const warnBeforeLeaving = (_owner: unknown, _isUnsaved: boolean): void => {};
