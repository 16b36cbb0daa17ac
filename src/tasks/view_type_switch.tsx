import type { TasksViewConfigType } from '@/core/enums';
import { useTheme } from '@/core/theme';
import { BoardIcon, ListIcon } from '@/ui/icon';
import { IconButton } from '@/ui/icon_button';

interface ViewTypeSwitchProps {
  isBoard: boolean;
  onChange: (viewType: TasksViewConfigType) => void;
}

/** Shows the tasks as a list in place of the board, and back. A list is the narrow form of a table. */
export function ViewTypeSwitch({ isBoard, onChange }: ViewTypeSwitchProps) {
  const color = useTheme()['text-basic-color'];
  const Icon = isBoard ? ListIcon : BoardIcon;
  return (
    <IconButton
      label={isBoard ? 'Show as list' : 'Show as board'}
      onPress={() => onChange(isBoard ? 'table' : 'kanban')}
    >
      <Icon size={18} color={color} />
    </IconButton>
  );
}
