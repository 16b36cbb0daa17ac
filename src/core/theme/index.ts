export * from './context';
export * from './tokens';
