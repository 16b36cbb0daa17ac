export * from './async';
export * from './clipboard';
export * from './form_data';
export * from './records';
export * from './text';
export { createUuid } from '@/platform/uuid';
