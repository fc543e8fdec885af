import type { BlockSaveProps, BlockType } from '../types';

/**
 * The block whose save view is being rendered. `__unstableGetBlockProps` and `__unstableGetInnerBlocksProps`
 * read it. It stays set while the view's elements are written, since some of these elements call the
 * functions only then.
 */
export const saving: { block: BlockSaveProps & { type?: BlockType } } = {
	block: { attributes: {}, innerBlocks: [] },
};

/**
 * The name of the filter for the props of a saved block's outermost element. Block supports add their props
 * through it.
 */
export const EXTRA_PROPS = 'blocks.getSaveContent.extraProps';
