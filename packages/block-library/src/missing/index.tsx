import { type BlockMetadata, type BlockSettings, getBlockType } from '@veltrane/blocks';
import { RawHTML } from '@veltrane/markup';

export const metadata: BlockMetadata = {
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
};

export const settings: BlockSettings = {
	__experimentalLabel({ originalName }, { context }) {
		if (context !== 'accessibility') {
			return undefined;
		}
		const type = getBlockType(originalName);
		return type ? type.title || originalName : '';
	},
	// Just as it was read: who knows the block will know what it says.
	save: ({ attributes: { originalContent } }) => <RawHTML>{originalContent}</RawHTML>,
};
