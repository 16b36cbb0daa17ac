export * from './constants';
export * from './context';
export * from './contrast';
export * from './tokens';
