import { useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { useSelector } from 'react-redux';
import { createAlert } from '@/core/alerts';
import { ProjectModuleName, TemplateType } from '@/core/enums';
import { alreadyTold } from '@/core/errors';
import type { Theme } from '@/core/theme';
import { trackEvent } from '@/core/tracking';
import { delay, removeDupes } from '@/core/utils';
import { NO_ITEMS } from '@/domain/list_selector';
import { createProject, startProject } from '@/domain/projects/actions';
import { getSubteamName, makeGetSortedActiveSubteams } from '@/domain/subteams/selectors';
import { useCurrentTeam } from '@/domain/teams/hooks';
import {
  makeGetSortedResolvedAndActiveGuestTeamUsers,
  makeGetSortedResolvedAndActiveNonGuestTeamUsersWithoutMe,
} from '@/domain/users/selectors';
import { inviteUsers, type ScreenProps } from '@/navigation/layouts';
import { changeProject, dismissModal, navigateToProject, pop, push } from '@/navigation/openers';
import type { CREATE_PROJECT } from '@/navigation/screens';
import { getCurrentProjectId } from '@/store/accessors';
import type { Id, UserRecord } from '@/store/records';
import type { RootState } from '@/store/root_reducer';
import { BusyButton } from '@/ui/busy_button';
import { RightIcon } from '@/ui/icon';
import { LongForm } from '@/ui/long_form';
import { GenericModalScreen } from '@/ui/screen';
import { Select } from '@/ui/select';
import { TemplateSelector } from '@/shared/template_selector';
import { TextField } from '@/ui/text_field';
import { useStyled } from '@/ui/use_styled';
import { useIsThere } from '@/ui/use_is_there';
import { useSubmit } from '@/ui/use_submit';

const getSubteams = makeGetSortedActiveSubteams();
const getMembers = makeGetSortedResolvedAndActiveNonGuestTeamUsersWithoutMe();
const getGuests = makeGetSortedResolvedAndActiveGuestTeamUsers();

/** Whom the user has chosen: people of the team, and typed addresses. */
interface Group {
  users: readonly UserRecord[];
  emails: readonly string[];
}
const NOBODY: Group = { users: NO_ITEMS, emails: NO_ITEMS };

const getInvitees = (members: Group, guests: Group) =>
  removeDupes(
    [
      ...members.users,
      ...guests.users,
      ...members.emails.map((email) => ({ email, role: 'regular' })),
      ...guests.emails.map((email) => ({ email, role: 'client' })),
    ],
    ({ email }) => email?.toLowerCase(),
  );

const TASKS = { module: ProjectModuleName.task };

/** Makes a project, invites people into it, and opens it. */
export function CreateProjectScreen({ subteamId: given, componentId }: ScreenProps<typeof CREATE_PROJECT>) {
  const styles = useStyled(makeStyles);
  const team = useCurrentTeam();
  const subteams = useSelector((state: RootState) => getSubteams(state.subteams.items));
  const members = useSelector(({ users }: RootState) => getMembers(team, users.items, users.currentUserId));
  const guests = useSelector(({ users }: RootState) => getGuests(team, users.items));

  const [templateId, setTemplateId] = useState<Id | null>(null);
  const [name, setName] = useState('');
  const [subteamId, setSubteamId] = useState(given ?? subteams[0]?.id);
  const [chosenMembers, setChosenMembers] = useState(NOBODY);
  const [chosenGuests, setChosenGuests] = useState(NOBODY);
  const { loading, submit } = useSubmit();
  const isThere = useIsThere();

  const create = () =>
    submit(async () => {
      const projectId = await createProject({
        name,
        template_id: templateId ?? undefined,
        subteam: subteamId,
        invitees: getInvitees(chosenMembers, chosenGuests),
      });
      void trackEvent('PROJECT.CREATE');
      // The team's first one ends its introduction.
      if (projectId && !team?.start_passed) startProject(projectId).catch(alreadyTold);
      // Whoever has closed the form is busy with something else by now.
      if (projectId && !isThere.current) createAlert('success', `The project “${name}” is ready.`);
      else if (projectId) await open(projectId);
      else
        createAlert(
          'success',
          "The project is being created and will be accessible from the sidebar when it's ready.",
        );
      void dismissModal(componentId);
    });

  return (
    <GenericModalScreen componentId={componentId}>
      <LongForm
        style={styles.form}
        button={
          <BusyButton loading={loading} disabled={!name} onPress={() => void create()}>
            Create Project
          </BusyButton>
        }
      >
        <TemplateSelector type={TemplateType.PROJECT} placeholder="Blank project" onChange={setTemplateId} />
        <TextField
          label="Give it a name"
          autoFocus
          value={name}
          onChangeText={setName}
          placeholder="Add a project name..."
        />
        {subteams.length > 0 && (
          <>
            <View style={styles.divider} />
            <View>
              <Text style={styles.label}>Select Portfolio</Text>
              <Select
                label="Select Portfolio"
                options={subteams.map((subteam) => ({ id: subteam.id, text: getSubteamName(subteam) }))}
                selected={subteamId}
                onSelect={({ id }) => setSubteamId(id)}
              />
            </View>
          </>
        )}
        <InviteGroup
          title="Invite Team Members"
          help="Team members can invite fellow team members to projects and create new milestones, tasks, and docs."
          isDimmed={!name}
          candidates={members}
          group={chosenMembers}
          componentId={componentId}
          onChange={setChosenMembers}
        />
        <InviteGroup
          title="Invite Guests"
          help="Guests, such as contractors, vendors, or clients are not part of your team and invited directly into projects."
          isDimmed={!name}
          candidates={guests}
          group={chosenGuests}
          componentId={componentId}
          onChange={setChosenGuests}
        />
      </LongForm>
    </GenericModalScreen>
  );
}

const PAUSE_MS = 10;

/** Shows the new project beneath the form. */
async function open(projectId: Id) {
  if (getCurrentProjectId()) changeProject(projectId, TASKS);
  else void navigateToProject(projectId, TASKS);
  await delay(PAUSE_MS);
}

interface InviteGroupProps {
  title: string;
  help: string;
  isDimmed: boolean;
  candidates: readonly UserRecord[];
  group: Group;
  componentId: string;
  onChange: (group: Group) => void;
}

/** Says who of a group is invited; a press leads to the choice. */
function InviteGroup({ title, help, isDimmed, candidates, group, componentId, onChange }: InviteGroupProps) {
  const styles = useStyled(makeStyles);
  const chosen = [...group.emails, ...group.users.map(({ name, email }) => name || email)].join(', ');
  const choose = () => {
    const onUserSelect = (users: UserRecord[], emails: string[], chooserId: string) => {
      onChange({ users, emails });
      void pop(chooserId);
    };
    const { emails, users: selectedUsers } = group;
    push(componentId, inviteUsers({ users: candidates, emails, selectedUsers, onUserSelect })).catch(
      () => undefined, // the form has closed
    );
  };
  return (
    <>
      <View style={styles.divider} />
      <Pressable
        role="button"
        onPress={choose}
        style={({ pressed }) => [styles.group, pressed && styles.pressed]}
      >
        <View style={styles.main}>
          <Text style={styles.title}>{title}</Text>
          <Text style={[styles.text, !chosen && isDimmed && styles.dimmed]}>{chosen || help}</Text>
        </View>
        <RightIcon size={18} />
      </Pressable>
    </>
  );
}

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    form: { gap: 16 },
    divider: { height: StyleSheet.hairlineWidth, backgroundColor: theme['border-basic-color-5'] },
    label: { marginBottom: 4, fontSize: 13, fontWeight: '500', color: theme['text-hint-color'] },
    group: { minHeight: 44, flexDirection: 'row', alignItems: 'center', gap: 12 },
    pressed: { opacity: 0.6 },
    main: { flex: 1, gap: 4 },
    title: { fontSize: 16, fontWeight: '500', color: theme['text-basic-color'] },
    text: { fontSize: 14, lineHeight: 19, color: theme['text-basic-color'] },
    dimmed: { color: theme['text-hint-color'] },
  });
