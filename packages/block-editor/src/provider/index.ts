export { ExperimentalBlockEditorProvider } from './block-editor-provider';
export type { BlocksOwner } from './blocks-sync';
export { useControlledBlocksSync } from './use-controlled-blocks-sync';
