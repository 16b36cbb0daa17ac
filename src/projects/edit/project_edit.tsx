import { useState, type ComponentProps } from 'react';
import { useSelector } from 'react-redux';
import { alreadyTold } from '@/core/errors';
import { inviteToProject, updateProject } from '@/domain/projects/actions';
import { makeGetProject } from '@/domain/projects/selectors';
import { useCurrentTeam } from '@/domain/teams/hooks';
import { removeUser } from '@/domain/users/actions';
import {
  makeGetProjectUsers,
  makeGetResolvedGuestProjectUsers,
  makeGetResolvedGuestTeamUsers,
  makeGetResolvedNonGuestProjectUsers,
  makeGetResolvedNonGuestTeamUsers,
  makeGetResolvedTeamUsers,
} from '@/domain/users/selectors';
import { toInvitee, type EmailInvitee } from '@/domain/users/typed_emails';
import type { ScreenProps } from '@/navigation/layouts';
import { dismissModal } from '@/navigation/openers';
import type { PROJECT_EDIT } from '@/navigation/screens';
import { store } from '@/store';
import type { Id } from '@/store/records';
import type { RootState } from '@/store/root_reducer';
import { PeopleForm } from '@/shared/people/people_form';
import { Tabs } from '@/ui/tabs';
import { PeopleList } from '../people/people_list';
import { WithPeople } from '../people/people_progress';
import { usePeopleChoice, type PeopleChoice } from '../people/use_people_choice';
import { getNewName } from './new_name';
import { withTypedPerson } from './typed_person';

const getProject = makeGetProject();
const getProjectIds = makeGetProjectUsers();
const getProjectMembers = makeGetResolvedNonGuestProjectUsers();
const getProjectGuests = makeGetResolvedGuestProjectUsers();
const getTeam = makeGetResolvedTeamUsers();
const getTeamMembers = makeGetResolvedNonGuestTeamUsers();
const getTeamGuests = makeGetResolvedGuestTeamUsers();

const toIds = (records: readonly { id: Id }[]) => records.map(({ id }) => id);

type Props = ScreenProps<typeof PROJECT_EDIT>;

/** Renames a project and changes who is in it. */
export const ProjectEditScreen = (props: Props) => (
  <WithPeople componentId={props.componentId}>
    <ProjectForm {...props} />
  </WithPeople>
);

function ProjectForm({ projectId = '', componentId }: Props) {
  const project = useSelector(({ projects }: RootState) => getProject(projects.items, projectId));
  const everybody = useSelector(({ users }: RootState) => users.items);
  const team = useCurrentTeam();
  const projectMembers = getProjectMembers(project, everybody);
  const projectGuests = getProjectGuests(project, everybody);

  // A colleague may change the project while the form is open: what counts is what the user has changed.
  const [atFirst] = useState(() => [...projectMembers, ...projectGuests]);
  const [firstName] = useState(project?.name ?? '');
  const [name, setName] = useState(firstName);
  const [searchValue, setSearchValue] = useState('');
  const choice = usePeopleChoice(atFirst);
  const [role, setRole] = useState<EmailInvitee['role']>('regular');

  const submit = () => {
    void dismissModal(componentId);
    const chosen = withTypedPerson(choice, searchValue, role, getTeam(team, everybody));
    update(projectId, getNewName(name, firstName), toIds(atFirst), chosen).catch(alreadyTold);
  };
  const list: Pick<ComponentProps<typeof PeopleList>, 'team' | 'choice' | 'searchValue' | 'onSearchEnd'> = {
    team: getTeam(team, everybody),
    choice,
    searchValue,
    onSearchEnd: () => setSearchValue(''),
  };
  return (
    <PeopleForm
      componentId={componentId}
      name={{ value: name, placeholder: 'Add a project name...', onChange: setName }}
      searchValue={searchValue}
      onSearchChange={setSearchValue}
      submitText="Update Project"
      onSubmit={submit}
    >
      <Tabs onChange={(index) => setRole(index ? 'client' : 'regular')}>
        <Tab key="members" title="Members">
          <PeopleList
            {...list}
            role="regular"
            users={getTeamMembers(team, everybody)}
            topUsers={toIds(projectMembers)}
          />
        </Tab>
        <Tab key="guests" title="Guests">
          <PeopleList
            {...list}
            role="client"
            users={getTeamGuests(team, everybody)}
            topUsers={toIds(projectGuests)}
          />
        </Tab>
      </Tabs>
    </PeopleForm>
  );
}

const Tab = ({ children }: { title: string; children: React.ReactNode }) => children;

async function update(
  projectId: Id,
  newName: string | undefined,
  before: readonly Id[],
  { ids, users, emails }: PeopleChoice,
) {
  const getCurrent = () => getProject(store.getState().projects.items, projectId);
  if (!getCurrent()) return;
  if (newName !== undefined) await updateProject(projectId, { name: newName });

  const now = getProjectIds(getCurrent());
  const added = users.filter(({ id }) => !before.includes(id) && !now.includes(id));
  const removed = before.filter((id) => !ids.includes(id) && now.includes(id));
  const invitees = [...added, ...emails.map(toInvitee)];
  await Promise.all([
    invitees.length && inviteToProject(projectId, invitees),
    ...removed.map((id) => removeUser(id, projectId)),
  ]);
}
