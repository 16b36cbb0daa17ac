import { useRef, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import type { Theme } from '@/core/theme';
import { trackEvent } from '@/core/tracking';
import { DocContainer } from '@/domain/containers';
import { getFileExtension } from '@/domain/files/types';
import { NO_ITEMS } from '@/domain/list_selector';
import { useCanUser } from '@/domain/permissions/can_user';
import { useTask } from '@/domain/tasks/hooks';
import type { FileRecord, Id } from '@/store/records';
import { DocCard } from '@/shared/docs/doc_card';
import { FileActions } from '@/shared/files/file_actions';
import { FileUpload } from '@/shared/files/file_upload';
import { FileIcon, PlusIcon } from '@/ui/icon';
import type { MenuController } from '@/ui/menu';
import { TouchMargin } from '@/ui/touch_margin';
import { useStyled } from '@/ui/use_styled';
import { AttachedFile } from './attached_file';
import { TaskEmbed } from './embed_pane';
import { PaneHead } from './pane_head';

interface TaskAttachedFilesProps {
  taskId: Id;
  openFilePreview: (fileId: Id) => void;
}

const noteUploads = (files: readonly FileRecord[] = NO_ITEMS) => {
  for (const { id, name = '', size } of files)
    void trackEvent('FILE.UPLOAD', { via: 'Task', id, fileType: getFileExtension(name), fileSize: size });
};

/** The task's files, docs and web page. A new file shows when the service tells of it. */
export function TaskAttachedFiles({ taskId, openFilePreview }: TaskAttachedFilesProps) {
  const styles = useStyled(makeStyles);
  const task = useTask(taskId, true);
  const files = task?.attachments ?? NO_ITEMS;
  const docIds = task?.documents ?? NO_ITEMS;
  const canAdd = useCanUser('addFile');
  const menu = useRef<MenuController>(null);
  const [chosenId, setChosenId] = useState<Id | null>(null);
  const showMenu = (fileId: Id) => {
    setChosenId(fileId);
    menu.current?.show();
  };
  const hasFiles = files.length > 0 || docIds.length > 0;
  if (!canAdd && !hasFiles && !task?.embed_url) return null;
  return (
    <View style={styles.pane}>
      <PaneHead icon={FileIcon} title="Attachments">
        {canAdd && (
          <FileUpload
            taskId={taskId}
            upload
            withEmbed
            label="Add an attachment"
            onUpload={noteUploads}
            style={styles.add}
          >
            <TouchMargin size={10} />
            <PlusIcon size={16} color={styles.plus.color} />
          </FileUpload>
        )}
      </PaneHead>
      {hasFiles && (
        <View style={styles.grid}>
          {files.map((file) => (
            <View key={file.id} style={file.url ? styles.cell : undefined}>
              <AttachedFile file={file} openFilePreview={openFilePreview} onLongPress={showMenu} />
            </View>
          ))}
          {docIds.map((id) => (
            <View key={id} style={styles.cell}>
              <DocContainer id={id}>
                <DocCard />
              </DocContainer>
            </View>
          ))}
        </View>
      )}
      {!hasFiles && canAdd && (
        <Text style={styles.nothing}>Attach files to this task by clicking on the plus icon.</Text>
      )}
      <FileActions id={chosenId} provideController={menu} />
      <TaskEmbed id={taskId} />
    </View>
  );
}

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    pane: {
      paddingBottom: 8,
      borderTopWidth: StyleSheet.hairlineWidth,
      borderTopColor: theme['border-basic-color-5'],
    },
    add: {
      width: 24,
      height: 24,
      alignItems: 'center',
      justifyContent: 'center',
      borderWidth: 1,
      borderRadius: 6,
      borderColor: theme['border-control-color'],
    },
    plus: { color: theme['text-primary-color'] },
    grid: { flexDirection: 'row', flexWrap: 'wrap', paddingHorizontal: 10 },
    cell: { width: '50%', padding: 6 },
    nothing: {
      alignSelf: 'center',
      width: 240,
      marginVertical: 8,
      padding: 16,
      borderWidth: 2,
      borderStyle: 'dashed',
      borderRadius: 8,
      borderColor: theme['border-basic-color-5'],
      fontSize: 14,
      lineHeight: 20,
      textAlign: 'center',
      color: theme['text-hint-color'],
    },
  });
