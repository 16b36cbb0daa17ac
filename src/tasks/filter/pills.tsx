import { type ReactNode, useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { useSelector } from 'react-redux';
import type { Theme } from '@/core/theme';
import { getUsername } from '@/domain/discussions/titles';
import { useIsHidden } from '@/domain/hidden_resources';
import { useLabelsByIds } from '@/domain/labels';
import { getMilestone } from '@/store/accessors';
import type { Id, LabelRecord, MilestoneRecord, TaskRecord, UserRecord } from '@/store/records';
import type { RootState } from '@/store/root_reducer';
import { LabelIcon, ListIcon, PeopleIcon, ProjectIcon } from '@/ui/icon';
import { LabelsList } from '@/shared/labels_list';
import { MilestoneName } from '@/shared/names/milestone_name';
import { ProjectName } from '@/shared/names/project_name';
import { useStyled } from '@/ui/use_styled';
import type { TasksViewContextValue } from '../view/context';
import {
  type Choice,
  collectIds,
  keepUsed,
  NOT_ASSIGNED,
  sortByRecords,
  toggle,
  toggleAssignee,
  toList,
} from './choices';
import { FilterPill, FilterSelect, PillIcon, PillText } from './pill';

export interface PillProps {
  value: Choice;
  tasks: readonly TaskRecord[];
  onChange: TasksViewContextValue['setFilterItem'];
}

type Entry = { id: Id | null; text: string };

/** The caption alone while nothing is chosen. */
const describe = (caption: string, chosen: readonly (string | undefined)[]) =>
  chosen.length ? `${caption}: ${chosen.filter(Boolean).join(', ')}` : caption;

/** Without a choice the entry for all is the chosen one. */
const orAll = (ids: readonly Id[]) => (ids.length ? ids : [null]);

export function AssigneesFilter({
  value,
  tasks,
  users,
  onChange,
}: PillProps & { users: readonly UserRecord[] }) {
  const { t } = useTranslation('filter');
  const caption = t('common:Assignees');
  const people = useMemo(
    () =>
      keepUsed(
        users,
        collectIds(tasks, ({ assignees }) => assignees),
      ).map(toEntry),
    [users, tasks],
  );
  const none = { id: NOT_ASSIGNED, text: t('Not Assigned') };
  const chosen = toList(value);
  // Who has no task left here stays on the pill, and so does who has left the project.
  const { items: everybody, teamUsersFetched } = useSelector((state: RootState) => state.users);
  const getName = (id: Id) => {
    const user = everybody.find((one) => one.id === id);
    return getUsername(user, true) || (teamUsersFetched ? 'Removed User' : '');
  };
  const names = chosen.map((id) => (id === NOT_ASSIGNED ? none.text : getName(id))).filter(Boolean);
  return (
    <FilterPill>
      <FilterSelect
        multiple
        icon={<PillIcon icon={PeopleIcon} />}
        label={describe(caption, names)}
        selectedElement={<PillText>{names.join(', ') || caption}</PillText>}
        options={[{ id: null, text: t('All users') }, none, ...people]}
        selected={orAll(chosen)}
        onSelect={({ id }) => onChange('user', toggleAssignee(value, id))}
      />
    </FilterPill>
  );
}

const toEntry = ({ id, name, email }: UserRecord): Entry => ({ id, text: name || email || '' });

export function LabelsFilter({
  value,
  tasks,
  labels,
  onChange,
}: PillProps & { labels: readonly LabelRecord[] }) {
  const { t } = useTranslation('labels');
  const used = useMemo(
    () =>
      keepUsed(
        labels,
        collectIds(tasks, (task) => task.labels),
      ),
    [labels, tasks],
  );
  return (
    <LabelSelect
      caption={t('Tags')}
      chosen={toList(value)}
      offered={used}
      multiple
      onSelect={(id) => onChange('label', toggle(value, id))}
    />
  );
}

export function UserLabelsFilter({
  value,
  users,
  labels,
  onChange,
}: Omit<PillProps, 'tasks'> & { users: readonly UserRecord[]; labels: readonly LabelRecord[] }) {
  const { t } = useTranslation('labels');
  const used = useMemo(() => {
    const ids = new Set(users.flatMap((user) => user.labels ?? []));
    return keepUsed(labels, ids);
  }, [labels, users]);
  return (
    <LabelSelect
      caption={t('User Tags')}
      chosen={toList(value)}
      offered={used}
      onSelect={(id) => onChange('userLabel', id)}
    />
  );
}

interface LabelSelectProps {
  caption: string;
  chosen: readonly Id[];
  offered: readonly LabelRecord[];
  multiple?: boolean;
  onSelect: (id: Id | null) => void;
}

function LabelSelect({ caption, chosen, offered, multiple, onSelect }: LabelSelectProps) {
  const { t } = useTranslation('filter');
  const { data: existing } = useLabelsByIds(chosen);
  const find = (id: Id) => existing?.find((label) => label.id === id);
  // None counts as deleted before all are there.
  const kept = chosen.filter((id) => !existing || find(id));
  const names = chosen.map((id) => existing && (find(id)?.name ?? 'Removed Tag'));
  const toLabel = ({ id, name }: LabelRecord): Entry => ({ id, text: name });
  return (
    <FilterPill>
      <FilterSelect
        multiple={multiple}
        icon={<PillIcon icon={LabelIcon} />}
        label={describe(caption, names)}
        selectedElement={
          <>
            <LabelsList labels={kept} />
            {kept.length < chosen.length && <PillText>Removed Tag</PillText>}
            {!chosen.length && <PillText>{caption}</PillText>}
          </>
        }
        options={[{ id: null, text: t('All Tags') }, ...offered.map(toLabel)]}
        renderItem={(option, _index, isSelected) =>
          option.id ? (
            <LabelsList labels={[option.id]} />
          ) : (
            <OptionText isSelected={isSelected}>{option.text}</OptionText>
          )
        }
        selected={orAll(chosen)}
        onSelect={({ id }) => onSelect(id)}
      />
    </FilterPill>
  );
}

export function MilestonesFilter({
  value,
  tasks,
  milestones,
  onChange,
}: PillProps & { milestones: readonly MilestoneRecord[] }) {
  const { t } = useTranslation('filter');
  const caption = t('common:List');
  const taskGroups = useSelector((state: RootState) => state.taskGroups.items);
  const isHidden = useIsHidden();
  const getText = (id: Id) => {
    const milestone = getMilestone(id);
    if (!milestone) return '';
    if (milestone.removed || isHidden(milestone)) return '(Removed Milestone)';
    const status = milestone.task_group && taskGroups.find((group) => group.id === milestone.task_group);
    return (status ? status.name : milestone.name) ?? '';
  };
  const ids = useMemo(
    () =>
      sortByRecords(
        collectIds(tasks, ({ milestone }) => milestone),
        milestones,
      ),
    [tasks, milestones],
  );
  const chosen = toList(value);
  return (
    <FilterPill>
      <FilterSelect
        multiple
        icon={<PillIcon icon={ListIcon} />}
        label={describe(caption, chosen.map(getText))}
        selectedElement={
          <View style={styles.names}>
            {chosen.map((id, index) => (
              <PillText key={id}>
                <MilestoneName id={id} />
                {index < chosen.length - 1 && ','}
              </PillText>
            ))}
            {!chosen.length && <PillText>{caption}</PillText>}
          </View>
        }
        options={[
          { id: null as Id | null, text: t('All lists') },
          ...ids.map((id) => ({ id, text: getText(id) })),
        ]}
        renderItem={({ id, text }, _index, isSelected) => (
          <OptionText isSelected={isSelected}>{id ? <MilestoneName id={id} /> : text}</OptionText>
        )}
        selected={orAll(chosen)}
        onSelect={({ id }) => onChange('milestone', toggle(value, id))}
      />
    </FilterPill>
  );
}

export function ProjectsFilter({ value, tasks, onChange }: PillProps) {
  const { t } = useTranslation('filter');
  const caption = t('project:Project');
  const projects = useSelector((state: RootState) => state.projects.items);
  const ids = useMemo(() => collectIds(tasks, ({ project }) => project), [tasks]);
  const getText = (id: Id) => projects.find((project) => project.id === id)?.name ?? '';
  const [chosen] = toList(value);
  return (
    <FilterPill>
      <FilterSelect
        icon={<PillIcon icon={ProjectIcon} />}
        label={describe(caption, chosen ? [getText(chosen)] : [])}
        selectedElement={<PillText>{chosen ? <ProjectName id={chosen} /> : caption}</PillText>}
        options={[
          { id: null as Id | null, text: t('All Projects') },
          ...[...ids].map((id) => ({ id, text: getText(id) })),
        ]}
        selected={chosen ?? null}
        onSelect={({ id }) => onChange('project', id)}
      />
    </FilterPill>
  );
}

function OptionText({ isSelected, children }: { isSelected: boolean; children: ReactNode }) {
  const colors = useStyled(makeStyles);
  return <Text style={[colors.option, isSelected && colors.selected]}>{children}</Text>;
}

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    option: { flexShrink: 1, fontSize: 16, color: theme['text-basic-color'] },
    selected: { color: theme['text-control-color'] },
  });

const styles = StyleSheet.create({ names: { flexDirection: 'row', flexWrap: 'wrap', gap: 5 } });
