import { store as blockEditorStore } from '@veltrane/block-editor/store';
import { withSubRegistry } from '@veltrane/data/react';
import { store as patternsStore } from '@veltrane/patterns';
import { store as reusableBlocksStore } from '@veltrane/reusable-blocks';
import { store as editorStore } from '../store';

/**
 * Gives an editor its own instances of the stores for its post and its blocks, unless `useSubRegistry` is
 * false.
 */
export const withRegistryProvider = withSubRegistry([
	blockEditorStore,
	editorStore,
	// The actions of these two stores change blocks, so they must be in the same registry as the block
	// editor's store.
	patternsStore,
	reusableBlocksStore,
]);
