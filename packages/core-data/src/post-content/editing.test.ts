import { createBlock, parse, serialize } from '@veltrane/blocks';
import { createRandom, registerTestBlocks } from '@veltrane/blocks/testing';
import { setFetchHandler } from '@veltrane/fetch';
import { beforeAll, expect, test } from 'vitest';
import { POST, openEditor, paragraph, postType } from './testing';

beforeAll(() => {
	registerTestBlocks();
});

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

test('undo and redo pass over what was taken back at once, also at the first edit of a post', () => {
	const { core, actions, blocks, open, type, state } = openEditor();
	open('Title', paragraph('a'));
	type(0, 'ab', 'a');
	expect(core.hasUndo()).toBe(false);
	type(0, 'b');
	blocks.__unstableMarkLastChangeAsPersistent();
	type(0, 'bc', 'b');
	actions.undo();
	expect([state(), core.hasUndo()]).toEqual(['Title: a', false]);
	actions.redo();
	expect([state(), core.hasRedo()]).toEqual(['Title: b', false]);
});

test('undo passes over a copy of a classic text in a group that takes the place of the text', () => {
	const { core, actions, blocks, open, shown } = openEditor();
	open('Title', '<ul><li>a</li></ul>');
	const [classic] = shown();
	blocks.replaceBlocks(classic!.clientId, createBlock('core/group', {}, [classic!]));
	const [group] = shown();
	blocks.replaceInnerBlocks(group!.clientId, [{ ...classic! }]);
	actions.undo();
	expect([shown()[0]!.name, core.hasUndo()]).toEqual(['core/freeform', false]);
});

