import { useSelector } from 'react-redux';
import { makeGetUploadingFiles } from '@/domain/files/selectors';
import type { RootState } from '@/store/root_reducer';
import { ProgressBar } from './progress_bar';

const getUploading = makeGetUploadingFiles();

/** TODO: files that are being prepared. Says how far all uploads are, over the top edge of its screen. */
export function FileUploadProgress() {
  const uploading = useSelector((state: RootState) => getUploading(state.files.uploading));
  if (!uploading.length) return null;
  const done = uploading.reduce((sum, { progress = 0 }) => sum + progress, 0);
  return <ProgressBar title="Uploading..." progress={done / uploading.length} />;
}
