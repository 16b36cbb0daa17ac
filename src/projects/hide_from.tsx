import { useContext, useState } from 'react';
import { ScrollView, StyleSheet } from 'react-native';
import type { ScreenProps } from '@/navigation/layouts';
import { dismissModal } from '@/navigation/openers';
import type { HIDE_FROM } from '@/navigation/screens';
import { RolesAndPermissionsContext } from '@/domain/permissions/provider';
import type { Role } from '@/domain/permissions/service';
import { useCurrentUserRole } from '@/domain/users/hooks';
import type { Id } from '@/store/records';
import { BusyButton } from '@/ui/busy_button';
import { ListItem } from '@/ui/list';
import { GenericModalScreen } from '@/ui/screen';

type Props = ScreenProps<typeof HIDE_FROM>;

const LOWEST_LEVEL = 4;
const ADMIN_LEVEL = 2;

/** The built-in roles with less to say than the given one, the strongest first. Custom roles have no level. */
export function getRolesBelow(roles: readonly Role[], ownRole: Id | undefined): Role[] {
  const ownLevel = roles.find(({ id }) => id === ownRole)?.accessLevel ?? LOWEST_LEVEL;
  return roles
    .filter(({ accessLevel = 0 }) => accessLevel >= ADMIN_LEVEL && accessLevel > ownLevel)
    .sort((a, b) => a.accessLevel! - b.accessLevel!);
}

const NO_ROLES: readonly never[] = [];

export function HideFrom({ hidden: hiddenNow, onSubmit }: Omit<Props, 'componentId'>) {
  const service = useContext(RolesAndPermissionsContext);
  const roles = getRolesBelow(service?.getRoles() ?? NO_ROLES, useCurrentUserRole());
  const [hidden, setHidden] = useState<readonly Id[]>(hiddenNow ?? NO_ROLES);
  const isHidden = ({ id }: { id: Id }) => hidden.includes(id);
  const hiddenFromAll = roles.every(isHidden);

  const hide = (ids: Id[]) => setHidden([...hidden, ...ids]);
  const reveal = (ids: Id[]) => setHidden(hidden.filter((id) => !ids.includes(id)));
  const toggleAll = () => (hiddenFromAll ? reveal : hide)(roles.map(({ id }) => id));
  const toggle = (id: Id) => (isHidden({ id }) ? reveal : hide)([id]);

  return (
    <>
      <ScrollView>
        <ListItem id="all" text={hiddenFromAll ? 'Show for all' : 'Hide from all'} onRowPress={toggleAll} />
        {roles.map((role) => (
          <ListItem
            key={role.id}
            id={role.id}
            text={`${role.name}s`}
            footerText={isHidden(role) ? 'Show' : 'Hide'}
            onRowPress={toggle}
          />
        ))}
      </ScrollView>
      <BusyButton onPress={() => onSubmit({ hidden: [...hidden] })} style={styles.done}>
        Done
      </BusyButton>
    </>
  );
}

/** Lets the user choose the roles that don't see an item; the opener gets the choice and sends it. */
export function HideFromScreen({ componentId, hidden, onSubmit }: Props) {
  return (
    <GenericModalScreen componentId={componentId}>
      <HideFrom
        hidden={hidden}
        onSubmit={(choice) => {
          onSubmit(choice);
          dismissModal(componentId);
        }}
      />
    </GenericModalScreen>
  );
}

const styles = StyleSheet.create({ done: { margin: 16 } });
