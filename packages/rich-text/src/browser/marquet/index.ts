export { toPageFont } from './appearance';
export { caretAt, lengthOf } from './content';
export { focusAtCaret, isShortcut } from './field';
export { findCaret } from './find-caret';
export { createMarquet } from './marquet';
