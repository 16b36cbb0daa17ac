import type { Theme } from '@/core/theme';

/** What a control says by its colour. */
export type ControlStatus = 'basic' | 'primary' | 'success' | 'info' | 'warning' | 'danger' | 'control';

/** The status as a colour for texts, lines and icons. */
export function getStatusColor(theme: Theme, status: ControlStatus): string {
  if (status === 'danger') return theme['text-danger-color'];
  if (status === 'warning') return theme['text-warning-color'];
  if (status === 'basic' || status === 'control') return theme['text-basic-color'];
  return theme['text-primary-color'];
}
