import { useRef } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { alreadyTold } from '@/core/errors';
import type { Theme } from '@/core/theme';
import { validateUrl } from '@/core/utils/validators';
import { useCanUser } from '@/domain/permissions/can_user';
import { updateTask } from '@/domain/tasks/actions';
import { useTask } from '@/domain/tasks/hooks';
import { embedEdit } from '@/navigation/layouts';
import { showOverlay } from '@/navigation/openers';
import type { Id } from '@/store/records';
import { MoreIcon } from '@/ui/icon';
import { IconButton } from '@/ui/icon_button';
import { Menu, type MenuController } from '@/ui/menu';
import { useStyled } from '@/ui/use_styled';
import { WebPage } from '@/ui/web_page';

/** The outside page that the task shows. */
export function TaskEmbed({ id }: { id: Id }) {
  const task = useTask(id, true);
  const canEdit = useCanUser('editTask', task?.created_by);
  const embedUrl = task?.embed_url;
  if (!embedUrl) return null;
  return (
    <EmbedPane
      url={embedUrl}
      onEdit={canEdit ? () => void showOverlay(embedEdit({ taskId: id, embedUrl })) : undefined}
      onRemove={canEdit ? () => void updateTask(id, { embed_url: null }).catch(alreadyTold) : undefined}
    />
  );
}

/** Stands in addresses for the host of the page around the embedded one, which a phone doesn't have. */
const HOST_PLACEHOLDER = '$HOSTNAME$';

interface EmbedPaneProps {
  url: string;
  onEdit?: () => void;
  onRemove?: () => void;
}

function EmbedPane({ url, onEdit, onRemove }: EmbedPaneProps) {
  const styles = useStyled(makeStyles);
  const menu = useRef<MenuController>(null);
  return (
    <View style={styles.pane}>
      {(onEdit || onRemove) && (
        <>
          <IconButton label="Web page menu" onPress={() => menu.current?.show()} style={styles.more}>
            <MoreIcon size={20} />
          </IconButton>
          <Menu
            title="Web page"
            provideController={menu}
            entries={[
              !!onEdit && { id: 'edit', text: 'Edit', onPress: onEdit },
              !!onRemove && { id: 'remove', text: 'Remove', destructive: true, onPress: onRemove },
            ]}
          />
        </>
      )}
      {validateUrl(url) ? (
        <View style={styles.page}>
          <WebPage url={url.replace(HOST_PLACEHOLDER, '')} />
        </View>
      ) : (
        <Text style={styles.text}>Enter valid embed URL</Text>
      )}
    </View>
  );
}

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    pane: { marginVertical: 10, marginHorizontal: 16 },
    page: {
      height: 344,
      borderWidth: StyleSheet.hairlineWidth,
      borderRadius: 8,
      borderColor: theme['border-basic-color-5'],
      overflow: 'hidden',
    },
    more: { alignSelf: 'flex-end' },
    text: { fontSize: 15, color: theme['text-hint-color'] },
  });