test.each([
	['is taken back', ['ab', 'abc'], true],
	['is taken back after a letter that was deleted again', ['ab', 'a', 'ac'], true],
	['and deleted again is no step', ['ab', 'a'], false],
])('what is typed as HTML in a post that was just opened %s', (_what, texts, isStep) => {
	let isText = true;
	const { core, actions, open, state } = openEditor(postType, () => isText);
	open('Title', paragraph('a'));
	texts.forEach((text, index) => {
		const edits = { content: paragraph(text) };
		actions.editEntityRecord(...POST, edits, { isCached: index > 0 });
		core.hasUndo();
	});
	isText = false;
	actions.inputEntityBlocks(...POST, parse(paragraph(texts.at(-1)!)));
	expect([state(), core.hasUndo()]).toEqual([`Title: ${texts.at(-1)}`, isStep]);
	actions.undo();
	expect([state(), core.hasUndo()]).toEqual(['Title: a', false]);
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

test('what is typed during a save, and after one, is still to be saved', async () => {
	const { core, actions, open, type } = openEditor();
	open('Title', paragraph('a'));
	type(0, 'a1', 'a12');
	const sent: string[] = [];
	const site = { id: 1, status: 'draft', content: { raw: paragraph('a') } };
	setFetchHandler(async () => site);
	const save = (answer = () => {}) =>
		actions.saveEditedEntityRecord(...POST, {
			__unstableFetch: async ({ data }) => {
				const { content } = data as { content: string };
				sent.push(content);
				answer();
				return { ...Object.assign(site, { content: { raw: content } }) };
			},
		});
	const isDirty = () => core.hasEditsForEntityRecord(...POST);

	await save(() => type(0, 'a123'));
	expect(isDirty()).toBe(true);
	await save();
	expect(isDirty()).toBe(false);
	type(0, 'a1234');
	expect(isDirty()).toBe(true);
	await save(() => {
		throw new Error('No connection');
	});
	type(0, 'a12345');
	await save();
	expect(sent).toEqual(['a12', 'a123', 'a1234', 'a12345'].map(paragraph));
	expect(isDirty()).toBe(false);
});

test('undo after a save brings back each text with its blocks', async () => {
	const { core, actions, open, type, state } = openEditor();
	open('Title', paragraph('a'));
	type(0, 'a1');
	actions.editEntityRecord(...POST, { title: 'New' });
	type(0, 'a12');
	await actions.saveEditedEntityRecord(...POST, {
		__unstableFetch: async ({ data }) => ({ id: 1, ...(data as object) }),
	});
	actions.undo();
	const record = core.getEditedEntityRecord(...POST) || {};
	expect([state(), record.content(record)]).toEqual(['New: a1', paragraph('a1')]);
	expect(core.hasEditsForEntityRecord(...POST)).toBe(true);
});

test('a save that has to wait sends what there was when it was asked for', async () => {
	const { core, actions, open, type, state } = openEditor();
	open('Title', paragraph('a'));
	const sent: unknown[] = [];
	const save = (answer = () => {}) =>
		actions.saveEditedEntityRecord(...POST, {
			__unstableFetch: async ({ data }) => {
				sent.push((data as { content: string }).content);
				answer();
				return { id: 1, ...(data as object) };
			},
		});
	type(0, 'a1');
	await Promise.all([save(() => actions.undo()), save()]);
	expect(sent).toEqual([paragraph('a1'), paragraph('a1')]);
	expect([state(), core.hasEditsForEntityRecord(...POST)]).toEqual(['Title: a', true]);
});

test('undo right after a save was asked for takes no text from it, nor from the post', async () => {
	const { core, actions, open, type, state } = openEditor();
	open('Title', paragraph('a'));
	type(0, 'a1');
	const sent: unknown[] = [];
	const edits = core.getEntityRecordNonTransientEdits(...POST);
	const saving = actions.saveEntityRecord(
		'postType',
		'post',
		{ id: 1, ...edits },
		{
			__unstableFetch: async ({ data }) => {
				sent.push((data as { content: string }).content);
				return { id: 1, ...(data as object) };
			},
		},
	);
	actions.undo();
	await saving;
	expect(sent).toEqual([paragraph('a1')]);
	expect([state(), core.hasEditsForEntityRecord(...POST)]).toEqual(['Title: a', true]);
});

test('no save changes what is on the screen, whenever it comes and however it ends', async () => {
	for (let seed = 1; seed <= 200; seed++) {
		const random = createRandom(seed);
		const pause = async () => {
			for (let ticks = random.below(10); ticks > 0; ticks--) await undefined;
		};
		const { core, actions, blocks, open, shown, type, state } = openEditor();
		open('Title', paragraph('a'));
		const site = { id: 1, title: 'Title', content: paragraph('a') };
		let isReachable = () => random.chance(0.8);
		setFetchHandler(async () => {
			await pause();
			if (!isReachable()) throw new Error('No connection');
			return { ...site };
		});
		const save = () =>
			actions.saveEditedEntityRecord(...POST, {
				__unstableFetch: async ({ data }) => {
					await pause();
					if (!isReachable()) throw new Error('No connection');
					const answer = { ...Object.assign(site, data) };
					await pause();
					return answer;
				},
			});
		const saves: Promise<unknown>[] = [];
		const deeds = [
			() => type(0, random.pick(['a', 'a1', 'a2'])),
			() => actions.editEntityRecord(...POST, { title: random.pick(['Title', 'New']) }),
			() => blocks.__unstableMarkLastChangeAsPersistent(),
			() => actions.undo(),
			() => actions.redo(),
			() => saves.push(save()),
		];
		for (let round = 0; round < 20; round++) {
			random.pick(deeds)();
			const seen = state();
			await pause();
			expect(state(), `seed ${seed}`).toBe(seen);
		}
		const seen = state();
		await Promise.all(saves);
		isReachable = () => true;
		await save();
		expect(state(), `seed ${seed}`).toBe(seen);
		expect(core.hasEditsForEntityRecord(...POST), `seed ${seed}`).toBe(false);
		expect(site.content, `seed ${seed}`).toBe(serialize(shown()));
	}
});
