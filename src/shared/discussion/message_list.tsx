import { useCallback, useEffect, useEffectEvent, useRef, useState, type Ref } from 'react';
import {
  FlatList,
  StyleSheet,
  View,
  type ListRenderItem,
  type NativeScrollEvent,
  type NativeSyntheticEvent,
} from 'react-native';
import { useSharedValue } from 'react-native-reanimated';
import type { Theme } from '@/core/theme';
import type { StoredMessage } from '@/store/slices/messages';
import { FailedNotice } from '@/ui/failed_notice';
import { DownIcon } from '@/ui/icon';
import { IconButton } from '@/ui/icon_button';
import { usePull } from '@/ui/list/pull';
import { RefreshIndicator } from '@/ui/refresh_indicator';
import { useStyled } from '@/ui/use_styled';

/** How near the oldest message the next page is asked for. */
const NEAR_END = 80;
/** So far from the newest message a button leads back to it. */
const FAR_FROM_NEWEST = 400;

/** The row keeps its place when the service gives the message its id. */
const getRowKey = ({ id, sentAs }: StoredMessage) => sentAs ?? id;

interface MessageListProps {
  ref?: Ref<FlatList<StoredMessage>>;
  /** newest first */
  messages: readonly StoredMessage[];
  renderItem: ListRenderItem<StoredMessage>;
  inverted: boolean;
  isLoading: boolean;
  failed?: 'newest' | 'older';
  refreshBottomOffset: number;
  onRefresh: () => Promise<unknown>;
  onOlder: () => Promise<unknown>;
  /** while the messages don't fill the list */
  onShort: () => void;
  onTryAgain: () => void;
}

export function MessageList({
  ref,
  messages,
  renderItem,
  inverted,
  isLoading,
  failed,
  refreshBottomOffset,
  onRefresh,
  onOlder,
  onShort,
  onTryAgain,
}: MessageListProps) {
  const styles = useStyled(makeStyles);
  const list = useRef<FlatList<StoredMessage>>(null);
  const scrollY = useSharedValue(0);
  const { touches, refreshControl } = usePull(scrollY, inverted);
  const [isRefreshing, setRefreshing] = useState(false);
  const [isFar, setFar] = useState(false);

  // Not in the state: each further row that is drawn changes them.
  const heights = useRef({ list: 0, content: 0 });
  const fillIfShort = () => {
    const { list: room, content } = heights.current;
    if (room && content && content <= room && !isLoading) onShort();
  };
  const fill = useEffectEvent(fillIfShort);
  useEffect(() => fill(), [isLoading, messages]);

  const scroll = ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) => {
    const { contentOffset, contentSize, layoutMeasurement } = nativeEvent;
    if (scrollY.get() >= 0 || contentOffset.y < 0) scrollY.set(contentOffset.y);
    setFar(contentOffset.y > FAR_FROM_NEWEST);
    if (contentSize.height - layoutMeasurement.height - NEAR_END <= contentOffset.y) void onOlder();
  };
  const refresh = async () => {
    setRefreshing(true);
    try {
      await onRefresh();
    } finally {
      setRefreshing(false);
    }
  };
  const setRefs = useCallback(
    (instance: FlatList<StoredMessage> | null) => {
      list.current = instance;
      if (typeof ref === 'function') ref(instance);
      else if (ref) ref.current = instance;
    },
    [ref],
  );
  return (
    <View {...touches} style={styles.area}>
      <RefreshIndicator
        reversed={inverted}
        bottomOffset={refreshBottomOffset}
        scrollY={scrollY}
        canUpdate={!isRefreshing && !isLoading}
        onUpdate={refresh}
      />
      <FlatList
        ref={setRefs}
        role="log"
        aria-label={inverted ? 'Messages, newest first' : 'Messages'}
        data={messages}
        keyExtractor={getRowKey}
        renderItem={renderItem}
        inverted={inverted}
        onScroll={scroll}
        scrollEventThrottle={16}
        refreshControl={refreshControl}
        initialNumToRender={10}
        maxToRenderPerBatch={4}
        updateCellsBatchingPeriod={20}
        windowSize={7}
        maintainVisibleContentPosition={FOLLOW_NEWEST}
        keyboardShouldPersistTaps="handled"
        keyboardDismissMode="interactive"
        onLayout={({ nativeEvent }) => {
          heights.current.list = nativeEvent.layout.height;
          fillIfShort();
        }}
        onContentSizeChange={(_width, height) => {
          heights.current.content = height;
          fillIfShort();
        }}
        contentContainerStyle={styles.content}
        ListFooterComponent={
          failed === 'older' ? (
            <FailedNotice text="Older messages could not be loaded." tryAgain={onTryAgain} />
          ) : null
        }
      />
      {failed === 'newest' && (
        <FailedNotice text="The latest messages could not be loaded." tryAgain={onTryAgain} />
      )}
      {isFar && (
        <IconButton
          label="Jump to the newest message"
          onPress={() => list.current?.scrollToOffset({ offset: 0 })}
          style={styles.jump}
        >
          <DownIcon size={20} />
        </IconButton>
      )}
    </View>
  );
}

const FOLLOW_NEWEST = { minIndexForVisible: 0, autoscrollToTopThreshold: 50 };

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    area: { flex: 1 },
    content: { paddingVertical: 8 },
    jump: {
      position: 'absolute',
      right: 16,
      bottom: 16,
      width: 40,
      height: 40,
      borderWidth: StyleSheet.hairlineWidth,
      borderRadius: 20,
      borderColor: theme['border-basic-color-5'],
      backgroundColor: theme['background-basic-color-1'],
    },
  });
