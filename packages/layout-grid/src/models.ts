// The grid without its views: enough to read and write posts that hold one.
export * from './devices';
export * from './grid/classes';
export * from './options';
export * from './set-up';
