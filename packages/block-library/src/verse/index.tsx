import {
	type AttributesOf,
	type BlockMetadata,
	type BlockSave,
	type BlockSettings,
	__unstableGetBlockProps as getBlockProps,
} from '@veltrane/blocks';
import { __ } from '@veltrane/i18n';
import { verse as icon } from '@veltrane/icons';
import { PreservedText, mergeWithEmptyLine, preservedContent } from '../text/preserved-text';
import { color, spacing, typography } from '../text/supports';
import { getDeprecated } from './deprecated';
import { transforms } from './transforms';

export const metadata = {
	apiVersion: 3,
	name: 'core/verse',
	title: 'Verse',
	category: 'text',
	description: 'Insert poetry. Use special spacing formats. Or quote song lyrics.',
	keywords: ['poetry', 'poem'],
	textdomain: 'default',
	attributes: {
		content: preservedContent,
		textAlign: { type: 'string' },
	},
	supports: {
		anchor: true,
		color,
		typography,
		spacing,
		__experimentalBorder: { radius: true, width: true, color: true, style: true },
		interactivity: { clientNavigation: true },
	},
} as const satisfies BlockMetadata;

export type VerseAttributes = AttributesOf<typeof metadata.attributes>;

const save: BlockSave<VerseAttributes> = ({ attributes: { textAlign, content } }) => (
	<pre {...getBlockProps({ className: textAlign && `has-text-align-${textAlign}` })}>
		<PreservedText>{content}</PreservedText>
	</pre>
);

export const settings: BlockSettings<VerseAttributes> = {
	icon,
	get example() {
		return {
			attributes: {
				content: __(
					'The keeper counts the waves at night:\n\tnine for the harbour,\nseven for the sand,\nfive for the boats that are late,\nnone for the storm,\n    one for the lamp.',
				),
			},
		};
	},
	transforms,
	deprecated: getDeprecated(save),
	merge: mergeWithEmptyLine,
	save,
};
