import type { Block } from '@veltrane/blocks';
import { registerTestBlocks } from '@veltrane/blocks/testing';
import { createRegistry, defaultRegistry } from '@veltrane/data';
import { beforeAll, expect, test } from 'vitest';
import { BlocksSync } from '@veltrane/block-editor/blocks-sync';
import { store as blockEditorStore } from '@veltrane/block-editor/store';
import type { Args } from '../actions/thunk';
import { unlock } from '../lock-unlock';
import { store } from '../store';

beforeAll(() => {
	registerTestBlocks();
});

const POST = ['postType', 'post', 1] as const;

const postType = {
	kind: 'postType',
	name: 'post',
	baseURL: '/vt/v2/posts',
	transientEdits: { blocks: true, selection: true },
	mergedEdits: { meta: true },
	rawAttributes: ['title', 'excerpt', 'content'],
};

const paragraph = (text: string) => `<!-- vt:paragraph -->\n<p>${text}</p>\n<!-- /vt:paragraph -->`;

/** A post in the real stores, with a block editor on it as the editor's views connect them. */
function openEditor() {
	const registry = createRegistry([store, blockEditorStore], defaultRegistry);
	const core = unlock<Args['select']>(registry.select(store));
	const actions = unlock<Args['dispatch']>(registry.dispatch(store));
	actions.addEntities([postType]);
	const sync = new BlocksSync(registry, undefined);
	const receive = () =>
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

test('undo and redo lead through everything that was done to a post, typed words as one step', () => {
	const { core, actions, blocks, open, shown, type, state } = openEditor();
	open('Title', `${paragraph('a')}\n\n${paragraph('b')}`);
	const opened = shown();
	expect(state()).toBe('Title: a b');
	expect([core.hasUndo(), core.hasEditsForEntityRecord(...POST)]).toEqual([false, false]);

	type(0, 'a1', 'a12', 'a123');
	expect(core.hasUndo()).toBe(true);
	blocks.__unstableMarkLastChangeAsPersistent();
	actions.editEntityRecord(...POST, { title: 'New' });
	type(1, 'b1', 'b12');
	expect(state()).toBe('New: a123 b12');

	const seen: string[] = [];
	while (core.hasUndo()) {
		actions.undo();
		seen.push(state());
	}
	expect(seen).toEqual(['New: a123 b', 'Title: a123 b', 'Title: a b']);
	expect(shown()).toBe(opened);

	seen.length = 0;
	while (core.hasRedo()) {
		actions.redo();
		seen.push(state());
	}
	expect(seen).toEqual(['Title: a123 b', 'New: a123 b', 'New: a123 b12']);
	actions.undo();
	type(0, 'a');
	expect(core.hasRedo()).toBe(false);
});

test('nothing of a post is left when another one is opened', () => {
	const { core, open, actions, state, type } = openEditor();
	open('First', paragraph('a'));
	type(0, 'changed');
	actions.editEntityRecord(...POST, { featured_media: 7 }, { undoIgnore: true });
	open('Second', paragraph('b'));
	expect(state()).toBe('Second: b');
	expect([core.hasUndo(), core.hasRedo(), core.hasEditsForEntityRecord(...POST)]).toEqual([
		false,
		false,
		false,
	]);
	expect(core.getEditedEntityRecord(...POST)).toEqual({
		...{ id: 1, type: 'post', status: 'draft', meta: [] },
		...{ title: 'Second', content: paragraph('b') },
	});
});
