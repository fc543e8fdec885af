import type { BlockSaveProps, BlockType } from '../types';

/**
 * The block whose save view is being rendered, for the props that save views ask for. It stays while
 * the view's elements are written, since some of them ask only then.
 */
export const saving: { block: BlockSaveProps & { type?: BlockType } } = {
	block: { attributes: {}, innerBlocks: [] },
};

/** Filters the props of a saved block's outermost element: block supports add theirs here. */
export const EXTRA_PROPS = 'blocks.getSaveContent.extraProps';
