import type { BlockAttributeSchemas, BlockDeprecation, BlockSave } from '@veltrane/blocks';
import { RawHTML } from '@veltrane/markup';
import { migrateFontFamilyToAttribute } from '../migrate-font-family';

const attributes: BlockAttributeSchemas = {
	content: { type: 'string', source: 'html', selector: 'pre', default: '' },
	textAlign: { type: 'string' },
};

/** Forms in which verses were saved, the latest first; that one was written by today's `save`. */
export const getDeprecated = (save: BlockSave): readonly BlockDeprecation[] => [
	{
		attributes: {
			...attributes,
			content: {
				...attributes.content,
				__unstablePreserveWhiteSpace: true,
				__experimentalRole: 'content',
			},
		},
		supports: {
			anchor: true,
			color: { gradients: true, link: true },
			typography: { fontSize: true, __experimentalFontFamily: true },
			spacing: { padding: true },
		},
		isEligible: ({ style }) => Boolean(style?.typography?.fontFamily),
		migrate: migrateFontFamilyToAttribute,
		save,
	},
	{
		attributes,
		save: ({ attributes: { content, textAlign } }) => (
			<pre style={{ textAlign }}>
				<RawHTML>{content}</RawHTML>
			</pre>
		),
	},
];
