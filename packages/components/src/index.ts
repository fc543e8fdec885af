// One line a folder, in the order of their names.
export * from './icon';
