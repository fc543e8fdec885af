import { type BlockTransforms, createBlock } from '@veltrane/blocks';
import { toParagraph, toPreservedText } from '../text/preserved-text';
import type { ParagraphAttributes } from '../paragraph';
import type { VerseAttributes } from './index';

export const transforms: BlockTransforms<VerseAttributes> = {
	from: [
		{
			type: 'block',
			blocks: ['core/paragraph'],
			transform: (attributes: ParagraphAttributes) =>
				createBlock('core/verse', {
					...attributes,
					content: toPreservedText(attributes.content),
				}),
		},
	],
	to: [toParagraph],
};
