import { type Comparison, compare } from '@veltrane/bench';
import {
	type BlockAttributeValues,
	__unstableGetBlockProps as getBlockProps,
	createBlock,
	registerBlockType,
	serialize,
} from '@veltrane/blocks';
import { createElement } from 'react';
import '../src/styles/supports';

const LOOKS = {
	textColor: 'vivid-red',
	fontSize: 'large',
	style: { color: { background: '#fff' }, spacing: { padding: { top: '1em' } } },
};

/**
 * Returns a function that writes 1,000 copies of a block. The copies are new each time, because the HTML of a
 * block that was written before is cached.
 */
function write(attributes: BlockAttributeValues): () => void {
	const block = createBlock('bench/text', attributes);
	return () => void serialize(Array.from({ length: 1000 }, () => ({ ...block })));
}

export function benchSupports(): Comparison[] {
	registerBlockType('bench/text', {
		title: 'Text',
		category: 'text',
		apiVersion: 3,
		supports: { anchor: true, color: true, spacing: true, typography: { fontSize: true } },
		save: () => createElement('p', getBlockProps(), 'A text of some words'),
	});
	return [
		compare({
			label: 'write blocks with colours, sizes and spacing / without',
			ours: write(LOOKS),
			yardstick: write({}),
			limit: 6,
		}),
	];
}
