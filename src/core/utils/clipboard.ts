import { clipboard } from '@/platform/clipboard';

export function copyToClipboard(text: string): void {
  clipboard.setText(text).catch(() => {
    // The system may refuse, and no caller has anything to undo.
  });
}
