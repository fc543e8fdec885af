import {
	type AttributesOf,
	type BlockMetadata,
	type BlockSettings,
	__unstableGetBlockProps as getBlockProps,
} from '@veltrane/blocks';
import { __ } from '@veltrane/i18n';
import { preformatted as icon } from '@veltrane/icons';
import { PreservedText, mergeWithEmptyLine, preservedContent } from '../text/preserved-text';
import { typography } from '../text/supports';
import { transforms } from './transforms';

export const metadata = {
	apiVersion: 3,
	name: 'core/preformatted',
	title: 'Preformatted',
	category: 'text',
	description: 'Add text that respects your spacing and tabs, and also allows styling.',
	textdomain: 'default',
	attributes: {
		content: preservedContent,
	},
	supports: {
		anchor: true,
		color: {
			gradients: true,
			__experimentalDefaultControls: { background: true, text: true },
		},
		spacing: { padding: true, margin: true },
		typography,
		interactivity: { clientNavigation: true },
	},
} as const satisfies BlockMetadata;

export type PreformattedAttributes = AttributesOf<typeof metadata.attributes>;

export const settings: BlockSettings<PreformattedAttributes> = {
	icon,
	get example() {
		return {
			attributes: {
				content: __(
					'EXT. LIGHTHOUSE – DAWN\nThe lamp turns once more and goes out.\nBelow, a boat waits for the tide.',
				),
			},
		};
	},
	transforms,
	merge: mergeWithEmptyLine,
	save: ({ attributes: { content } }) => (
		<pre {...getBlockProps()}>
			<PreservedText>{content}</PreservedText>
		</pre>
	),
};
