/**
 * Key codes and keyboard shortcuts. Which system's forms apply is read at every call from
 * `getPlatform()`, a plain value that the app's start sets with `setPlatform(name)`, so that models
 * can ask for it without loading a view.
 */
export * from './keys';
export * from './platform';
export * from './shortcuts';
