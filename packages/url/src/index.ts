export * from './decode';
export * from './parts';
export * from './query';
export * from './text';
export * from './validity';
