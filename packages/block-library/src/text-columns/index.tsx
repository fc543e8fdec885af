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
		// The alignment of the block, in spite of its name.
		width: { type: 'string' },
	},
	supports: { inserter: false, interactivity: { clientNavigation: true } },
	editorStyle: 'vt-block-text-columns-editor',
	style: 'vt-block-text-columns',
} as const satisfies BlockMetadata;

export type TextColumnsAttributes = AttributesOf<typeof metadata.attributes>;

/**
 * The largest number of columns that are shown and saved. A post may contain any number, and each column
 * costs time.
 */
const MOST_COLUMNS = 100;

export const listColumns = ({ columns }: TextColumnsAttributes): number[] =>
	Array.from({ length: Math.min(columns, MOST_COLUMNS) }, (_, index) => index);

export const settings: BlockSettings<TextColumnsAttributes> = {
	transforms,
	getEditWrapperProps: ({ width }) => (isWide(width) ? { 'data-align': width } : undefined),
	save: ({ attributes }) => (
		// If `width` is missing, the class is "alignundefined", as in stored posts.
		<div
			{...getBlockProps({ className: `align${attributes.width} columns-${attributes.columns}` })}
		>
			{listColumns(attributes).map((index) => (
				<div key={index} className="vt-block-column">
					<p>
						<RawHTML>{attributes.content[index]?.children}</RawHTML>
					</p>
				</div>
			))}
		</div>
	),
};
