export { toPageFont } from './appearance';
export { isShortcut } from './field';
export { createMarquet } from './marquet';
