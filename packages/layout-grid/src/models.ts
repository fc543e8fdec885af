// The grid without its views, for reading and writing posts that contain one.
export * from './devices';
export * from './grid/classes';
export * from './options';
export * from './set-up';
