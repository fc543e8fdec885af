/** The functions by which users change blocks, for tests that run without views. */
export { createBlockActions } from '../canvas/block/use-block-actions';
export { onBlockDrop } from '../canvas/block-draggable/on-block-drop';
export { recoverBlock } from '../canvas/block/recover-block';
export { unlock } from '../lock-unlock';
export { handleEnter } from '../rich-text/enter';
export { handlePaste, selectLastText } from '../rich-text/paste';
export type { BlockCallbacks } from '../rich-text/types';
export type { Dispatch, Selectors } from '../store/actions/thunk';
export { listBlockActions } from '../toolbar/block-actions-menu/block-actions';
