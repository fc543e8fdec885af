/**
 * Key codes and keyboard shortcuts. They depend on the operating system, which each call reads from
 * `getPlatform()`. That is a plain value, set by the app's start with `setPlatform(name)`, so that models can
 * read it without loading a view.
 */
export * from './keys';
export * from './platform';
export * from './shortcuts';
