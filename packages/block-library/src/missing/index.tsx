import {
	type AttributesOf,
	type BlockMetadata,
	type BlockSettings,
	getBlockType,
} from '@veltrane/blocks';
import { RawHTML } from '@veltrane/markup';

export const metadata = {
	apiVersion: 3,
	name: 'core/missing',
	title: 'Unsupported',
	category: 'text',
	description: 'Your site doesn’t include support for this block.',
	textdomain: 'default',
	attributes: {
		originalName: { type: 'string' },
		originalUndelimitedContent: { type: 'string' },
		originalContent: { type: 'string', source: 'raw' },
	},
	supports: {
		className: false,
		customClassName: false,
		inserter: false,
		html: false,
		reusable: false,
		interactivity: { clientNavigation: true },
	},
} as const satisfies BlockMetadata;

export type MissingAttributes = AttributesOf<typeof metadata.attributes>;

export const settings: BlockSettings<MissingAttributes> = {
	outline: 'compact',
	__experimentalLabel({ originalName = '' }, { context }) {
		if (context !== 'accessibility') {
			return undefined;
		}
		const type = getBlockType(originalName);
		return type ? type.title || originalName : '';
	},
	// The markup is saved exactly as it was read, so that an editor which knows the block can read it.
	save: ({ attributes: { originalContent } }) => <RawHTML>{originalContent}</RawHTML>,
};
