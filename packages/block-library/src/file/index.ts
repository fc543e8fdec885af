import { getElementClassName } from '@veltrane/block-editor/supports';
import type { AttributesOf, BlockMetadata, BlockSettings } from '@veltrane/blocks';
import { _x } from '@veltrane/i18n';
import { file as icon } from '@veltrane/icons';
import { deprecated } from './deprecated';
import { saveFile, schema } from './markup';
import { transforms } from './transforms';

export const metadata = {
	apiVersion: 3,
	name: 'core/file',
	title: 'File',
	category: 'media',
	description: 'Add a link to a downloadable file.',
	keywords: ['document', 'pdf', 'download'],
	textdomain: 'default',
	attributes: schema,
	supports: {
		anchor: true,
		align: true,
		spacing: { margin: true, padding: true },
		color: {
			gradients: true,
			link: true,
			text: false,
			__experimentalDefaultControls: { background: true, link: true },
		},
		interactivity: true,
	},
	editorStyle: 'vt-block-file-editor',
	style: 'vt-block-file',
} as const satisfies BlockMetadata;

export type FileAttributes = AttributesOf<typeof metadata.attributes>;

export const settings: BlockSettings<FileAttributes> = {
	// The block's text begins at its edge, so the frame of the selected block must keep a distance from it.
	outline: 'full',
	icon,
	get example() {
		return {
			attributes: {
				href: 'https://example.org/tides.pdf',
				fileName: _x('Tide tables', 'Name of the file'),
			},
		};
	},
	transforms,
	deprecated,
	// If the upload was cancelled, the file's name is removed together with the file.
	getUploadChanges: ({ href }: FileAttributes) => (href ? {} : { fileName: undefined }),
	save: ({ attributes }) =>
		// The label isn't translated, so that the post is valid in every language.
		saveFile(
			attributes,
			String(attributes.fileName ?? '') || 'PDF embed',
			getElementClassName('button'),
		),
};
