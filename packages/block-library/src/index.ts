// The blocks of a pattern can be detached from it.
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

/** Registers the blocks of the core with the views in which they are edited. */
export const registerCoreBlocks = (): void => registerBlockModels(getEdit);

/** Brings one of them back after it was unregistered; does nothing while it is there. */
export function registerCoreBlock(name: keyof typeof views): void {
	announceBlockTypes({ [name]: () => coreBlocks[name]! }, getEdit);
}
