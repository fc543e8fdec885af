/*
 * Lets a separator be made from three or more hyphens typed alone, or from an `hr` element in raw
 * content.
 */
import { type BlockTransforms, createBlock } from '@veltrane/blocks';
import type { SeparatorAttributes } from './index';

export const transforms: BlockTransforms<SeparatorAttributes> = {
	from: [
		{ type: 'enter', regExp: /^-{3,}$/, transform: () => createBlock('core/separator') },
		{ type: 'raw', selector: 'hr', schema: { hr: {} } },
	],
};
