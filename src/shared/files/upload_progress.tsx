import { useEffect, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { reloadUploading } from '@/domain/files/actions';
import { makeGetProcessingFiles, makeGetUploadingFiles } from '@/domain/files/selectors';
import type { RootState } from '@/store/root_reducer';
import type { UploadRow } from '@/store/slices/files';
import { ProgressBar } from './progress_bar';

const getUploading = makeGetUploadingFiles();
const getProcessing = makeGetProcessingFiles();

const RELOAD_MS = 1000;
const LONGEST_NAME = 15;

type Rows = readonly UploadRow[];

/** 0 to 1, of all uploads together. */
export const getUploadsProgress = (uploading: Rows): number =>
  uploading.length && uploading.reduce((sum, { progress = 0 }) => sum + progress, 0) / uploading.length;

export function getUploadsTitle(processing: Rows, uploading: Rows): string {
  const rows = [...processing, ...uploading];
  if (!rows.length) return '';
  const progress = getUploadsProgress(uploading);
  const isUploading = progress > 0 && progress < 1;
  const what = rows.length > 1 ? `${rows.length} files` : (rows[0]?.name ?? '').slice(0, LONGEST_NAME);
  return `${isUploading ? 'Uploading' : 'Processing'} ${what}... ${
    isUploading ? `${Math.round(progress * 100)}%` : ''
  }`;
}

/** Says how far all uploads are, over the top edge of its screen. */
export function FileUploadProgress() {
  const uploading = useSelector((state: RootState) => getUploading(state.files.uploading));
  const processing = useSelector((state: RootState) => getProcessing(state.files.processing));

  // A finished upload stays for a short while, and only a fresh list lets it go.
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => {
    if (!uploading.length || timer.current) return;
    timer.current = setTimeout(() => {
      timer.current = undefined;
      void reloadUploading();
    }, RELOAD_MS);
  });

  if (!uploading.length && !processing.length) return null;
  return (
    <View style={styles.banner}>
      <ProgressBar
        title={getUploadsTitle(processing, uploading)}
        progress={getUploadsProgress(uploading)}
        // All of it is on its way long before the service has taken it, which it may refuse.
        unfinished={processing.length > 0 || uploading.some(({ uploaded }) => !uploaded)}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  // A long upload must not keep the user from the buttons beneath.
  banner: { position: 'absolute', zIndex: 20, top: 0, left: 0, right: 0, pointerEvents: 'none' },
});
