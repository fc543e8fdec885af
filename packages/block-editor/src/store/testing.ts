import { type Block, createBlock } from '@veltrane/blocks';
import { createRegistry, defaultRegistry } from '@veltrane/data';
import { unlock } from '../lock-unlock';
import type { Dispatch, Selectors } from './actions/thunk';
import { store } from '.';

/** An editor store of its own that holds the blocks; containers accept whatever is allowed in them. */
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

/** The blocks as short text: content for paragraphs, name and brackets for everything else. */
export const outline = (blocks: readonly Block[]): string =>
	blocks
		.map(({ name, attributes, innerBlocks }) =>
			name === 'core/paragraph'
				? `${attributes.content ?? ''}`
				: `${name.replace('core/', '')}${attributes.content ?? ''}[${outline(innerBlocks)}]`,
		)
		.join(' ');
