import { type BlockSettings, registerBlockType } from '@veltrane/blocks';
import { addAction } from '@veltrane/hooks';
import { InnerBlocks } from '..';

/** Gives editors that are mounted from now on the block "test/box": a container, unless told otherwise. */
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

/** The blocks as posts have them. */
export const paragraph = (text: string): string =>
	`<!-- vt:paragraph -->\n<p>${text}</p>\n<!-- /vt:paragraph -->`;

export function box(attributes: object, ...content: string[]): string {
	const json = Object.keys(attributes).length > 0 ? `${JSON.stringify(attributes)} ` : '';
	return `<!-- vt:test/box ${json}-->\n${content.join('\n\n')}\n<!-- /vt:test/box -->`;
}
