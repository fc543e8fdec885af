// The blocks of a pattern can be detached from it.
import '@veltrane/reusable-blocks';
import { lazyView } from '@veltrane/compose';
import type { ComponentType } from 'react';
import { registerBlockModels } from './models';
import { views } from './views';

export { NEW_BLOCK_TYPES } from '@veltrane/block-editor/store';
export { coreBlocks } from './models';

const edits = Object.fromEntries(
	Object.entries(views).map(([name, getView]) => [name, lazyView(getView as () => ComponentType)]),
);

/** Registers the blocks of the core with the views in which they are edited. */
export const registerCoreBlocks = (): void => registerBlockModels(edits);
