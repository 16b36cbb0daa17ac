import { useEffect, useRef, useState } from 'react';
import { StyleSheet } from 'react-native';
import { selectUsers } from '@/navigation/layouts';
import { showModal } from '@/navigation/openers';
import { getTextColorOn } from '@/core/theme';
import { NO_ITEMS } from '@/domain/list_selector';
import { useFindablePeople } from '@/domain/projects/hooks';
import type { Id, UserRecord } from '@/store/records';
import { RowText } from '@/ui/action_item';
import { UserAvatar, UserFaces } from '../people/avatars';
import { BusyButton } from '@/ui/busy_button';
import { Checkbox } from '@/ui/checkbox';
import { DateTimePicker } from '@/ui/date_time_picker';
import { DateTimeText } from '@/ui/date_time_text';
import { DownIcon } from '@/ui/icon';
import { ChoiceMenu } from '@/ui/menu';
import { OptionList } from '@/ui/option_list';

import type { SheetHandle } from '@/ui/sheet';
import { SheetOverlay } from '@/ui/sheet_overlay';
import { useLateMenu } from '@/ui/use_late_menu';
import { FieldFrame, type FieldRowProps } from './field_row';
import { toText } from '@/ui/use_typed_value';

export function DropdownRow({ field, value, onChange }: FieldRowProps) {
  const menu = useLateMenu();
  const { name, options = [] } = field;
  const text = toText(value);
  const color = options.find((option) => option.value === text)?.color;
  return (
    <>
      <FieldFrame field={field} copiedValue={text} onPress={onChange && menu.show}>
        {text ? (
          <RowText
            style={
              color ? [styles.option, { backgroundColor: color, color: getTextColorOn(color) }] : undefined
            }
          >
            {text}
          </RowText>
        ) : (
          onChange && <RowText prompt>Select...</RowText>
        )}
        {onChange && <DownIcon size={14} style={styles.arrow} />}
      </FieldFrame>
      {onChange && menu.isThere && (
        <ChoiceMenu
          title={name ?? ''}
          options={options.map((option) => ({ id: option.id, text: option.value }))}
          selected={options.find((option) => option.value === text)?.id ?? ''}
          provideController={menu.provideController}
          onSelect={(option) => onChange(option.text)}
        />
      )}
    </>
  );
}

export function CheckboxRow({ field, value, onChange }: FieldRowProps) {
  return (
    <FieldFrame field={field}>
      <Checkbox label={field.name} checked={!!value} disabled={!onChange} onChange={onChange} />
    </FieldFrame>
  );
}

export function DateRow({ field, value, onChange }: FieldRowProps) {
  const [isPicking, setPicking] = useState(false);
  const date = value ? new Date(value as string) : null;
  return (
    <>
      <FieldFrame field={field} copiedValue={toText(value)} onPress={onChange && (() => setPicking(true))}>
        {date ? (
          <RowText>
            <DateTimeText format="dateTime">{date}</DateTimeText>
          </RowText>
        ) : (
          onChange && <RowText prompt>Select date...</RowText>
        )}
      </FieldFrame>
      <DateTimePicker
        visible={isPicking}
        title={field.name}
        value={date}
        onCancel={() => setPicking(false)}
        onConfirm={(chosen) => {
          setPicking(false);
          // As the service writes it, or the new date can't be compared with others.
          onChange?.(chosen.toISOString());
        }}
      />
    </>
  );
}

type UserChoice = { selected: readonly Id[]; deselected: readonly Id[] };

const toIds = (value: unknown): readonly Id[] => (Array.isArray(value) ? value : NO_ITEMS);

export function UsersRow({ field, value, onChange, association, projectUsers }: FieldRowProps) {
  const users = toIds(value);
  const findable = useFindablePeople(projectUsers);
  const people = projectUsers.filter((user) => findable.includes(user) || users.includes(user.id));
  const [isChoosing, setChoosing] = useState(false);
  // Somebody else may change the list while the picker is open.
  const latest = useRef(users);
  useEffect(() => {
    latest.current = users;
  });
  const change = ({ selected, deselected }: UserChoice) => {
    if (!selected.length && !deselected.length) return;
    const added = selected.filter((id) => !latest.current.includes(id));
    onChange?.([...latest.current, ...added].filter((id) => !deselected.includes(id)));
  };
  const choose = () => {
    // A project's page lies above every modal.
    if (association === 'project') setChoosing(true);
    else
      showModal(
        selectUsers({ title: 'Manage field users', users: people, selected: users, onSubmit: change }),
      );
  };
  return (
    <>
      <FieldFrame field={field} onPress={onChange && choose}>
        {users.length ? (
          <UserFaces users={users} maxUsersCount={8} size={24} />
        ) : (
          onChange && <RowText prompt>Add assignees</RowText>
        )}
      </FieldFrame>
      {isChoosing && (
        <UsersSheet people={people} selected={users} onSubmit={change} onClosed={() => setChoosing(false)} />
      )}
    </>
  );
}

interface UsersSheetProps {
  people: readonly UserRecord[];
  selected: readonly Id[];
  onSubmit: (choice: UserChoice) => void;
  onClosed: () => void;
}

function UsersSheet({ people, selected, onSubmit, onClosed }: UsersSheetProps) {
  const sheet = useRef<SheetHandle>(null);
  const [before] = useState(selected);
  const [chosen, setChosen] = useState(selected);
  const toggle = ({ id }: { id: Id }) =>
    setChosen(chosen.includes(id) ? chosen.filter((other) => other !== id) : [...chosen, id]);
  const submit = () => {
    onSubmit({
      selected: chosen.filter((id) => !before.includes(id)),
      deselected: before.filter((id) => !chosen.includes(id)),
    });
    sheet.current?.close();
  };
  return (
    <SheetOverlay
      ref={sheet}
      title="Manage field users"
      footer={
        <BusyButton onPress={submit} style={styles.done}>
          Done
        </BusyButton>
      }
      onClosed={onClosed}
    >
      <OptionList
        options={people.map(({ id, name, email }) => ({
          id,
          text: name || email || '',
          icon: <UserAvatar id={id} size={24} />,
        }))}
        isSelected={({ id }) => chosen.includes(id)}
        onPress={toggle}
      />
    </SheetOverlay>
  );
}

const styles = StyleSheet.create({
  option: { paddingHorizontal: 8, paddingVertical: 2, borderRadius: 4, overflow: 'hidden' },
  arrow: { marginLeft: 8 },
  done: { margin: 16, marginTop: 8 },
});
