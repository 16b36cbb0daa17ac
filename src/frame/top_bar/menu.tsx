import { useRef } from 'react';
import { useTheme } from '@/core/theme';
import { MoreIcon } from '@/ui/icon';
import { OptionsSheet, type OptionsSheetController, type SheetOption } from '@/ui/options_sheet';
import { TopBarButton, TopBarButtons } from '@/ui/top_bar_buttons';

interface MenuEntry extends SheetOption {
  onPress?: () => void;
}

interface TopBarMenuProps {
  /** what it is for, for screen readers */
  label: string;
  /** beside "Cancel"; false: not for this user or this record */
  entries: readonly (MenuEntry | false)[];
}

/** Three dots in a top bar that open a menu. */
export function TopBarMenu({ label, entries }: TopBarMenuProps) {
  const theme = useTheme();
  const menu = useRef<OptionsSheetController>(null);
  const options: MenuEntry[] = [
    { id: 'cancel', text: 'Cancel' },
    ...entries.filter((entry) => entry !== false),
  ];
  return (
    <TopBarButtons>
      <TopBarButton transparent label={label} onPress={() => menu.current?.show()}>
        <MoreIcon size={22} color={theme['text-primary-color']} />
      </TopBarButton>
      <OptionsSheet provideController={menu} options={options} onAction={({ onPress }) => onPress?.()} />
    </TopBarButtons>
  );
}
