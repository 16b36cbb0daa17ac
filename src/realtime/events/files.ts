import type { Listeners } from './hub';

export const fileListeners: Listeners = {
  file_added: (file) => ({ type: 'FILE_ADD_SOCKET', payload: { fileId: file.id, file } }),
  file_processed: (file) => ({
    type: 'FILE_ADD_SOCKET',
    payload: { fileId: file.id, file, withUpload: true },
  }),
  file_upload: ({ file_id, name, loaded }) => ({
    type: 'FILE_UPLOAD_PROGRESS',
    payload: { fileId: file_id, fileName: name, loaded },
  }),
  file_edited: (file) => ({ type: 'FILE_UPDATE_SOCKET', payload: { fileId: file.id, file } }),
  file_removed: ({ file_id }) => ({ type: 'FILE_REMOVE_SOCKET', payload: { fileId: file_id } }),
  files_removed: ({ file_ids }) => ({ type: 'FILES_REMOVE_SOCKET', payload: { fileIds: file_ids } }),
};
