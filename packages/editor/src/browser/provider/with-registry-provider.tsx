import { store as blockEditorStore } from '@veltrane/block-editor/store';
import { withSubRegistry } from '@veltrane/data/react';
import { store as patternsStore } from '@veltrane/patterns';
import { store as reusableBlocksStore } from '@veltrane/reusable-blocks';
import { store as editorStore } from '../store';

/** Lets an editor work on stores of its own for its post and its blocks, unless `useSubRegistry` is false. */
export const withRegistryProvider = withSubRegistry([
	blockEditorStore,
	editorStore,
	// Their actions change the blocks of the registry that they are in.
	patternsStore,
	reusableBlocksStore,
]);
