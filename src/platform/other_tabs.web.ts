/** Tells when another tab of the browser has changed what the storage holds under the key. */
export function watchOtherTabs(key: string, onChange: () => void): void {
  window.addEventListener('storage', (event) => {
    // Without a key all has been cleared.
    if (event.key === key || event.key === null) onChange();
  });
}
