export * from './constants';
export * from './context';
export * from './tokens';
