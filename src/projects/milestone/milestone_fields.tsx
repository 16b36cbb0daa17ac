import { useContext, type ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { alreadyTold } from '@/core/errors';
import { useTheme } from '@/core/theme';
import { RecursionRuleContainer } from '@/domain/containers';
import { setCustomFieldValue } from '@/domain/custom_fields/actions';
import { changeHidden } from '@/domain/hidden_resources';
import { LocaleContext } from '@/core/locale';
import { setMilestoneVisibility } from '@/domain/milestones/actions';
import { makeGetMilestone } from '@/domain/milestones/selectors';
import { useCanUser } from '@/domain/permissions/can_user';
import { RolesAndPermissionsContext } from '@/domain/permissions/provider';
import { openRepeatEditor } from '@/domain/repeat_editor';
import { hideFrom } from '@/navigation/layouts';
import { showModal } from '@/navigation/openers';
import { store } from '@/store';
import type { Id, MilestoneRecord } from '@/store/records';
import { ActionItem, RowText } from '@/ui/action_item';
import { CustomFields } from '@/shared/custom_fields';
import {
  ActivityIcon,
  CalendarIcon,
  ClockIcon,
  DependencyIcon,
  HideIcon,
  RepeatIcon,
  TextIcon,
} from '@/ui/icon';
import { MilestoneName } from '@/shared/names/milestone_name';
import { ResourceRepeatText } from '@/shared/resource_repeat_text';
import { SectionHeading } from '../section_heading';
import { MilestoneDates } from './milestone_dates';

interface MilestoneFieldsProps {
  milestone: MilestoneRecord;
  /** in percent */
  progress: number;
}

/** All that a milestone says beside its tasks. */
export function MilestoneFields({ milestone, progress }: MilestoneFieldsProps) {
  const { id, project, description, start, end, dependency, fields } = milestone;
  const hint = useTheme()['text-hint-color'];
  const canEdit = useCanUser('editMilestone', milestone.created_by);
  return (
    <View>
      {description ? (
        // Too long to stand beside its name.
        <View>
          <ActionItem title="Description" icon={<TextIcon size={16} color={hint} />} />
          <RowText selectable style={styles.description}>
            {description}
          </RowText>
        </View>
      ) : null}
      <Row icon={CalendarIcon} title="Dates">
        <MilestoneDates start={start} end={end} />
      </Row>
      {start && end ? <DurationControl start={start} end={end} /> : null}
      <Row icon={ActivityIcon} title="Progress">
        {`${progress}%`}
      </Row>
      {dependency ? (
        <Row icon={DependencyIcon} title="Dependent on">
          <MilestoneName id={dependency} />
        </Row>
      ) : null}
      <Recurring milestone={milestone} canEdit={canEdit} />
      <Visibility milestone={milestone} canEdit={canEdit} />
      <SectionHeading>Custom Fields</SectionHeading>
      <CustomFields
        projectId={project}
        association="milestone"
        associationId={id}
        values={fields ?? null}
        onChange={
          canEdit ? (fieldId, value) => setCustomFieldValue('milestone', id, fieldId, value) : undefined
        }
      />
    </View>
  );
}

interface RowProps {
  icon: typeof TextIcon;
  title: string;
  /** invites to set what there isn't yet */
  prompt?: boolean;
  /** for a row that can be changed */
  onPress?: (() => void) | false;
  children: ReactNode;
}

function Row({ icon: RowIcon, title, prompt, onPress, children }: RowProps) {
  const hint = useTheme()['text-hint-color'];
  return (
    <ActionItem title={title} icon={<RowIcon size={16} color={hint} />} onPress={onPress}>
      <RowText prompt={prompt}>{children}</RowText>
    </ActionItem>
  );
}

/** How many days it takes, the first and the last one included. */
function DurationControl({ start, end }: { start: number; end: number }) {
  const { t } = useTranslation('date');
  const days = (useContext(LocaleContext)?.differenceInDays(end, start) ?? 0) + 1;
  return (
    <Row icon={ClockIcon} title="Duration">
      {t('daysCount', { count: days })}
    </Row>
  );
}

interface ChangeableProps {
  milestone: MilestoneRecord;
  canEdit: boolean;
}

function Recurring({ milestone: { id, rule }, canEdit }: ChangeableProps) {
  if (!canEdit && !rule) return null;
  return (
    <Row
      icon={RepeatIcon}
      title="Recurring"
      prompt={!rule}
      onPress={canEdit && (() => openRepeatEditor({ milestoneId: id }))}
    >
      {rule ? (
        <RecursionRuleContainer id={rule}>
          <ResourceRepeatText />
        </RecursionRuleContainer>
      ) : (
        'Set recurring...'
      )}
    </Row>
  );
}

const findMilestone = makeGetMilestone();
const getHidden = (id: Id) => findMilestone(store.getState().milestones.items, id)?.hidden;

function Visibility({ milestone: { id, hidden }, canEdit }: ChangeableProps) {
  const roles = useContext(RolesAndPermissionsContext);
  if (!canEdit && !hidden?.length) return null;
  const choose = () =>
    showModal(
      hideFrom({
        title: 'Hide milestone from',
        hidden,
        // A colleague may have changed it while the choice was open.
        onSubmit: (choice) =>
          void changeHidden(getHidden(id), choice.hidden, (visible, ofRoles) =>
            setMilestoneVisibility(id, visible, ofRoles),
          ).catch(alreadyTold),
      }),
    );
  return (
    <Row icon={HideIcon} title="Visibility" prompt={!hidden?.length} onPress={canEdit && choose}>
      {hidden?.length
        ? `Milestone hidden from ${roles?.getRolesListString(hidden, true)}`
        : 'Hide milestone from...'}
    </Row>
  );
}

const styles = StyleSheet.create({ description: { marginHorizontal: 16, marginBottom: 8 } });
