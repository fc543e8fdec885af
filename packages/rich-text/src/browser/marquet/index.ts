export { toPageFont } from './appearance';
export { isShortcut } from './field';
export { findCaret } from './find-caret';
export { createMarquet } from './marquet';
