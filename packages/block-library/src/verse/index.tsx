import {
	type BlockAttributeValues,
	type BlockMetadata,
	type BlockSettings,
	__unstableGetBlockProps as getBlockProps,
	createBlock,
} from '@veltrane/blocks';
import { __ } from '@veltrane/i18n';
import { verse as icon } from '@veltrane/icons';
import {
	PreservedText,
	mergeWithEmptyLine,
	toFlowingText,
	toPreservedText,
} from '../preserved-text';
import { getDeprecated } from './deprecated';

export const metadata: BlockMetadata = {
	apiVersion: 3,
	name: 'core/verse',
	title: 'Verse',
	category: 'text',
	description: 'Insert poetry. Use special spacing formats. Or quote song lyrics.',
	keywords: ['poetry', 'poem'],
	textdomain: 'default',
	attributes: {
		content: {
			type: 'rich-text',
			source: 'rich-text',
			selector: 'pre',
			__unstablePreserveWhiteSpace: true,
			__experimentalRole: 'content',
		},
		textAlign: { type: 'string' },
	},
	supports: {
		anchor: true,
		color: {
			gradients: true,
			link: true,
			__experimentalDefaultControls: { background: true, text: true },
		},
		typography: {
			fontSize: true,
			__experimentalFontFamily: true,
			lineHeight: true,
			__experimentalFontStyle: true,
			__experimentalFontWeight: true,
			__experimentalLetterSpacing: true,
			__experimentalTextTransform: true,
			__experimentalTextDecoration: true,
			__experimentalDefaultControls: { fontSize: true },
		},
		spacing: {
			margin: true,
			padding: true,
			__experimentalDefaultControls: { margin: false, padding: false },
		},
		__experimentalBorder: { radius: true, width: true, color: true, style: true },
		interactivity: { clientNavigation: true },
	},
};

const save: NonNullable<BlockSettings['save']> = ({ attributes: { textAlign, content } }) => (
	<pre {...getBlockProps({ className: textAlign && `has-text-align-${textAlign}` })}>
		<PreservedText>{content}</PreservedText>
	</pre>
);

export const settings: BlockSettings = {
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
	transforms: {
		from: [
			{
				type: 'block',
				blocks: ['core/paragraph'],
				transform: (attributes: BlockAttributeValues) =>
					createBlock('core/verse', {
						...attributes,
						content: toPreservedText(attributes.content),
					}),
			},
		],
		to: [
			{
				type: 'block',
				blocks: ['core/paragraph'],
				transform: (attributes: BlockAttributeValues) =>
					createBlock('core/paragraph', {
						...attributes,
						content: toFlowingText(attributes.content),
					}),
			},
		],
	},
	deprecated: getDeprecated(save),
	merge: mergeWithEmptyLine,
	save,
};
