import { registerTestBlocks } from '@veltrane/blocks/testing';
import { expect, test } from 'vitest';
import { createEditor, outline, paragraph } from '../../store/testing';
import { createBlockActions } from './use-block-actions';

registerTestBlocks();

test('a block puts one block or several after itself', () => {
	const [first, last] = [paragraph('a'), paragraph('d')];
	const { registry, select } = createEditor([first, last]);
	const { onInsertBlocksAfter } = createBlockActions(registry, first.clientId);
	onInsertBlocksAfter(paragraph('c'));
	onInsertBlocksAfter([paragraph('b')]);
	expect(outline(select.getBlocks())).toBe('a b c d');
});
