import { useCallback, useRef } from 'react';
import { useTranslation } from 'react-i18next';
import { Pressable, StyleSheet, Text } from 'react-native';
import type { Theme } from '@/core/theme';
import { NO_ITEMS } from '@/domain/list_selector';
import type { CustomFieldRecord } from '@/store/records';
import { DownIcon, GroupByIcon } from '@/ui/icon';
import { ChoiceMenu, type MenuController } from '@/ui/menu';
import { useStyled } from '@/ui/use_styled';
import type { TaskGroupBy } from './view/config';

type CustomFields = readonly Pick<CustomFieldRecord, 'id' | 'name' | 'type'>[];
type MaybeGroupBy = TaskGroupBy | null | undefined;

const LABELS: Readonly<Record<string, string>> = {
  assignees: 'common:Assignees',
  dueDate: 'common:Due Date',
  milestone: 'common:List',
  labels: 'labels:Tags',
  project: 'project:Project',
};

/** The function from a grouping to what it is called; without a name of its own it is called "Status". */
function useGetGroupByLabel(customFields: CustomFields = NO_ITEMS): (id: MaybeGroupBy) => string {
  const { t } = useTranslation();
  return useCallback(
    (id) =>
      customFields.find((field) => field.id === id)?.name ?? t(LABELS[id ?? 'taskGroup'] ?? 'common:Status'),
    [customFields, t],
  );
}

function GroupByLabel({ id, customFields }: { id: MaybeGroupBy; customFields?: CustomFields }) {
  const styles = useStyled(makeStyles);
  return <Text style={styles.label}>{useGetGroupByLabel(customFields)(id)}</Text>;
}

interface GroupBySelectProps {
  selected: MaybeGroupBy;
  /** tasks of one project aren't grouped by project */
  isSingleProject?: boolean;
  viewType?: string;
  filterableCustomFields?: CustomFields;
  onChange: (choice: { id: TaskGroupBy }) => void;
}

/** What the tasks of a screen are grouped by; a tap offers the other groupings. */
export function GroupBySelect({
  selected,
  isSingleProject,
  viewType,
  filterableCustomFields = NO_ITEMS,
  onChange,
}: GroupBySelectProps) {
  const styles = useStyled(makeStyles);
  const getLabel = useGetGroupByLabel(filterableCustomFields);
  const menu = useRef<MenuController>(null);

  const groupings: TaskGroupBy[] = [
    ...(isSingleProject ? [] : ['project']),
    'taskGroup',
    ...(viewType === 'swimlane' ? [] : ['milestone']),
    'assignees',
    'dueDate',
    'labels',
    ...filterableCustomFields.map(({ id }) => id),
  ];
  const options = groupings.map((id) => ({ id, text: getLabel(id) }));

  return (
    <>
      <Pressable
        role="button"
        aria-label={`Group By ${getLabel(selected)}`}
        style={styles.row}
        onPress={() => menu.current?.show()}
      >
        <GroupByIcon size={14} />
        <GroupByLabel id={selected} customFields={filterableCustomFields} />
        <DownIcon size={10} />
      </Pressable>
      <ChoiceMenu
        title="Group By"
        options={options}
        selected={selected ?? undefined}
        provideController={menu}
        onSelect={({ id }) => onChange({ id })}
      />
    </>
  );
}

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    row: {
      minHeight: 44,
      flexDirection: 'row',
      alignItems: 'center',
      justifyContent: 'center',
      paddingHorizontal: 10,
    },
    label: { marginHorizontal: 5, fontWeight: '500', color: theme['text-basic-color'] },
  });
