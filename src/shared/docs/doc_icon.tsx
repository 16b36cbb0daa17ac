import type { ComponentType } from 'react';
import { useTheme } from '@/core/theme';
import type { DocRecord } from '@/store/records';
import { DocIcon, PresentationIcon, SheetIcon, type IconProps } from '@/ui/icon';

// Docs that live at another service keep its colours.
const OUTSIDE_ICONS: Record<string, [Icon: ComponentType<IconProps>, color: string]> = {
  document: [DocIcon, '#4285F4'],
  spreadsheet: [SheetIcon, '#0F9D58'],
  presentation: [PresentationIcon, '#E8710A'],
};

/** A doc's icon by its kind. */
export function DocTypeIcon({ subtype, size }: { subtype?: DocRecord['subtype']; size: number }) {
  const hint = useTheme()['text-hint-color'];
  const [Icon, color] = OUTSIDE_ICONS[subtype ?? ''] ?? [DocIcon, hint];
  return <Icon size={size} color={color} />;
}
