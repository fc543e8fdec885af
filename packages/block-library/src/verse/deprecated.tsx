import { earlierVersion, type BlockDeprecation, type BlockSave } from '@veltrane/blocks';
import { RawHTML } from '@veltrane/markup';
import { migrateFontFamilyToAttribute } from '../text/migrate-font-family';
import type { VerseAttributes } from './index';
import { asTextAlign } from '../text/align';

const attributes = {
	content: { type: 'string', source: 'html', selector: 'pre', default: '' },
	textAlign: { type: 'string' },
} as const;

/**
 * Returns the earlier versions of the verse, the latest first. The latest one has the same markup as the
 * current version.
 */
export const getDeprecated = (save: BlockSave<VerseAttributes>): readonly BlockDeprecation[] => [
	earlierVersion({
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
	}),
	earlierVersion({
		attributes,
		save: ({ attributes: { content, textAlign } }) => (
			<pre style={{ textAlign: asTextAlign(textAlign) }}>
				<RawHTML>{content}</RawHTML>
			</pre>
		),
	}),
];
