import {
	type AttributesOf,
	type BlockMetadata,
	type BlockSettings,
	__unstableGetBlockProps as getBlockProps,
} from '@veltrane/blocks';
import { RawHTML } from '@veltrane/markup';
import { isWide, transforms } from './transforms';

export const metadata = {
	apiVersion: 3,
	name: 'core/text-columns',
	title: 'Text Columns (deprecated)',
	icon: 'columns',
	category: 'design',
	description: 'This block is deprecated. Please use the Columns block instead.',
	textdomain: 'default',
	attributes: {
		content: {
			type: 'array',
			source: 'query',
			selector: 'p',
			query: { children: { type: 'string', source: 'html' } },
			default: [{}, {}],
		},
		columns: { type: 'number', default: 2 },
		// The alignment.
		width: { type: 'string' },
	},
	supports: { inserter: false, interactivity: { clientNavigation: true } },
	editorStyle: 'vt-block-text-columns-editor',
	style: 'vt-block-text-columns',
} as const satisfies BlockMetadata;

export type TextColumnsAttributes = AttributesOf<typeof metadata.attributes>;

export const settings: BlockSettings<TextColumnsAttributes> = {
	transforms,
	getEditWrapperProps: ({ width }) => (isWide(width) ? { 'data-align': width } : undefined),
	save: ({ attributes: { columns, content, width } }) => (
		// Without a width, stored posts hold "alignundefined".
		<div {...getBlockProps({ className: `align${width} columns-${columns}` })}>
			{Array.from({ length: columns }, (_, index) => (
				<div key={index} className="vt-block-column">
					<p>
						<RawHTML>{content[index]?.children}</RawHTML>
					</p>
				</div>
			))}
		</div>
	),
};
