import {
	type AttributesOf,
	type BlockMetadata,
	type BlockSettings,
	__unstableGetBlockProps as getBlockProps,
} from '@veltrane/blocks';
import { __ } from '@veltrane/i18n';
import { code as icon } from '@veltrane/icons';
import { RawHTML } from '@veltrane/markup';
import type { RichTextData } from '@veltrane/rich-text';
import { mergeWithEmptyLine } from '../text/preserved-text';
import { typography } from '../text/supports';
import { escape } from './escape';
import { transforms } from './transforms';

export const metadata = {
	apiVersion: 3,
	name: 'core/code',
	title: 'Code',
	category: 'text',
	description: 'Display code snippets that respect your spacing and tabs.',
	textdomain: 'default',
	attributes: {
		content: {
			type: 'rich-text',
			source: 'rich-text',
			selector: 'code',
			__unstablePreserveWhiteSpace: true,
		},
	},
	supports: {
		align: ['wide'],
		anchor: true,
		typography,
		spacing: {
			margin: ['top', 'bottom'],
			padding: true,
			__experimentalDefaultControls: { margin: false, padding: false },
		},
		__experimentalBorder: {
			radius: true,
			color: true,
			width: true,
			style: true,
			__experimentalDefaultControls: { width: true, color: true },
		},
		color: {
			text: true,
			background: true,
			gradients: true,
			__experimentalDefaultControls: { background: true, text: true },
		},
		interactivity: { clientNavigation: true },
	},
} as const satisfies BlockMetadata;

export type CodeAttributes = AttributesOf<typeof metadata.attributes>;

const toSavedText = (content: string | RichTextData | undefined): string | undefined =>
	typeof content === 'string' ? content : content?.toHTMLString({ preserveWhiteSpace: true });

export const settings: BlockSettings<CodeAttributes> = {
	icon,
	get example() {
		return {
			attributes: {
				content: __(
					'// The lamp is lit at dusk.\n// It turns until the sun is up,\n// and then it rests.\n// Nobody has ever seen it rest.\nlamp.turn();',
				),
			},
		};
	},
	transforms,
	merge: mergeWithEmptyLine,
	save: ({ attributes: { content } }) => (
		<pre {...getBlockProps()}>
			<code>
				<RawHTML>{escape(toSavedText(content))}</RawHTML>
			</code>
		</pre>
	),
};
