import { type BlockSettings, registerBlockType } from '@veltrane/blocks';
import { addAction } from '@veltrane/hooks';
import { InnerBlocks } from '..';

/**
 * Adds a block type "test/box" to the editors that are mounted after this call. By default, the block is a
 * container.
 */
export const addBoxBlock = (settings: BlockSettings = {}): void =>
	addAction('native.post-register-core-blocks', 'test/box', () =>
		registerBlockType('test/box', {
			title: 'Box',
			category: 'design',
			apiVersion: 3,
			attributes: {},
			edit: () => <InnerBlocks />,
			save: () => <InnerBlocks.Content />,
			...settings,
		}),
	);

/** Returns the markup of a paragraph, as it is stored in posts. */
export const paragraph = (text: string): string =>
	`<!-- vt:paragraph -->\n<p>${text}</p>\n<!-- /vt:paragraph -->`;

export function box(attributes: object, ...content: string[]): string {
	const json = Object.keys(attributes).length > 0 ? `${JSON.stringify(attributes)} ` : '';
	return `<!-- vt:test/box ${json}-->\n${content.join('\n\n')}\n<!-- /vt:test/box -->`;
}
