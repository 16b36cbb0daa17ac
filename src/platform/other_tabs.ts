/** An app has no tabs that share its storage. */
export const watchOtherTabs = (_key: string, _onChange: () => void): void => {};
