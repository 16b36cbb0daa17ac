import { useRef } from 'react';
import { useTheme } from '@/core/theme';
import type { Id } from '@/store/records';
import { FileActions } from '@/shared/files/file_actions';
import { MoreIcon } from '@/ui/icon';
import type { MenuController } from '@/ui/menu';
import { TopBarButton, TopBarButtons } from '@/ui/top_bar_buttons';
import { noteOwnDeed } from '../use_closing';

export interface FileUtilsProps {
  fileId: Id;
}

/** What can be done to the file of the screen. */
export function FileUtils({ fileId }: FileUtilsProps) {
  const theme = useTheme();
  const menu = useRef<MenuController>(null);
  return (
    <TopBarButtons>
      <TopBarButton transparent label="File menu" onPress={() => menu.current?.show()}>
        <MoreIcon size={22} color={theme['text-primary-color']} />
      </TopBarButton>
      <FileActions id={fileId} withComments provideController={menu} onRemove={() => noteOwnDeed(fileId)} />
    </TopBarButtons>
  );
}
