export { toPageFont } from './appearance';
export { focusAtCaret, isShortcut } from './field';
export { findCaret } from './find-caret';
export { createMarquet } from './marquet';
