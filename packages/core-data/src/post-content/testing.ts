import type { Block } from '@veltrane/blocks';
import { BlocksSync } from '@veltrane/block-editor/blocks-sync';
import { store as blockEditorStore } from '@veltrane/block-editor/store';
import { createRegistry, defaultRegistry } from '@veltrane/data';
import type { Args } from '../actions/thunk';
import type { EntityConfig } from '../entities/types';
import { unlock } from '../lock-unlock';
import { store } from '../store';

export const POST = ['postType', 'post', 1] as const;

export const postType: EntityConfig = {
	kind: 'postType',
	name: 'post',
	baseURL: '/vt/v2/posts',
	transientEdits: { blocks: true, selection: true },
	mergedEdits: { meta: true },
	rawAttributes: ['title', 'excerpt', 'content'],
	accessFields: ['status', 'date', 'password'],
};

export const paragraph = (text: string) =>
	`<!-- vt:paragraph -->\n<p>${text}</p>\n<!-- /vt:paragraph -->`;

/**
 * Creates a post in the real stores, and a block editor that is connected to it as the editor's views do it.
 * While `isText` returns true, the block editor gets no new blocks.
 */
export function openEditor(entity = postType, isText = () => false) {
	const registry = createRegistry([store, blockEditorStore], defaultRegistry);
	const core = unlock<Args['select']>(registry.select(store));
	const actions = unlock<Args['dispatch']>(registry.dispatch(store));
	actions.addEntities([entity]);
	const sync = new BlocksSync(registry, undefined);
	const receive = () =>
		!isText() &&
		sync.receive({
			value: core.getEntityBlocks(...POST),
			selection: (core.getEditedEntityRecord(...POST) || {}).selection,
			onInput: (blocks, options) => actions.inputEntityBlocks(...POST, blocks, options),
			onChange: (blocks, options) => actions.changeEntityBlocks(...POST, blocks, options),
		});
	const open = (title: string, content: string) => {
		actions.openEntityRecord('postType', 'post', {
			id: 1,
			type: 'post',
			status: 'draft',
			title: { raw: title },
			content: { raw: content },
			meta: [],
		});
	};
	// Like a view, the block editor gets the present content of the record whenever the record has changed.
	registry.subscribe(receive, store);
	sync.follow();

	const { getBlocks } = registry.select(blockEditorStore);
	const blocks = registry.dispatch(blockEditorStore);
	const textOf = ({ attributes }: Block) => String(attributes.content);
	return {
		core,
		actions,
		blocks,
		tree: registry.select(blockEditorStore),
		registry,
		batch: registry.batch,
		open,
		shown: getBlocks,
		/** Sets the text of a block to each of these texts, one after the other. */
		type(index: number, ...texts: string[]) {
			for (const content of texts) {
				blocks.updateBlockAttributes(getBlocks()[index]!.clientId, { content });
			}
		},
		/** Returns the title and the texts that are shown. */
		state: () =>
			`${(core.getEditedEntityRecord(...POST) || {}).title}: ${getBlocks().map(textOf).join(' ')}`,
	};
}
