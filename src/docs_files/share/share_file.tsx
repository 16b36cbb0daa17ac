import { useRef, useState } from 'react';
import { View } from 'react-native';
import { startConversation } from '@/domain/discussions/actions';
import { useChatItems, useIsChatOff } from '@/domain/discussions/hooks';
import { NO_ITEMS } from '@/domain/list_selector';
import type { ScreenProps, ShareAssociation } from '@/navigation/layouts';
import { dismissModal } from '@/navigation/openers';
import type { SHARE_FILE } from '@/navigation/screens';
import type { Id } from '@/store/records';
import { ChatAvatars } from '@/shared/people/avatars';
import { KeyboardAvoidingContainer } from '@/ui/keyboard_avoiding_container';
import { narrow } from '@/ui/narrow';
import { Tabs } from '@/ui/tabs';
import { useSubmit } from '@/ui/use_submit';
import { useTopBarButton } from '@/ui/use_top_bar_button';
import { Browser, BROWSER_START } from './browser';
import { BrowserItem, BrowserList, BrowserPage, BrowserSearchField } from './browser_parts';

const MOST_FACES = 4;

interface PageProps {
  title: string;
  search: string;
  onSearch: (text: string) => void;
  onSelect: (id: Id, isUser?: boolean) => void;
}

function ChatsPage({ search, onSearch, onSelect }: PageProps) {
  const items = useChatItems(search);
  const isChatOff = useIsChatOff();
  return (
    <BrowserPage>
      <BrowserSearchField value={search} onChange={onSearch} />
      <BrowserList
        items={isChatOff ? NO_ITEMS : items}
        emptyText={isChatOff ? 'There are no chats in this workspace.' : 'Nobody is found by this name.'}
        renderItem={({ id, title, members, isUser, showStatus }) => (
          <BrowserItem
            id={id}
            name={title}
            avatar={
              // The title has their names.
              <View aria-hidden>
                <ChatAvatars users={members} showStatus={showStatus} maxUsersCount={MOST_FACES} />
              </View>
            }
            onSelect={() => onSelect(id, isUser)}
          />
        )}
      />
    </BrowserPage>
  );
}

/** Asks where in the team something is to go, and tells whoever has opened it. */
export function ShareFileScreen({ componentId, onSuccess }: ScreenProps<typeof SHARE_FILE>) {
  // The tabs forget the page that isn't shown.
  const [search, setSearch] = useState('');
  const [place, setPlace] = useState(BROWSER_START);
  const { submit } = useSubmit();
  const isClosed = useRef(false);
  const close = () => {
    isClosed.current = true;
    void dismissModal(componentId);
  };
  useTopBarButton(componentId, 'dismiss', close);

  const choose = (find: () => Promise<ShareAssociation | undefined>) =>
    void submit(async () => {
      if (isClosed.current) return;
      const association = await find();
      // The user may have closed the screen while the chat was being made.
      if (!association || isClosed.current) return;
      onSuccess?.(association);
      close();
    });
  const chooseChat = (id: Id, isUser?: boolean) =>
    choose(async () => {
      const chatId = isUser ? await startConversation(id, false) : id;
      return chatId ? { association: 'discussion', associationId: chatId } : undefined;
    });

  return (
    <KeyboardAvoidingContainer style={narrow}>
      <Tabs>
        <ChatsPage title="Direct message" search={search} onSearch={setSearch} onSelect={chooseChat} />
        <Browser
          title="Into a project"
          place={place}
          onMove={setPlace}
          onAssociationSelect={(association) => choose(async () => association)}
        />
      </Tabs>
    </KeyboardAvoidingContainer>
  );
}
