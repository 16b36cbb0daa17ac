import { useState } from 'react';
import { useSelector } from 'react-redux';
import { alreadyTold } from '@/core/errors';
import { NO_ITEMS } from '@/domain/list_selector';
import {
  addSubteamMembers,
  createSubteam,
  removeSubteamMembers,
  updateSubteam,
} from '@/domain/subteams/actions';
import { inviteToTeam } from '@/domain/teams/actions';
import { useCurrentTeam } from '@/domain/teams/hooks';
import {
  makeGetResolvedNonGuestTeamUsers,
  makeGetResolvedTeamUsers,
  makeGetResolvedUsers,
} from '@/domain/users/selectors';
import { toInvitee, type EmailInvitee } from '@/domain/users/typed_emails';
import type { ScreenProps } from '@/navigation/layouts';
import { dismissModal } from '@/navigation/openers';
import type { SUBTEAM_EDIT } from '@/navigation/screens';
import type { Id } from '@/store/records';
import type { RootState } from '@/store/root_reducer';
import { PeopleForm } from '@/shared/people/people_form';
import { PeopleList } from '../people/people_list';
import { WithPeople } from '../people/people_progress';
import { usePeopleChoice } from '../people/use_people_choice';
import { getNewName } from './new_name';
import { withTypedPerson } from './typed_person';

const getUsers = makeGetResolvedUsers();
const getTeam = makeGetResolvedTeamUsers();
const getTeamMembers = makeGetResolvedNonGuestTeamUsers();

type Props = ScreenProps<typeof SUBTEAM_EDIT>;

/** Makes a portfolio, or changes its name and who belongs to it. */
export const SubteamEditScreen = (props: Props) => (
  <WithPeople componentId={props.componentId}>
    <SubteamForm {...props} />
  </WithPeople>
);

function SubteamForm({ subteamId, name: firstName = '', selectedUsers = NO_ITEMS, componentId }: Props) {
  const everybody = useSelector(({ users }: RootState) => users.items);
  const team = useCurrentTeam();
  const [atFirst] = useState(() => getUsers(selectedUsers, everybody));
  const [name, setName] = useState(firstName);
  const [searchValue, setSearchValue] = useState('');
  const choice = usePeopleChoice(atFirst);

  const submit = () => {
    void dismissModal(componentId);
    const before = atFirst.map(({ id }) => id);
    const save = async () => {
      const { users, emails } = withTypedPerson(choice, searchValue, 'regular', getTeam(team, everybody));
      const invited = await invite(emails);
      const members = [...users.map(({ id }) => id), ...invited];
      if (!subteamId) await createSubteam({ name, members });
      else await update(subteamId, getNewName(name, firstName), before, members);
    };
    save().catch(alreadyTold);
  };
  return (
    <PeopleForm
      componentId={componentId}
      name={{ value: name, placeholder: 'Name your portfolio...', onChange: setName }}
      searchValue={searchValue}
      onSearchChange={setSearchValue}
      submitText={`${subteamId ? 'Update' : 'Create'} Portfolio`}
      onSubmit={submit}
    >
      <PeopleList
        users={getTeamMembers(team, everybody)}
        team={getTeam(team, everybody)}
        choice={choice}
        searchValue={searchValue}
        onSearchEnd={() => setSearchValue('')}
        role="regular"
      />
    </PeopleForm>
  );
}

/** Only who is in the team can join a portfolio. When they can't be invited, the others still join. */
async function invite(emails: readonly EmailInvitee[]): Promise<readonly Id[]> {
  if (!emails.length) return NO_ITEMS;
  const answer = await inviteToTeam(emails.map(toInvitee)).catch(alreadyTold);
  return answer?.invited ?? NO_ITEMS;
}

async function update(
  subteamId: Id,
  newName: string | undefined,
  before: readonly Id[],
  members: readonly Id[],
): Promise<void> {
  if (newName !== undefined) await updateSubteam(subteamId, { name: newName });
  const added = members.filter((id) => !before.includes(id));
  const removed = before.filter((id) => !members.includes(id));
  await Promise.all([
    added.length && addSubteamMembers(subteamId, added),
    removed.length && removeSubteamMembers(subteamId, removed),
  ]);
}
