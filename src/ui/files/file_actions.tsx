import type { Id } from '@/store/records';
import { Menu, type MenuController } from '../menu';
import type { ProvideController } from '../use_controller';

export interface FileActionsProps {
  /** the chosen file of a list */
  id?: Id | null;
  withComments?: boolean;
  provideController?: ProvideController<MenuController>;
  /** once the deletion has been asked for */
  onRemove?: () => void;
}

/** TODO: its entries. What can be done to a file: one menu for a whole list. */
export const FileActions = ({ provideController }: FileActionsProps) => (
  <Menu title="File" entries={[]} provideController={provideController} />
);
