// Imported so that the blocks of a pattern can be detached from it.
import '@veltrane/reusable-blocks';
import { announceBlockTypes } from '@veltrane/blocks';
import { lazyView } from '@veltrane/compose';
import type { ComponentType } from 'react';
import { coreBlocks, registerBlockModels } from './models';
import { views } from './views';

/** @public */
export { NEW_BLOCK_TYPES } from '@veltrane/block-editor/store';
/** @public */
export { coreBlocks } from './models';

const getEdit = (name: string) =>
	lazyView(views[name as keyof typeof views] as () => ComponentType);

/** Registers all core blocks with their edit views. */
export const registerCoreBlocks = (): void => registerBlockModels(getEdit);

/** Registers a core block again after it was unregistered. Does nothing if the block is registered. */
export function registerCoreBlock(name: keyof typeof views): void {
	announceBlockTypes({ [name]: () => coreBlocks[name]! }, getEdit);
}
