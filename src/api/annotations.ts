import type { AnnotationRecord, Id } from '@/store/records';

import { del, get, post, put, restCall } from './requests/call';
import { createFamily, family, listFamily, recordFamily } from './requests/families';
import type { Page } from './requests/fields';

export const fetchAnnotations = restCall(({ fileId, offset, limit }: Page & { fileId?: Id }) =>
  get('annotations', { file_id: fileId, offset, limit }),
);

export const createAnnotation = restCall(
  ({ type, file_id, geometry, timestamp, text }: Partial<AnnotationRecord>) =>
    post<AnnotationRecord>(
      'annotations',
      { type, file_id, geometry, timestamp, text },
      { read: (body) => body.annotation },
    ),
);

export const fetchAnnotation = restCall((id: Id) =>
  get<AnnotationRecord>(`annotations/${id}`, undefined, { requires: 'id' }),
);

export const updateAnnotation = restCall((id: Id, { geometry, timestamp }: Partial<AnnotationRecord>) =>
  put(`annotations/${id}`, { geometry, timestamp }),
);

export const removeAnnotation = restCall((id: Id) => del(`annotations/${id}`));

export const annotationsWorkers = [
  listFamily('ANNOTATIONS_FETCH', fetchAnnotations, 'annotations'),
  createFamily('ANNOTATION_CREATE', createAnnotation, ['annotation'], ({ id, task_id }) => ({
    annotationId: id,
    task_id,
  })),
  recordFamily('ANNOTATION_FETCH', fetchAnnotation, 'annotationId', 'annotation'),
  family('ANNOTATION_UPDATE', updateAnnotation, ['annotationId', 'annotationProps'], 'annotation'),
  family('ANNOTATION_REMOVE', removeAnnotation, ['annotationId']),
];
