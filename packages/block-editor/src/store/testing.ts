import { type Block, createBlock } from '@veltrane/blocks';
import { createRegistry, defaultRegistry } from '@veltrane/data';
import { unlock } from '../lock-unlock';
import type { Dispatch, Selectors } from './actions/thunk';
import { store } from '.';

/**
 * Creates an editor store with these blocks, in a registry of its own. Its containers accept all blocks whose
 * types allow it.
 */
export function createEditor(blocks: readonly Block[]) {
	const registry = createRegistry([store], defaultRegistry);
	const select = unlock<Selectors>(registry.select(store));
	const dispatch = unlock<Dispatch>(registry.dispatch(store));
	dispatch.resetBlocks(blocks);
	for (const clientId of select.getClientIdsWithDescendants()) {
		dispatch.updateBlockListSettings(clientId, {});
	}
	return { registry, select, dispatch };
}

export const paragraph = (content = '', attributes = {}): Block =>
	createBlock('core/paragraph', { content, ...attributes });

export const group = (...innerBlocks: Block[]): Block => createBlock('core/group', {}, innerBlocks);

/**
 * Describes blocks as a short text: paragraphs by their content, all others by their name and content, with
 * their inner blocks in brackets.
 */
export const outline = (blocks: readonly Block[]): string =>
	blocks
		.map(({ name, attributes, innerBlocks }) =>
			name === 'core/paragraph'
				? `${attributes.content ?? ''}`
				: `${name.replace('core/', '')}${attributes.content ?? ''}[${outline(innerBlocks)}]`,
		)
		.join(' ');
