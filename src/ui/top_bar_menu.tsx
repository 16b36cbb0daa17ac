import { useRef, type ComponentProps } from 'react';
import { useTheme } from '@/core/theme';
import { MoreIcon } from './icon';
import { Menu, type MenuController } from './menu';
import { TopBarButton, TopBarButtons } from './top_bar_buttons';

interface TopBarMenuProps {
  /** what it is for, for screen readers */
  label: string;
  entries: ComponentProps<typeof Menu>['entries'];
}

/** Three dots in a top bar that open a menu. */
export function TopBarMenu({ label, entries }: TopBarMenuProps) {
  const theme = useTheme();
  const menu = useRef<MenuController>(null);
  return (
    <TopBarButtons>
      <TopBarButton transparent label={label} onPress={() => menu.current?.show()}>
        <MoreIcon size={22} color={theme['text-primary-color']} />
      </TopBarButton>
      <Menu title={label} provideController={menu} entries={entries} />
    </TopBarButtons>
  );
}
