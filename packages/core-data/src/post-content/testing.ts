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

/** A post in the real stores, with a block editor on it as the editor's views connect them, unless a text is shown. */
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
	// Views draw again, with what the record holds now, whenever it has changed.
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
		/** Writes these texts into a block, one after the other. */
		type(index: number, ...texts: string[]) {
			for (const content of texts) {
				blocks.updateBlockAttributes(getBlocks()[index]!.clientId, { content });
			}
		},
		/** What is on the screen, in short. */
		state: () =>
			`${(core.getEditedEntityRecord(...POST) || {}).title}: ${getBlocks().map(textOf).join(' ')}`,
	};
}
