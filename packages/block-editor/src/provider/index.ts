export { ExperimentalBlockEditorProvider } from './block-editor-provider';
export type { BlocksOwner, HandOverOptions } from './blocks-sync';
export { useControlledBlocksSync } from './use-controlled-blocks-sync';
export { withRegistryProvider } from './with-registry-provider';
