import { type Random, chooseSeeds, createRandom } from '@veltrane/blocks/testing/random';
import type { Block } from '@veltrane/blocks';
import { expect, test, vi } from 'vitest';
import { Doc, encodeStateAsUpdate } from 'yjs';
import type { EntityRecord } from '../entities/types';
import { POST, paragraph } from '../post-content/testing';
import {
	type Answer,
	type Editor,
	type Kept,
	Network,
	all,
	carryAll,
	createSite,
	openEditor,
	openPair,
	settle,
} from './testing';

/** Makes a random change in the post, as a user could make it. Returns the text that was deleted. */
function act(editor: Editor, random: Random, word: string): string {
	const { blocks, texts, textOf, setText, createBlock, listAll, batch, tree } = editor;
	if (random.chance(0.1)) {
		const title = editor.title();
		const [before, after] = random.chance(0.5) ? [`${word} `, ''] : ['', ` ${word}`];
		editor.setTitle(before + title + after);
		return '';
	}
	const create = (content: string) => createBlock('core/paragraph', { content });
	const choice = texts();
	const block = choice.length > 0 ? random.pick(choice) : undefined;
	if (!block || random.chance(0.05)) {
		blocks.insertBlock(createBlock('core/group', {}, [create(word)]));
		return '';
	}
	const text = textOf(block);
	/**
	 * The positions between words. Positions inside bold text are left out, as two people may have made the
	 * same word bold.
	 */
	const places = [0, ...[...text.matchAll(/ /g)].map(({ index }) => index), text.length].filter(
		(place) => {
			const before = text.slice(0, place);
			return before.split('<strong>').length === before.split('</strong>').length;
		},
	);
	const place = random.pick(places);
	const [before, after] = [text.slice(0, place), text.slice(place)];
	const { clientId } = block;
	const root = tree.getBlockRootClientId(clientId) ?? '';
	const groups = listAll().filter(({ name }) => name === 'core/group');
	// The view of a group block sets these settings, but there are no views in this test. Without settings, a
	// block can't contain others.
	groups.forEach((group) => blocks.updateBlockListSettings(group.clientId, {}));
	const index = tree.getBlockIndex(clientId);
	const next = choice.find((other) => other.clientId === tree.getBlockOrder(root)[index + 1]);

	const kind = random();
	if (kind < 0.5) {
		setText(block, `${before} ${word}${after}`);
	} else if (kind < 0.6) {
		const [gone = ''] = /[^ <>]+(?![^<]*>)/.exec(text) ?? [];
		setText(block, text.replace(gone, ''));
		return gone;
	} else if (kind < 0.67) {
		setText(block, text.replace(/(?<= |^)(\w+)(?= |$)/, '<strong>$1</strong>'));
	} else if (kind < 0.77) {
		batch(() => {
			setText(block, before);
			blocks.insertBlock(create(after), index + 1, root);
		});
	} else if (kind < 0.85 && next) {
		batch(() => {
			setText(block, `${text} ${textOf(next)}`);
			blocks.removeBlock(next.clientId);
		});
	} else if (kind < 0.95) {
		const target = random.chance(0.5) && groups.length > 0 ? random.pick(groups).clientId : '';
		const size = tree.getBlockOrder(target).length;
		blocks.moveBlocksToPosition([clientId], root, target, random.below(size + 1));
	} else {
		blocks.removeBlock(clientId);
		return text;
	}
	return '';
}

/**
 * Plays a session in which three people edit one post, save it and open their pages again, while somebody
 * else saves it from a phone. If the seed is even, all updates are delivered before and after each save, and
 * no word may appear twice. If it is odd, connections are slow and fail for a while, and no word may be lost.
 */
async function play(seed: number): Promise<void> {
	const random = createRandom(seed);
	vi.spyOn(Math, 'random').mockImplementation(createRandom(seed));
	const network = new Network();
	const { post, answerTo, wait, savePhone } = createSite(
		'one two three',
		'four five',
		'six seven eight nine',
	);
	const areClose = seed % 2 === 0;
	const names = ['Ann', 'Ben', 'Cay'];
	const kept = names.map((): Kept => new Map());
	const editors: Editor[] = [];
	const left = new Set('one two three four five six seven eight nine'.split(' '));
	const meet = async () => areClose && (await carryAll(network, random));
	async function open(who: number): Promise<void> {
		editors[who] = await openEditor(names[who]!, network, answerTo(who + 1), kept[who]);
		await settle();
		await meet();
	}
	async function save(editor: Editor, options?: object): Promise<void> {
		await meet();
		const saving = editor.save(options);
		if (areClose) await saving;
		await meet();
	}
	function write(editor: Editor, word: string): void {
		const gone = act(editor, random, word);
		if (all(editor).includes(word)) {
			left.add(word);
		}
		for (const each of left) {
			if (gone.includes(each)) {
				left.delete(each);
			}
		}
	}
	for (let step = 0; step < 150; step++) {
		wait(0.5);
		if (editors.length < names.length && step % 20 === 0) {
			await open(editors.length);
		}
		const who = random.below(editors.length);
		const editor = editors[who]!;
		const kind = random();
		if (kind < 0.48) {
			write(editor, `${names[who]}${step}x`);
		} else if (kind < 0.85) {
			network.carry(random);
		} else if (kind < 0.91) {
			await save(editor, { isAutosave: random.chance(0.5) });
		} else if (kind < 0.935) {
			await meet();
			// Waits until the editors' requests have ended. Before an editor saves the post, it asks the site
			// for changes, and it can't know of a change that a phone saves between these two requests.
			await settle();
			const content = post.content.raw.replace('</p>', ` Dan${step}x</p>`);
			if (content !== post.content.raw) left.add(`Dan${step}x`);
			await savePhone(content);
		} else if (kind < 0.96) {
			await meet();
			if (!areClose || random.chance(0.5)) await editor.save();
			await meet();
			network.leave(names[who]!);
			const other = editors[(who + 1) % editors.length]!;
			if (areClose && other !== editor) {
				// When an editor is opened again, it receives the post from the site before the updates of
				// the other editors. So another editor changes and perhaps saves the post in the meantime.
				for (let more = random.below(3); more > 0; more--) {
					write(other, `${names[who]}${step}y${more}x`);
				}
				wait(random.below(3));
				if (random.chance(0.8)) await other.save({ isAutosave: random.chance(0.5) });
			}
			await open(who);
		} else if (!areClose) {
			network[random.chance(0.4) ? 'lose' : 'meet'](names[who]!);
		}
		if (random.chance(0.3)) {
			await settle();
		}
	}
	names.forEach((name) => network.meet(name));
	await carryAll(network, random);
	const last = random.pick(editors);
	// A phone may have saved the post last. An editor asks the site for changes only when it has something to
	// save, so the title is changed.
	last.setTitle(`${last.title()} End`);
	await last.save();
	await carryAll(network, random);

	const stored = `${post.title.raw} ${post.content.raw}`;
	expect(editors.map(all)).toEqual(names.map(() => stored));
	expect(editors.map((editor) => editor.isDirty())).toEqual([false, false, false]);
	const count = (word: string) => stored.split(word).length - 1;
	const isRight = (word: string) => (areClose ? count(word) === 1 : count(word) > 0);
	expect([...left].filter((word) => !isRight(word))).toEqual([]);
}

test.each(chooseSeeds('1-20'))(
	'three people write in one post, and no word is lost (seed %i)',
	play,
);

/**
 * Plays a session in which two people type words letter by letter, and save the post without waiting for the
 * site's answers, while a phone saves it too. In the end, the post must contain each word once, and no
 * unfinished copy of it.
 */
async function playTyping(seed: number): Promise<void> {
	const random = createRandom(seed);
	vi.spyOn(Math, 'random').mockImplementation(createRandom(seed));
	const network = new Network();
	const { post, answer, wait, savePhone } = createSite('ann one ben two dan', 'ann2 ben2 dan2');
	const names = ['ann', 'ben'];
	const answers: (() => void)[] = [];
	const slow: Answer = async (options) => {
		const saved = await answer(options);
		if (options.data) await new Promise<void>((resolve) => answers.push(resolve));
		return saved;
	};
	const editors = [
		await openEditor('Ann', network, slow),
		await openEditor('Ben', network, slow),
	] as const;
	await carryAll(network, random);
	const wordsOf = (html: string) =>
		html
			.replace(/<[^>]*>/g, ' ')
			.match(/\S+/g)!
			.sort();
	const expected = wordsOf(post.content.raw);
	/** The words that Ann and Ben are typing at the moment. */
	const current = ['', ''];
	const saving = new Map<number, Promise<unknown>>();
	const replace = (editor: Editor, word: string, by: string) => {
		const isIt = new RegExp(`(?<= |^)${word}(?= |$)`);
		const block = editor.texts().find((each) => isIt.test(editor.textOf(each)))!;
		editor.setText(block, editor.textOf(block).replace(isIt, by));
	};
	for (let step = 0; step < 250; step++) {
		wait(0.1);
		const who = random.below(2);
		const editor = editors[who]!;
		const word = current[who]!;
		const kind = random();
		if (kind < 0.5 && word && random.chance(0.8)) {
			current[who] += random.pick([...'cdefghklmnorstuvw']);
			replace(editor, word, current[who]!);
		} else if (kind < 0.5) {
			const before = names[who]! + random.pick(['', '2']);
			expected.push(...(word ? [word] : []));
			current[who] = `${who}${step}x`;
			replace(editor, before, `${before} ${current[who]}`);
		} else if (kind < 0.6 && !saving.has(who)) {
			const save = editor.save({ isAutosave: random.chance(0.5) });
			saving.set(
				who,
				save.then(() => saving.delete(who)),
			);
		} else if (kind < 0.7 && answers.length > 0) {
			answers.splice(random.below(answers.length), 1)[0]!();
		} else if (kind < 0.73 && saving.size === 0) {
			expected.push(`dan${step}x`);
			await savePhone(post.content.raw.replace('dan', `dan${step}x dan`));
		}
		// Several updates are delivered in each step, as the connections between editors are faster than the
		// site.
		for (let more = 4; more > 0; more--) network.carry(random);
		if (random.chance(0.5)) await settle();
	}
	const finish = async () => {
		while (saving.size > 0) {
			await settle();
			answers.splice(0).forEach((arrive) => arrive());
		}
		await carryAll(network, random);
	};
	await finish();
	editors[0].setTitle('End');
	saving.set(
		0,
		editors[0].save().then(() => saving.delete(0)),
	);
	await finish();
	const all = [...expected, ...current.filter(Boolean)].sort();
	const found = [post.content.raw, ...editors.map((editor) => editor.html())].map(wordsOf);
	expect(found).toEqual([all, all, all]);
}

test.each(chooseSeeds('1-10'))(
	'two people type and save at once, and each word stands there once (seed %i)',
	playTyping,
);

/**
 * Plays a session in which two people edit a post at desks and save it, sometimes without new words. Two
 * others have the post open on phones. A phone always saves its whole copy, however old this is, and then
 * either continues with the copy or opens the post again. No word may be lost unless somebody has deleted it.
 */
async function playPhones(seed: number): Promise<void> {
	const random = createRandom(seed);
	vi.spyOn(Math, 'random').mockImplementation(createRandom(seed));
	const lines = ['ebb flood gulls cry', 'boats drift', 'nobody wakes until noon'];
	const { ann, ben, carry, post, wait, savePhone } = await openPair(...lines);
	const written = new Set(lines.join(' ').split(' '));
	const deleted = new Set<string>();
	const phones = [post.content.raw, post.content.raw].map((copy: string) => ({ copy }));
	const change = (text: string, word: string): string => {
		const words = text.split(' ');
		const at = random.below(words.length);
		const kind = random();
		const [gone = ''] = kind < 0.4 ? words.splice(at, 1) : [];
		if (gone) deleted.add(gone);
		if (kind > 0.2) {
			words.splice(at, 0, word);
			written.add(word);
		}
		return words.join(' ');
	};
	const saveDesk = async (title: string) => {
		const editor = random.pick([ann, ben]);
		// An editor asks the site for changes only when it has something to save, so the title is changed.
		editor.setTitle(title);
		wait(60);
		await editor.save();
		await carry();
	};
	for (let step = 0; step < 60; step++) {
		const kind = random();
		const editor = random.pick([ann, ben]);
		const phone = random.pick(phones);
		if (kind < 0.5) {
			const block = random.pick(editor.texts());
			editor.setText(block, change(editor.textOf(block), `desk${step}x`));
			await carry();
		} else if (kind < 0.75) {
			await saveDesk(`Boats ${step}`);
		} else if (kind < 0.85) {
			phone.copy = post.content.raw;
		} else {
			const texts = phone.copy.match(/(?<=<p>).*?(?=<\/p>)/g)!;
			const at = random.below(texts.length);
			texts[at] = change(texts[at]!, `phone${step}x`);
			if (random.chance(0.2)) {
				texts.splice(at, 0, `line${step}x`);
				written.add(`line${step}x`);
			}
			phone.copy = texts.map(paragraph).join('\n\n');
			wait(60);
			await savePhone(phone.copy);
			// A desk saves the post before the next phone does. Otherwise, that phone could remove words from
			// the site that no editor has received yet.
			await saveDesk(`Boats ${step}`);
		}
	}
	await saveDesk('End');
	const isLost = (word: string) => !deleted.has(word) && !post.content.raw.includes(word);
	expect([...written].filter(isLost)).toEqual([]);
}

test.each(chooseSeeds('1-10'))(
	'two phones save old copies of a post that two people write at desks, and no word is lost (seed %i)',
	playPhones,
);

type Change = (editor: Editor, first: Block, second: Block) => void;

const split =
	(...texts: string[]): Change =>
	({ batch, blocks, setText, createBlock }, first) =>
		batch(() => {
			const [kept, ...others] = texts.map((content) => createBlock('core/paragraph', { content }));
			setText(first, String(kept!.attributes.content));
			blocks.insertBlocks(others, 1);
		});

test.each<[string, Change, string[]]>([
	[
		'splits it',
		split('One morning', ' by the sea'),
		['One morning', ' by the lake, we', 'Good night'],
	],
	[
		'pastes into its middle',
		split('One morning, late', 'Two', 'in May by the sea'),
		['One morning, late', 'Two', 'in May by the lake, we', 'Good night'],
	],
	[
		'begins a paragraph behind it',
		split('One morning by the sea', ''),
		['One morning by the lake, we', '', 'Good night'],
	],
	[
		'joins the next one to it',
		({ batch, blocks, setText }, first, second) =>
			batch(() => {
				setText(first, 'One morning by the seaGood night');
				blocks.removeBlock(second.clientId);
			}),
		['One morning by the lake, weGood night'],
	],
	[
		'joins it to another one',
		({ batch, blocks, setText }, first, second) =>
			batch(() => {
				setText(second, 'Good nightOne morning by the sea');
				blocks.removeBlock(first.clientId);
			}),
		['Good nightOne morning by the lake, we'],
	],
	[
		'joins it to the next one, which stays',
		({ blocks }, first, second) =>
			// This is the change that the Backspace key makes at the beginning of the second block. The
			// second block remains, as it contains the caret.
			blocks.replaceBlocks([first.clientId, second.clientId], {
				...second,
				attributes: { content: 'One morning by the seaGood night' },
			}),
		['One morning by the lake, weGood night'],
	],
	[
		'makes something else of it',
		({ blocks, createBlock }, first) =>
			blocks.replaceBlock(
				first.clientId,
				createBlock('core/group', {}, [createBlock('core/paragraph', first.attributes)]),
			),
		['One morning by the lake, we', 'Good night'],
	],
	[
		'moves it',
		({ blocks }, first) => blocks.moveBlocksToPosition([first.clientId], '', '', 1),
		['Good night', 'One morning by the lake, we'],
	],
])(
	'whoever writes in a text while somebody %s goes on where its words are',
	async (_what, change, texts) => {
		const { ann, ben, carry } = await openPair('One morning by the sea', 'Good night');
		const [first, second] = ben.texts();
		change(ben, first!, second!);
		ann.setText(ann.texts()[0]!, 'One morning by the lake');
		ann.setText(ann.texts()[0]!, 'One morning by the lake, we');
		await carry();
		expect([ann, ben].map((editor) => editor.texts().map(editor.textOf))).toEqual([texts, texts]);
	},
);

test('words that somebody writes in the second half of a paragraph stay there, though another one splits it and has a phone’s text first', async () => {
	const { ann, ben, carry, post, wait, savePhone } = await openPair(
		'The harbour is quiet and the boats are still.',
		'Good night.',
	);
	split('The harbour', ' is quiet and the boats are still.')(ann, ann.texts()[0]!, ann.texts()[1]!);
	ben.setText(ben.texts()[0]!, 'The harbour is quiet and the old boats are still.');
	wait(60);
	await savePhone(post.content.raw.replace('night', 'night all'));
	await ann.save();
	await carry();
	const texts = ['The harbour', ' is quiet and the old boats are still.', 'Good night all.'];
	expect([ann, ben].map((editor) => editor.texts().map(editor.textOf))).toEqual([texts, texts]);
});

test('a text that somebody splits into equal halves is split for all', async () => {
	const { ann, ben, carry } = await openPair('ha!ha!');
	split('ha!', 'ha!')(ben, ben.texts()[0]!, ben.texts()[0]!);
	await carry();
	expect(ann.texts().map(ann.textOf)).toEqual(['ha!', 'ha!']);
});

test('a text that somebody pastes into a paragraph stands there once, though two have a phone’s text at the same moment', async () => {
	const { ann, ben, carry, post, wait, savePhone } = await openPair(
		'We found the old letter on the snow.',
		'Good night.',
	);
	const copy: string = post.content.raw;
	const pasted = ['We found the old letter and some butter', 'from the lighthouse on the snow.'];
	split(...pasted)(ann, ann.texts()[0]!, ann.texts()[1]!);
	await carry();
	wait(60);
	await savePhone(copy.replace('night', 'night all'));
	[ann, ben].forEach((editor, index) => editor.setTitle(`Boats ${index}`));
	await Promise.all([ann.save(), ben.save()]);
	await carry();
	const texts = [...pasted, 'Good night all.'];
	expect([ann, ben].map((editor) => editor.texts().map(editor.textOf))).toEqual([texts, texts]);
});

test('a text that somebody joins to another one in a group is in the group for all', async () => {
	const { ann, ben, carry } = await openPair('One morning');
	const { blocks, createBlock, setText } = ben;
	const inner = createBlock('core/paragraph', { content: ' by the sea' });
	blocks.insertBlock(createBlock('core/group', {}, [inner]));
	await carry();
	ben.batch(() => {
		setText(inner, 'One morning by the sea');
		blocks.removeBlock(ben.texts()[0]!.clientId);
	});
	await carry();
	expect(ben.shown()).toHaveLength(1);
	expect(ann.html()).toBe(ben.html());
});

test('a post with a block of an earlier version has nothing to save until somebody changes its blocks', async () => {
	const old = `<!-- vt:heading {"align":"right"} -->\n<h2 style="text-align:right">Quay</h2>\n<!-- /vt:heading -->`;
	const { ann, ben, carry, post } = await openPair(old, 'One');
	const stored = post.content.raw;
	const areDirty = () => [ann.isDirty(), ben.isDirty()];
	expect(areDirty()).toEqual([false, false]);
	ann.setTitle('Pier');
	await carry();
	await ben.save();
	await carry();
	expect([post.title.raw, post.content.raw, ...areDirty()]).toEqual(['Pier', stored, false, false]);
	ann.setText(ann.texts()[0]!, 'Two');
	await carry();
	expect(areDirty()).toEqual([true, true]);
});

test('two who write in the title at once keep each letter, and one save is enough for both', async () => {
	const { ann, ben, carry, post } = await openPair('Quay');
	ann.setTitle('Boats and the winter light');
	ben.setTitle('Notes on Boats');
	await carry();
	const title = 'Notes on Boats and the winter light';
	expect([ann.title(), ben.title()]).toEqual([title, title]);
	await ben.save();
	await carry();
	expect(post.title.raw).toBe(title);
	expect([ann.isDirty(), ben.isDirty()]).toEqual([false, false]);
	ann.setTitle('Tides');
	ann.setTitle(title);
	await carry();
	expect([ann.isDirty(), ben.isDirty()]).toEqual([false, false]);
});

test('a title keeps the blank before the next word, whoever saves what meanwhile', async () => {
	const { ann, ben, carry, post } = await openPair('Quay');
	ann.setTitle('Tides of the ');
	await carry();
	for (const editor of [ann, ben, ben]) {
		editor.setText(editor.texts()[0]!, `${editor.textOf(editor.texts()[0]!)}, quay`);
		await editor.save();
		await carry();
		expect([ann.title(), ann.isDirty(), ben.isDirty()]).toEqual(['Tides of the ', false, false]);
	}
	ann.setTitle('Tides of the north');
	await carry();
	await ben.save();
	await carry();
	expect([post.title.raw, ann.title()]).toEqual(['Tides of the north', 'Tides of the north']);
});

test('two who save while they can’t reach each other take nothing off the site, and have each word once', async () => {
	const { ann, ben, carry, network, post } = await openPair(
		'The boats are still.',
		'Nobody is awake.',
	);
	const written: string[] = [];
	for (const round of ['one', 'two']) {
		network.lose('Ben');
		for (const [index, editor] of [ann, ben, ann, ben].entries()) {
			const word = `${round}${index}`;
			written.push(word);
			const block = editor.texts()[index >> 1]!;
			editor.setText(block, `${editor.textOf(block)} ${word}`);
			await editor.save();
			expect(editor.isDirty()).toBe(false);
			expect(written.filter((each) => !post.content.raw.includes(each))).toEqual([]);
		}
		network.meet('Ben');
		await carry();
		expect(ann.html()).toBe(ben.html());
		expect(
			ann
				.html()
				.match(/(one|two)\d/g)!
				.toSorted(),
		).toEqual(written);
	}
	await ann.save();
	await carry();
	expect(post.content.raw).toBe(ben.html());
	expect([ann.isDirty(), ben.isDirty()]).toEqual([false, false]);
});

test('two who save at the same moment keep what the later save has taken off the site', async () => {
	const { ann, ben, carry, network, post } = await openPair(
		'The boats are still.',
		'Nobody is awake.',
	);
	network.lose('Ben');
	ann.setText(ann.texts()[0]!, 'The boats are still. Gulls?');
	ann.setTitle('Tides');
	ben.setText(ben.texts()[1]!, 'Nobody is awake yet.');
	await Promise.all([ann.save(), ben.save()]);
	expect(post.content.raw).not.toContain('Gulls');
	network.meet('Ben');
	await carry();
	await ann.save();
	await carry();
	const texts = ['The boats are still. Gulls?', 'Nobody is awake yet.'];
	expect(post).toMatchObject({
		title: { raw: 'Tides' },
		content: { raw: texts.map(paragraph).join('\n\n') },
	});
	expect([ann.isDirty(), ben.isDirty()]).toEqual([false, false]);
});

test('who saves a title alone leaves to the site what others have saved of the text, then and later', async () => {
	const { ann, ben, network, post } = await openPair('The boats are still.', 'Nobody is awake.');
	network.lose('Ben');
	ann.setText(ann.texts()[0]!, 'The boats are still at sea.');
	await ann.save();
	ben.setTitle('Tides');
	await ben.save();
	expect(ben.isDirty()).toBe(false);
	ben.setText(ben.texts()[1]!, 'Nobody is awake yet.');
	await ben.save();
	const texts = ['The boats are still at sea.', 'Nobody is awake yet.'];
	expect(post.content.raw).toBe(texts.map(paragraph).join('\n\n'));
});

test.each([
	['The wether is', 'wether', 'weather', ' fine.'],
	['Nobody rowws out today.', 'rowws', 'rows', ' Maybe.'],
	['The fish is very good.', ' very', '', ' Come.'],
	['The wind sings.', 'The wind sings.', 'And more. The tide', ' Well.'],
	['今天没有人滑船出海。', '滑', '划', ' 回家。'],
])(
	'whoever goes on behind "%s" keeps what a phone makes of "%s"',
	async (typed, from, to, more) => {
		const { ann, ben, carry, post, wait, savePhone } = await openPair('Still.', 'End.');
		const former = post.content.raw;
		ann.setText(ann.texts()[0]!, `Still. ${typed}`);
		wait(60);
		await ann.save({ isAutosave: true });
		wait(60);
		const isOld = from === typed;
		await savePhone((isOld ? former : post.content.raw).replace(isOld ? 'End.' : from, to));
		ann.setText(ann.texts()[0]!, `Still. ${typed}${more}`);
		wait(60);
		await ann.save({ isAutosave: true });
		await carry();
		const texts = isOld
			? [`Still. ${typed}${more}`, to]
			: [`Still. ${typed.replace(from, to)}${more}`, 'End.'];
		expect([ann, ben].map((editor) => editor.texts().map(editor.textOf))).toEqual([texts, texts]);
		expect(post.content.raw).toBe(ben.html());
	},
);

/**
 * Ann types the same lines in each case, and saves the post after each line. Then a phone saves the lines in
 * `phone`, and Ann adds the line "Late". `expected` contains the lines that the post has in the end.
 */
test.each<[what: string, phone: string[], expected: string[]]>([
	[
		'mends a word',
		['Ebb', 'The flood comes', 'Gulls', 'Slack watr, then'],
		['Ebb', 'The flood comes', 'Gulls', 'Slack watr, then', 'Late'],
	],
	[
		'deletes a line',
		['Ebb', 'Gulls', 'Slack watr, then'],
		['Ebb', 'Gulls', 'Slack watr, then', 'Late'],
	],
	[
		'writes a line',
		['Ebb', 'Teh flood comes', 'Pier', 'Gulls', 'Slack watr, then'],
		['Ebb', 'Teh flood comes', 'Pier', 'Gulls', 'Slack watr, then', 'Late'],
	],
	[
		'has not heard of the last lines',
		['Ebb', 'Teh flood comes', 'Pier'],
		['Ebb', 'Teh flood comes', 'Pier', 'Gulls', 'Slack watr, then', 'Late'],
	],
	[
		'has an old copy',
		['Ebb', 'Pier'],
		['Ebb', 'Pier', 'Teh flood comes', 'Gulls', 'Slack watr, then', 'Late'],
	],
	[
		'mends the last words',
		['Ebb', 'Teh flood comes', 'Gulls', 'Slack water, then'],
		['Ebb', 'Teh flood comes', 'Gulls', 'Slack water, then', 'Late'],
	],
])('a desk goes on with what a phone %s', async (_what, phone, expected) => {
	const { ann, ben, carry, post, wait, savePhone } = await openPair('Ebb');
	const add = async (text: string) => {
		ann.blocks.insertBlock(ann.createBlock('core/paragraph', { content: text }));
		wait(60);
		await ann.save({ isAutosave: true });
		await carry();
	};
	for (const text of ['Teh flood comes', 'Gulls', 'Slack watr, then']) await add(text);
	wait(60);
	await savePhone(phone.map(paragraph).join('\n\n'));
	await add('Late');
	expect(post.content.raw.match(/(?<=<p>).*?(?=<\/p>)/g)).toEqual(expected);
	expect([ann, ben].map((editor) => editor.texts().map(editor.textOf))).toEqual([
		expected,
		expected,
	]);
	expect([ann.isDirty(), ben.isDirty()]).toEqual([false, false]);
});

test.each<[what: string, before: string[], desk: string[], phone: string[], expected: string[]]>([
	[
		'mends two words, one of them the last',
		['The wether is bad. Nobody likes teh', 'End.'],
		['So: The wether is bad. Nobody likes teh', 'End.'],
		['The weather is bad. Nobody likes the', 'End.'],
		['So: The weather is bad. Nobody likes the', 'End.'],
	],
	[
		'deletes a word here and a line there',
		['The wind was very cold. We stay.', 'One two three.', 'End.'],
		['The wind was very cold. We stay. So.', 'One two three.', 'End.'],
		['The wind was cold. We stay.', 'End.'],
		['The wind was cold. We stay. So.', 'End.'],
	],
	[
		'deletes most of a paragraph',
		['One.', 'The wind was cold that day on the old pier. We went home.'],
		['One.', 'The wind was cold that day on the old pier. We went home. Late.'],
		['One.', 'We went home.'],
		['One.', 'We went home. Late.'],
	],
	[
		'deletes a line and mends a word of a similar one',
		['The wind is on the sea and the boat.', 'The boat is old and the sea teh same.'],
		['The wind is on the sea and the boat.', 'The boat is old and the sea teh same. Late.'],
		['The boat is old and the sea the same.'],
		['The boat is old and the sea the same. Late.'],
	],
	[
		'deletes a word that the desk has replaced',
		['Late gulls cry.', 'End.'],
		['Grey gulls cry.', 'End.'],
		['gulls cry.', 'End.'],
		['Grey gulls cry.', 'End.'],
	],
	[
		'adds a word, after a text has gone where another one was',
		['One.', 'Two.', 'End.'],
		['Two.', 'Three.', 'End.'],
		['One.', 'Two.', 'End now.'],
		['Two.', 'Three.', 'End now.'],
	],
	[
		'deletes the line that somebody goes on with',
		['One.', 'Two.', 'End.'],
		['One.', 'Two and more.', 'End.'],
		['One.', 'End.'],
		['One.', 'Two and more.', 'End.'],
	],
	[
		'adds a sentence in the same place',
		['The wind is up.'],
		['The wind is up. They go to sea.'],
		['The wind is up. We stay at home.'],
		['The wind is up. They go to sea. We stay at home.'],
	],
])(
	'what a desk hasn’t saved yet finds its place where a phone %s',
	async (_what, before, desk, phone, expected) => {
		const { ann, ben, carry, post, wait, savePhone } = await openPair(...before);
		ann.texts().forEach((block, index) => ann.setText(block, desk[index]!));
		await carry();
		wait(60);
		await savePhone(phone.map(paragraph).join('\n\n'));
		await ann.save();
		await carry();
		const stored = expected.map(paragraph).join('\n\n');
		expect([post.content.raw, ben.html()]).toEqual([stored, stored]);
	},
);

test('an autosave of one’s own draft is a save for all, and one of somebody else’s draft is none', async () => {
	const { ann, ben, carry, post, savePhone } = await openPair('Ebb', 'The flood comes');
	const autosave = { isAutosave: true };
	const stored = () => post.content.raw.match(/(?<=<p>).*?(?=<\/p>)/g);
	const fromPhone = ['Ebb', 'The flood comes at six'].map(paragraph).join('\n\n');
	await savePhone(fromPhone);
	ann.blocks.insertBlock(ann.createBlock('core/paragraph', { content: 'Slack' }), 1);
	await ann.save(autosave);
	expect(stored()).toEqual(['Ebb', 'Slack', 'The flood comes at six']);
	ann.setText(ann.texts()[1]!, 'Slack water');
	await carry();
	await ben.save(autosave);
	await carry();
	expect([ann.isDirty(), ben.isDirty()]).toEqual([true, true]);
	await ann.save();
	expect(stored()).toEqual(['Ebb', 'Slack water', 'The flood comes at six']);
});

test('what a site has of a save is known before its answer comes, without one, and where it has changed the text', async () => {
	const { post, answerTo } = createSite('Ebb');
	const network = new Network();
	const carry = () => carryAll(network, createRandom(1));
	type Saved = Awaited<ReturnType<Answer>>;
	let reply = async (saved: Saved) => saved;
	const site: Answer = async (options) => {
		const { content, ...data } = (options.data ?? {}) as EntityRecord;
		if (!content) return answerTo(1)(options);
		const changed = { ...data, content: content.replace(' onclick=""', '') };
		return reply(await answerTo(1)({ ...options, data: changed }));
	};
	const ann = await openEditor('Ann', network, site);
	const ben = await openEditor('Ben', network, answerTo(2));
	await carry();
	const add = async (editor: Editor, content: string) => {
		editor.blocks.insertBlock(editor.createBlock('core/paragraph', { content }));
		await carry();
	};
	let answer = () => {};
	reply = (saved) => new Promise((resolve) => (answer = () => resolve(saved)));
	await add(ann, 'Flood <b onclick="">now</b>');
	const saving = ann.save();
	await carry();
	await add(ben, 'Gulls');
	await ben.save();
	answer();
	await saving;
	reply = () => Promise.reject({ code: 'down' });
	await add(ann, 'Slack');
	await ann.save({ isAutosave: true });
	reply = async (saved) => saved;
	await add(ann, 'Pier');
	await ann.save();
	await carry();
	expect(post.content.raw.match(/(?<=<p>)\w+/g)).toEqual([
		'Ebb',
		'Flood',
		'Gulls',
		'Slack',
		'Pier',
	]);
	expect([ann.isDirty(), ben.isDirty(), ben.html()]).toEqual([false, false, ann.html()]);
});

test('what somebody writes as HTML is saved beside what others have saved who can’t be reached', async () => {
	const { ann, ben, carry, network, post } = await openPair(
		'The boats are still.',
		'Nobody is awake.',
	);
	network.lose('Ben');
	ann.setText(ann.texts()[0]!, 'The boats are still. So are we.');
	await ann.save();
	const content = ben.html().replace('awake', 'awake but the gulls');
	ben.actions.editEntityRecord(...POST, { content, blocks: undefined });
	await ben.save();
	const texts = ['The boats are still. So are we.', 'Nobody is awake but the gulls.'];
	expect(post.content.raw).toBe(texts.map(paragraph).join('\n\n'));
	network.meet('Ben');
	await carry();
	expect([ann, ben].map((editor) => editor.texts().map(editor.textOf))).toEqual([texts, texts]);
	// Ann changes a paragraph while Ben is editing the post as HTML.
	ben.actions.editEntityRecord(...POST, {
		content: ben.html().replace('gulls', 'old gulls'),
		blocks: undefined,
	});
	ann.setText(ann.texts()[1]!, 'Nobody is awake but the gulls. And we.');
	await ben.save();
	await carry();
	await ann.save();
	await carry();
	texts[1] = 'Nobody is awake but the old gulls. And we.';
	expect(post.content.raw).toBe(texts.map(paragraph).join('\n\n'));
	expect([ann.isDirty(), ben.isDirty()]).toEqual([false, false]);
});

test('a block without words is there for all once it is back, and once where a phone has changed it too', async () => {
	const spacer = '<!-- vt:spacer {"height":"20px"} /-->';
	const { ann, ben, carry, post, savePhone, wait } = await openPair('Ebb', spacer, 'Gulls');
	const block = ann.shown()[1]!;
	ann.blocks.removeBlock(block.clientId);
	await carry();
	ann.blocks.insertBlock(block, 1);
	await carry();
	expect(ben.shown()).toHaveLength(3);
	wait(60);
	await savePhone(post.content.raw.replace('20px', '30px'));
	ann.blocks.updateBlockAttributes(block.clientId, { height: '40px' });
	await ann.save();
	await carry();
	expect(ben.html().match(/\d+px/g)).toEqual(['40px']);
});

test('a save that the site refused holds back nothing that others write', async () => {
	const network = new Network();
	const random = createRandom(1);
	const { post, answer } = createSite('The boats are still.', 'Nobody is awake.');
	let isRefusing = true;
	const refusing: Answer = async (options) => {
		if (isRefusing && options.method === 'PUT') throw { code: 'down' };
		return answer(options);
	};
	const [ann, ben] = [
		await openEditor('Ann', network, refusing),
		await openEditor('Ben', network, answer),
	];
	await carryAll(network, random);
	ann.setText(ann.texts()[0]!, 'The boats are away.');
	await ann.save();
	for (const text of ['Nobody is', 'Nobody is asleep.']) {
		ben.setText(ben.texts()[1]!, text);
		await carryAll(network, random);
		expect(ann.texts().map(ann.textOf)).toEqual(['The boats are away.', text]);
	}
	isRefusing = false;
	await ann.save();
	expect(post.content.raw).toBe(ben.html());
});

test('a title that a browser has kept as a whole is still to be saved, and goes on letter by letter', async () => {
	const network = new Network();
	const random = createRandom(1);
	const { post, answer } = createSite('Quay');
	const stored = new Doc();
	stored.getMap('document').set('title', 'Boats at sea');
	const keep = () => new Map([['postType/Post--edit', encodeStateAsUpdate(stored)]]);
	const ann = await openEditor('Ann', network, answer, keep());
	const ben = await openEditor('Ben', network, answer);
	await carryAll(network, random);
	expect([ann.title(), ben.title()]).toEqual(['Boats at sea', 'Boats at sea']);
	ben.setTitle('Small boats at sea');
	await carryAll(network, random);
	ann.setTitle('Two small boats at sea');
	ben.setTitle('Small boats at sea, again');
	await carryAll(network, random);
	expect([ann.title(), ben.title()]).toEqual(Array(2).fill('Two small boats at sea, again'));
	await ann.save();
	expect(post.title.raw).toBe(ann.title());
});

test('words that weren’t saved at an earlier visit stand beside what others have saved since', async () => {
	const { post, answer, savePhone } = createSite(
		'The boats are still.',
		'Nobody is there.',
		'Good night.',
	);
	const kept: Kept = new Map();
	const first = await openEditor('Ann', new Network(), answer, kept);
	await settle();
	first.setText(first.texts()[0]!, 'The boats are still at sea.');
	const theirs = ['The boats are still.', 'Somebody is there.', 'A new line.', 'Good night.'];
	await savePhone(theirs.map(paragraph).join('\n\n'));

	const second = await openEditor('Ann', new Network(), answer, kept);
	await expect
		.poll(() => second.texts().map(second.textOf))
		.toEqual(['The boats are still at sea.', ...theirs.slice(1)]);
	expect(second.isDirty()).toBe(true);
	await second.save();
	expect(post.content.raw).toContain('A new line.');
});

test('a page that is opened anew while others write shows what isn’t saved as they have it, though a phone has saved', async () => {
	const { post, answerTo, savePhone } = createSite('Was it day?', 'The flood comes');
	const network = new Network();
	const random = createRandom(1);
	const kept: Kept = new Map();
	const ann = await openEditor('Ann', network, answerTo(1), kept);
	const ben = await openEditor('Ben', network, answerTo(2));
	await carryAll(network, random);
	ann.blocks.insertBlock(ann.createBlock('core/paragraph', { content: 'Who knows?' }), 0);
	ann.setText(ann.texts()[1]!, 'Was it day? Nobody knows.');
	await carryAll(network, random);
	await savePhone(post.content.raw.replace('comes', 'comes at six'));
	network.leave('Ann');
	const again = await openEditor('Ann', network, answerTo(1), kept);
	await settle();
	await carryAll(network, random);
	const texts = ['Who knows?', 'Was it day? Nobody knows.', 'The flood comes at six'];
	expect([again, ben].map((editor) => editor.texts().map(editor.textOf))).toEqual([texts, texts]);
});

const join: Change = ({ blocks, textOf }, first, second) =>
	blocks.replaceBlocks([first.clientId, second.clientId], {
		...first,
		attributes: { ...first.attributes, content: textOf(first) + textOf(second) },
	});

test.each<[what: string, phone: [from: string, to: string], act: Change, expected: string[]]>([
	['joins them to the line before', ['', ''], join, ['one twothree four word', 'five six']],
	[
		'splits their line',
		['', ''],
		({ blocks, createBlock, setText }, _first, second) => {
			setText(second, 'three');
			blocks.insertBlock(createBlock('core/paragraph', { content: 'four word' }), 2);
		},
		['one two', 'three', 'four word', 'five six'],
	],
	[
		'hears of a phone',
		['five six', 'five six seven'],
		join,
		['one twothree four word', 'five six seven'],
	],
])(
	'words that weren’t saved when somebody left stand once when they come back: their author %s and saves',
	async (_what, [from, to], act, expected) => {
		const { post, answerTo, savePhone, wait } = createSite('one two', 'three four', 'five six');
		const network = new Network();
		const random = createRandom(1);
		const kept: Kept = new Map();
		const ann = await openEditor('Ann', network, answerTo(1));
		await openEditor('Ben', network, answerTo(2), kept);
		await carryAll(network, random);
		ann.setText(ann.texts()[1]!, 'three four word');
		await carryAll(network, random);
		network.leave('Ben');
		wait(60);
		if (from) await savePhone(post.content.raw.replace(from, to));
		wait(60);
		const [first, second] = ann.texts();
		act(ann, first!, second!);
		await ann.save();
		const ben = await openEditor('Ben', network, answerTo(2), kept);
		await settle();
		await carryAll(network, random);
		const texts = [ann, ben].map((editor) => editor.texts().map(editor.textOf));
		expect(texts).toEqual([expected, expected]);
	},
);

test.each([
	['comes back', true],
	['comes for the first time', false],
])(
	'words that somebody writes who %s between a save and its answer stand once',
	async (_what, isBack) => {
		const { answerTo } = createSite('Nets along', 'Gulls');
		const network = new Network();
		const random = createRandom(1);
		const kept: Kept = new Map();
		let arrive = () => {};
		const ann = await openEditor('Ann', network, async (options) => {
			const answer = await answerTo(1)(options);
			if (options.method === 'PUT') await new Promise<void>((resolve) => (arrive = resolve));
			return answer;
		});
		await openEditor('Ben', network, answerTo(2), kept);
		await carryAll(network, random);
		ann.setText(ann.texts()[0]!, 'Nets along the');
		await carryAll(network, random);
		network.leave('Ben');
		ann.setText(ann.texts()[0]!, 'Nets along the wall');
		const saving = ann.save();
		await settle();
		network.lose('Ben');
		const ben = await openEditor('Ben', network, answerTo(2), isBack ? kept : undefined);
		await settle();
		ben.setText(ben.texts()[0]!, 'Nets along the old wall');
		network.meet('Ben');
		await carryAll(network, random);
		arrive();
		await saving;
		await carryAll(network, random);
		const texts = ['Nets along the old wall', 'Gulls'];
		expect([ann, ben].map((editor) => editor.texts().map(editor.textOf))).toEqual([texts, texts]);
	},
);

test('what somebody wrote before others came to their list stays, though those go back from there', async () => {
	const { ann, ben, carry, network, post, answerTo, savePhone, wait } = await openPair(
		'Ebb',
		'Pier',
	);
	ann.setText(ann.texts()[1]!, 'Old Pier');
	await carry();
	network.lose('Ann');
	wait(60);
	await savePhone(post.content.raw.replace('Ebb', 'Ebb at six'));
	network.lose('Cay');
	const cay = await openEditor('Cay', network, answerTo(3));
	await settle();
	cay.setText(cay.texts()[1]!, 'Pier and quay');
	network.meet('Cay');
	await carry();
	wait(60);
	await savePhone(post.content.raw.replace('six', 'seven'));
	await ann.save({ isAutosave: true });
	network.meet('Ann');
	await carry();
	const texts = ['Ebb at seven', 'Old Pier and quay'];
	expect([ann, ben, cay].map((editor) => editor.texts().map(editor.textOf))).toEqual(
		Array(3).fill(texts),
	);
});

test.each([
	['since a save', true],
	['that was never saved', false],
])(
	'the beginning of a word %s that somebody heard of isn’t left beside it when they come back',
	async (_what, isSaved) => {
		const { answerTo } = createSite('Ebb', 'Gulls');
		const network = new Network();
		const random = createRandom(1);
		const kept: Kept = new Map();
		const ann = await openEditor('Ann', network, answerTo(1));
		const ben = await openEditor('Ben', network, answerTo(2), kept);
		for (const text of ['Ebb gru', 'Ebb grum']) {
			ann.setText(ann.texts()[0]!, text);
			await carryAll(network, random);
			if (isSaved && text === 'Ebb gru') await ben.save();
			await carryAll(network, random);
		}
		network.leave('Ben');
		ann.setText(ann.texts()[0]!, 'Ebb grumbles');
		await ann.save();
		network.leave('Ann');
		const again = await openEditor('Ben', network, answerTo(2), kept);
		await settle();
		await carryAll(network, random);
		expect(again.texts().map(again.textOf)).toEqual(['Ebb grumbles', 'Gulls']);
	},
);

test.each<[what: string, own: string, theirs: string, expected: string]>([
	['a beginning', 'a fine day', 'about noon', 'a about day fine noon'],
	['the first word', 'the fine day', 'the late noon', 'day fine late noon the the'],
	['the last word', 'cry until noon', 'drift at noon', 'at cry drift noon noon until'],
	['one word for two', 'gulls cry for gulls', 'gulls', 'cry for gulls gulls'],
])(
	'what somebody has written stands beside what somebody else has written there, if they have only %s in common',
	async (_what, own, theirs, expected) => {
		const { answerTo } = createSite('Ebb', 'Gulls');
		const network = new Network();
		const random = createRandom(1);
		const kept: Kept = new Map();
		const ann = await openEditor('Ann', network, answerTo(1));
		const ben = await openEditor('Ben', network, answerTo(2), kept);
		await carryAll(network, random);
		network.lose('Ben');
		ben.setText(ben.texts()[0]!, `Ebb ${own}`);
		ann.setText(ann.texts()[0]!, `Ebb ${theirs}`);
		await ann.save();
		network.leave('Ann');
		network.leave('Ben');
		const again = await openEditor('Ben', network, answerTo(2), kept);
		await settle();
		await carryAll(network, random);
		const words = again.textOf(again.texts()[0]!).split(' ').slice(1);
		expect(words.sort().join(' ')).toBe(expected);
	},
);

test('a line that was split and joined stands once when who did that comes back, though somebody else has saved and left', async () => {
	const { answerTo } = createSite('one two three', 'Ebb');
	const network = new Network();
	const random = createRandom(1);
	const kept: Kept = new Map();
	const ann = await openEditor('Ann', network, answerTo(1));
	const ben = await openEditor('Ben', network, answerTo(2), kept);
	await carryAll(network, random);
	split('one', ' two three')(ben, ben.texts()[0]!, ben.texts()[1]!);
	await carryAll(network, random);
	await ben.save();
	join(ben, ben.texts()[0]!, ben.texts()[1]!);
	await carryAll(network, random);
	network.leave('Ben');
	ann.setText(ann.texts()[1]!, 'Ebb at six');
	await ann.save();
	network.leave('Ann');
	const again = await openEditor('Ben', network, answerTo(2), kept);
	await settle();
	await carryAll(network, random);
	expect(again.texts().map(again.textOf)).toEqual(['one two three', 'Ebb at six']);
});

test('words that weren’t saved stand once where who wrote them has gone on without somebody who brings them too', async () => {
	const { post, answerTo, savePhone, wait } = createSite('one two', 'Ebb');
	const network = new Network();
	const random = createRandom(1);
	const [annKept, benKept]: Kept[] = [new Map(), new Map()];
	await openEditor('Ann', network, answerTo(1), annKept);
	const ben = await openEditor('Ben', network, answerTo(2), benKept);
	await carryAll(network, random);
	ben.setText(ben.texts()[0]!, 'one three two');
	await carryAll(network, random);
	network.leave('Ann');
	ben.setText(ben.texts()[0]!, 'one three four two');
	wait(60);
	await savePhone(post.content.raw.replace('Ebb', 'Flood'));
	network.leave('Ben');
	const editors = [await openEditor('Ben', network, answerTo(2), benKept)];
	await settle();
	network.lose('Ann');
	editors.push(await openEditor('Ann', network, answerTo(1), annKept));
	await settle();
	network.meet('Ann');
	await carryAll(network, random);
	const texts = ['one three four two', 'Flood'];
	expect(editors.map((editor) => editor.texts().map(editor.textOf))).toEqual([texts, texts]);
});

test('words that nobody has heard of stay when their author comes back, though the others have gone on and are there before the site is', async () => {
	const { post, answerTo, savePhone, wait } = createSite('Ebb', 'Gulls', 'Pier');
	const network = new Network();
	const random = createRandom(1);
	const kept: Kept = new Map();
	const ann = await openEditor('Ann', network, answerTo(1), kept);
	const ben = await openEditor('Ben', network, answerTo(2));
	await carryAll(network, random);
	ben.setText(ben.texts()[0]!, 'Ebb at six');
	await carryAll(network, random);
	network.lose('Ann');
	ann.setText(ann.texts()[1]!, 'Gulls cry');
	network.leave('Ann');
	wait(60);
	await savePhone(post.content.raw.replace('Pier', 'Old Pier'));
	await ben.save();
	let arrive = () => {};
	const arrived = new Promise<void>((resolve) => (arrive = resolve));
	const again = await openEditor(
		'Ann',
		network,
		async (options) => {
			await arrived;
			return answerTo(1)(options);
		},
		kept,
	);
	await settle();
	await carryAll(network, random);
	arrive();
	await settle();
	await carryAll(network, random);
	const texts = ['Ebb at six', 'Gulls cry', 'Old Pier'];
	expect([again, ben].map((editor) => editor.texts().map(editor.textOf))).toEqual([texts, texts]);
});

test('words that somebody has put elsewhere before they left stay, though others go on who hadn’t heard of that', async () => {
	const { ann, ben, carry, network, post, answerTo, savePhone, wait } = await openPair(
		'one two',
		'three',
		'Pier',
	);
	const cay = await openEditor('Cay', network, answerTo(3));
	ann.setText(ann.texts()[2]!, 'Pier at six');
	await carry();
	network.lose('Ann');
	ben.setText(ben.texts()[0]!, 'one');
	ben.setText(ben.texts()[1]!, 'three two');
	await carry();
	network.leave('Ben');
	wait(60);
	await savePhone(post.content.raw.replace('Pier', 'Old Pier'));
	await ann.save();
	network.meet('Ann');
	await carry();
	const texts = [ann, cay].map((editor) => editor.texts().map(editor.textOf).join(' '));
	expect(texts.map((text) => text.includes('two'))).toEqual([true, true]);
});

test('words that somebody goes on with stand once, though who follows to the next list has heard of some', async () => {
	const { ann, ben, carry, network, post, answerTo, savePhone, wait } = await openPair(
		'Ebb',
		'Pier',
	);
	const cay = await openEditor('Cay', network, answerTo(3));
	ann.setText(ann.texts()[1]!, 'Pier at noon');
	await carry();
	network.lose('Ann');
	ben.setText(ben.texts()[0]!, 'Ebb six');
	await carry();
	network.lose('Cay');
	ben.setText(ben.texts()[0]!, 'Ebb at six');
	wait(60);
	await savePhone(post.content.raw.replace('Pier', 'Old Pier'));
	await ann.save();
	for (const name of ['Ann', 'Cay']) network.meet(name);
	await carry();
	const texts = ['Ebb at six', 'Old Pier at noon'];
	expect([ann, ben, cay].map((editor) => editor.texts().map(editor.textOf))).toEqual(
		Array(3).fill(texts),
	);
});

test.each([
	['stays away', false],
	['comes back', true],
])(
	'a word stays that was saved in the moment in which somebody else saved who knew only its neighbours, and who %s',
	async (_what, isBack) => {
		const { ann, ben, carry, network, post, answerTo, wait } = await openPair('Ebb', 'Pier');
		let arrive = () => {};
		const arrived = new Promise<void>((resolve) => (arrive = resolve));
		const cay = await openEditor('Cay', network, async (options) => {
			if (options.method === 'PUT') await arrived;
			return answerTo(3)(options);
		});
		ann.setText(ann.texts()[0]!, 'Ebb at six in the morning');
		await carry();
		network.lose('Cay');
		ben.setText(ben.texts()[1]!, 'Pier gulls');
		await carry();
		cay.setText(cay.texts()[1]!, 'Old Pier');
		wait(60);
		const saving = cay.save();
		await settle();
		await ann.save();
		wait(1);
		arrive();
		await saving;
		wait(60);
		ann.setText(ann.texts()[0]!, 'Ebb at six in the morning, then');
		await ann.save();
		if (isBack) network.meet('Cay');
		await carry();
		await ann.save();
		expect(post.content.raw).toContain('gulls');
	},
);

test.each([4, 60])(
	'a phone that had the post open while a desk saved %i times takes nothing off',
	async (saves) => {
		const { ann, ben, carry, post, savePhone, wait } = await openPair('Ebb', 'Pier');
		let text = 'Ebb';
		let opened = '';
		for (let count = -40; count < saves; count++) {
			if (count === 0) opened = post.content.raw;
			text += ` word${count + 40}`;
			ann.setText(ann.texts()[0]!, text);
			wait(60);
			await ann.save({ isAutosave: true });
			await carry();
		}
		wait(60);
		await savePhone(opened.replace('Pier', 'Old Pier'));
		await ben.save();
		ben.setTitle('Tides');
		await ben.save();
		await carry();
		const texts = [text, 'Old Pier'];
		expect([ann, ben].map((editor) => editor.texts().map(editor.textOf))).toEqual([texts, texts]);
	},
);

test('a phone’s old copy takes nothing off that a desk has saved, though the last save there had no new words', async () => {
	const { ann, carry, post, savePhone, wait } = await openPair('Ebb one', 'Gulls');
	const opened = post.content.raw;
	ann.setText(ann.texts()[0]!, 'Ebb one two three');
	for (const title of ['Tides', 'Low tides', 'Late tides']) {
		ann.setTitle(title);
		wait(60);
		if (title === 'Late tides') await savePhone(opened.replace('Gulls', 'Gulls cry'));
		await ann.save();
		await carry();
	}
	expect(ann.texts().map(ann.textOf)).toEqual(['Ebb one two three', 'Gulls cry']);
});

test('a saved sentence stays, though a phone that never had it writes many of its small words', async () => {
	const { ann, carry, post, savePhone, wait } = await openPair('Ebb');
	const opened = post.content.raw;
	const saved = 'Ebb. The shop in the harbour is open until six in the evening.';
	ann.setText(ann.texts()[0]!, saved);
	wait(60);
	await ann.save();
	const written =
		'In the night it rains, and the street is wet. In the morning the sun is out, and we open all the windows.';
	wait(60);
	await savePhone([opened, paragraph(written)].join('\n\n'));
	ann.setTitle('Tides');
	await ann.save();
	await carry();
	expect(ann.texts().map(ann.textOf)).toEqual([saved, written]);
});

test('a new line stands once that its author has saved out of reach', async () => {
	const { ann, ben, carry, network, answerTo, wait } = await openPair('Ebb');
	const kept: Kept = new Map();
	await openEditor('Cay', network, answerTo(3), kept);
	ann.setText(ann.texts()[0]!, 'Ebb at six');
	await carry();
	network.leave('Cay');
	ann.blocks.insertBlock(ann.createBlock('core/paragraph', { content: 'Gulls' }));
	ann.setText(ann.texts()[1]!, 'Gulls at sea');
	await carry();
	network.lose('Ann');
	wait(60);
	await ann.save();
	const cay = await openEditor('Cay', network, answerTo(3), kept);
	await settle();
	await carry();
	const texts = ['Ebb at six', 'Gulls at sea'];
	expect([ben, cay].map((editor) => editor.texts().map(editor.textOf))).toEqual([texts, texts]);
});

test('a line that was split at a desk stands once when a phone saves', async () => {
	const { ann, ben, carry, post, savePhone, wait } = await openPair('one two', 'Ebb');
	split('one', ' two')(ann, ann.texts()[0]!, ann.texts()[1]!);
	wait(60);
	await ann.save();
	wait(60);
	await savePhone(post.content.raw.replace('Ebb', 'Flood'));
	ann.setTitle('Tides');
	await ann.save();
	await carry();
	const texts = ['one', ' two', 'Flood'];
	expect([ann, ben].map((editor) => editor.texts().map(editor.textOf))).toEqual([texts, texts]);
});

test('a line that was split stands once where somebody joins it again who can’t hear of a phone', async () => {
	const { ann, ben, carry, network, post, savePhone, wait } = await openPair('one two', 'Ebb');
	split('one', ' two')(ann, ann.texts()[0]!, ann.texts()[1]!);
	await carry();
	network.lose('Ben');
	join(ben, ben.texts()[0]!, ben.texts()[1]!);
	wait(60);
	await savePhone(post.content.raw.replace('Ebb', 'Flood'));
	await ann.save({ isAutosave: true });
	network.meet('Ben');
	await carry();
	const texts = ['one two', 'Flood'];
	expect([ann, ben].map((editor) => editor.texts().map(editor.textOf))).toEqual([texts, texts]);
});

test('words that two browsers have kept unsaved stand once, though a phone has saved since and both open the post at once', async () => {
	const { post, answerTo, savePhone } = createSite('Ebb', 'The flood comes');
	const random = createRandom(1);
	const [annKept, benKept]: Kept[] = [new Map(), new Map()];
	const open = async (network: Network) => {
		const ann = await openEditor('Ann', network, answerTo(1), annKept);
		const ben = await openEditor('Ben', network, answerTo(2), benKept);
		return [ann, ben] as const;
	};
	const before = new Network();
	const [first] = await open(before);
	await carryAll(before, random);
	first.setText(first.texts()[0]!, 'Ebb at noon');
	first.blocks.insertBlock(first.createBlock('core/paragraph', { content: 'Gulls' }), 1);
	await carryAll(before, random);
	await savePhone(post.content.raw.replace('comes', 'comes at six'));

	const network = new Network();
	const [ann, ben] = await open(network);
	await settle();
	await carryAll(network, random);
	const texts = ['Ebb at noon', 'Gulls', 'The flood comes at six'];
	expect([ann, ben].map((editor) => editor.texts().map(editor.textOf))).toEqual([texts, texts]);
});

test.each([
	['Ann alone has heard of the phone', false],
	['both have', true],
])(
	'a word that somebody is typing stands once, though a phone saves meanwhile: %s',
	async (_who, both) => {
		const { ann, ben, carry, post, wait, savePhone } = await openPair('Ebb', 'Then we rise.');
		ben.setText(ben.texts()[1]!, 'Then we grumb rise.');
		await carry();
		wait(60);
		await savePhone(post.content.raw.replace('Ebb', 'Flood'));
		wait(60);
		await ann.save({ isAutosave: true });
		ben.setText(ben.texts()[1]!, 'Then we grumble rise.');
		if (both) await ben.save({ isAutosave: true });
		await carry();
		const texts = ['Flood', 'Then we grumble rise.'];
		expect([ann, ben].map((editor) => editor.texts().map(editor.textOf))).toEqual([texts, texts]);
	},
);

test('a page that is opened anew shows what a phone had saved before the last save from there', async () => {
	const { post, answer, savePhone } = createSite('Ebb', 'The flood comes');
	const kept: Kept = new Map();
	const first = await openEditor('Ann', new Network(), answer, kept);
	await settle();
	const fromPhone = ['Ebb', 'The flood comes at six'].map(paragraph).join('\n\n');
	await savePhone(fromPhone);
	first.setText(first.texts()[0]!, 'Ebb at noon');
	await first.save();

	const second = await openEditor('Ann', new Network(), answer, kept);
	const texts = ['Ebb at noon', 'The flood comes at six'];
	await expect.poll(() => second.texts().map(second.textOf)).toEqual(texts);
	expect(second.isDirty()).toBe(false);
	expect(post.content.raw).toBe(second.html());
});

test('each letter goes to the others alone, and leaves their blocks as they are', async () => {
	const { ann, ben, carry, network } = await openPair(
		...Array.from({ length: 200 }, (_, index) => `Line ${index}`),
	);
	const before = ben.shown();
	ann.setText(ann.texts()[0]!, 'Line 0!');
	await carry();
	const after = ben.shown();
	expect(ben.textOf(after[0]!)).toBe('Line 0!');
	expect(after[0]!.clientId).toBe(before[0]!.clientId);
	expect(after.slice(1).every((block, index) => block === before[index + 1])).toBe(true);

	const sizes: number[] = [];
	network.onUpdate = (update) => void sizes.push(update.length);
	ann.setText(ann.texts()[0]!, 'Line 0!!');
	expect(Math.max(...sizes)).toBeLessThan(100);
});

test('who reads the post is published by whoever chose it, and by nobody who saves a word meanwhile', async () => {
	const { ann, ben, carry, post } = await openPair('The boats are still.');
	ann.actions.editEntityRecord(...POST, { status: 'publish', password: 'hunter2' });
	await carry();
	ben.setText(ben.texts()[0]!, 'The boats');
	await ben.save();
	await carry();
	expect(post.status).toBe('draft');
	await ann.save();
	expect(post).toMatchObject({ status: 'publish', password: 'hunter2' });
});

test('who saves sends nothing that somebody else has chosen, but the notes to the text that both write', async () => {
	const { ann, ben, carry, network, post } = await openPair('The boats are still.');
	ann.actions.editEntityRecord(...POST, { meta: { mood: 'calm' }, slug: 'boats' });
	const footnotes = '[{"id":"a","content":"Since May."}]';
	const anchor = '<sup data-fn="a" class="fn"><a href="#a" id="a-link">1</a></sup>';
	ben.actions.editEntityRecord(...POST, { meta: { footnotes, mood: 'wild' }, sticky: true });
	for (const [field, value] of Object.entries({ author: 2, status: 'publish' })) {
		network.getFields('Ben').set(field, value);
	}
	ben.setText(ben.texts()[0]!, `The boats are still.${anchor}`);
	await carry();
	ann.setText(ann.texts()[0]!, `The boats${anchor}`);
	await ann.save();
	const meta = { mood: 'calm', footnotes };
	expect(post).toMatchObject({ slug: 'boats', author: 1, status: 'draft', meta });
	expect(post).not.toHaveProperty('sticky');
	await carry();
	await ben.save();
	expect(post).toMatchObject({ slug: 'boats', sticky: true, meta: { mood: 'wild', footnotes } });
});

test.each<[what: string, before: string, desk: string, phone: string]>([
	[
		'mends the same typing error',
		'Teh boats are still',
		'The boats are still today',
		'The boats are still',
	],
	[
		'deletes the same sentence',
		'The boats are still. This is a dull sentence.',
		'The boats are still. Gulls cry.',
		'The boats are still.',
	],
	[
		'mends the same typing error, and has the word somewhere else',
		'Teh gulls cry. Boats and',
		'The gulls cry. Boats and gulls',
		'The gulls cry. Boats and',
	],
])(
	'a saved word stays that a phone with an old copy has never received, though the phone %s',
	async (_what, before, desk, phone) => {
		const { ann, ben, carry, post, savePhone, wait } = await openPair(before, 'End.');
		ann.setText(ann.texts()[0]!, desk);
		wait(60);
		await ann.save();
		await carry();
		wait(60);
		await savePhone([phone, 'End.'].map(paragraph).join('\n\n'));
		ben.setText(ben.texts()[1]!, 'The end.');
		await ben.save();
		await carry();
		expect(post.content.raw).toBe([desk, 'The end.'].map(paragraph).join('\n\n'));
	},
);

test.each<[what: string, unsaved: string, act: Change, expected: string[]]>([
	[
		'corrects it',
		'',
		({ setText, texts }, _first, second) => {
			setText(second, 'The terns were awake at six.');
			setText(texts()[2]!, 'The pier is quite far.');
		},
		['Ebb', 'The terns were awake at six.', 'The pier is quite far.'],
	],
	[
		'corrects it, while the author goes on',
		' Boats drift.',
		({ setText }, _first, second) => setText(second, 'The terns were awake at six.'),
		['Ebb', 'The terns were awake at six. Boats drift.', 'The pier is very far.'],
	],
	[
		'joins it to another one',
		'',
		join,
		['EbbThe gulls were awake at six.', 'The pier is very far.'],
	],
	[
		'makes a heading of it',
		'',
		({ blocks, createBlock }, _first, { clientId, attributes }) =>
			blocks.replaceBlock(clientId, createBlock('core/heading', attributes)),
		['Ebb', 'The pier is very far.'],
	],
	[
		'deletes it',
		'',
		({ blocks }, _first, second) => blocks.removeBlock(second.clientId),
		['Ebb', 'The pier is very far.'],
	],
])(
	'what somebody has saved and left stands once where somebody who hadn’t heard of it %s',
	async (_what, unsaved, act, expected) => {
		const { answerTo, wait } = createSite('Ebb', 'The pier is far.');
		const network = new Network();
		const random = createRandom(1);
		const kept: Kept[] = [new Map(), new Map()];
		const open = async (who: number) => {
			const editor = await openEditor(`${who}`, network, answerTo(who + 1), kept[who]);
			await settle();
			await carryAll(network, random);
			return editor;
		};
		const first = await open(0);
		const ben = await open(1);
		first.setTitle('Tides');
		await first.save();
		await carryAll(network, random);
		network.leave('0');
		const content = 'The gulls were awake at six.';
		ben.blocks.insertBlock(ben.createBlock('core/paragraph', { content }), 1);
		ben.setText(ben.texts()[2]!, 'The pier is very far.');
		wait(60);
		await ben.save();
		ben.setText(ben.texts()[1]!, content + unsaved);
		network.leave('1');
		wait(60);
		const ann = await open(0);
		act(ann, ann.texts()[0]!, ann.texts()[1]!);
		await ann.save();
		const again = await open(1);
		const texts = [ann, again].map((editor) => editor.texts().map(editor.textOf));
		expect(texts).toEqual([expected, expected]);
	},
);

test('a paragraph stays that its author has joined to another one, though somebody corrects it who hadn’t heard of that', async () => {
	const { ann, ben, carry, network, wait } = await openPair(
		'Ebb.',
		'The gulls were awake.',
		'Pier',
	);
	ann.setTitle('Tides');
	await ann.save();
	await carry();
	network.lose('Ben');
	join(ben, ben.texts()[0]!, ben.texts()[1]!);
	wait(60);
	await ben.save();
	wait(60);
	ann.setText(ann.texts()[2]!, 'Old Pier');
	await ann.save();
	ann.setText(ann.texts()[0]!, 'Ebb.The terns were awake.');
	await ann.save();
	network.meet('Ben');
	await carry();
	const texts = ['Ebb.The terns were awake.', 'Old Pier'];
	expect([ann, ben].map((editor) => editor.texts().map(editor.textOf))).toEqual([texts, texts]);
});

test('words stay that somebody has put into a paragraph of their own, though somebody else has split the same one elsewhere', async () => {
	const sentences = ['The ebb is late.', ' Gulls cry on the pier.', ' Nobody likes the cold wind.'];
	const { post, answerTo, savePhone, wait } = createSite(sentences.join(''), 'Ebb');
	const network = new Network();
	const random = createRandom(1);
	const kept: Kept = new Map();
	const open = async (name: string, user: number, documents?: Kept) => {
		const editor = await openEditor(name, network, answerTo(user), documents);
		await settle();
		await carryAll(network, random);
		return editor;
	};
	const opened = post.content.raw;
	const ann = await open('Ann', 1, kept);
	const [first, ...others] = sentences;
	split(first + others[0]!, others[1]!)(ann, ann.texts()[0]!, ann.texts()[1]!);
	await ann.save();
	network.leave('Ann');
	wait(60);
	await savePhone(opened.replace('Ebb', 'Flood'));
	const ben = await open('Ben', 2);
	split(first!, others.join(''))(ben, ben.texts()[0]!, ben.texts()[1]!);
	wait(60);
	await ben.save();
	network.lose('Ben');
	const again = await open('Ann', 1, kept);
	network.meet('Ben');
	await carryAll(network, random);
	const count = (sentence: string) => ben.html().split(sentence.trim()).length - 1;
	expect([again.html(), ...sentences.map(count)]).toEqual([ben.html(), 1, 1, 1]);
});

test.each<[what: string, before: string[], act: Change, undo: Change, order: string[]]>([
	['split', ['one two', 'Ebb'], split('one', ' two'), join, ['Dan', 'Ann']],
	['joined', ['one', ' two', 'Ebb'], join, split('one', ' two'), ['Ann', 'Dan']],
])(
	'words stay that somebody has %s and saved, though somebody undoes that who has it only from the site',
	async (_what, before, act, undo, order) => {
		const { ann, carry, network, answerTo, wait } = await openPair(...before);
		network.leave('Ben');
		act(ann, ann.texts()[0]!, ann.texts()[1]!);
		wait(60);
		await ann.save();
		network.lose('Ann');
		const cay = await openEditor('Cay', network, answerTo(3));
		const dan = await openEditor('Dan', network, answerTo(4));
		await carry();
		cay.setTitle('Tides');
		await carry();
		network.lose('Dan');
		undo(dan, dan.texts()[0]!, dan.texts()[1]!);
		for (const name of order) {
			network.meet(name);
			await carry();
		}
		const texts = [ann, cay, dan].map((editor) => editor.texts().map(editor.textOf));
		expect(texts).toEqual([before, before, before]);
	},
);

test.each([' four five', ' five'])(
	'"%s" stays where two people have put it into a paragraph of its own and a third one has joined it again',
	async (moved) => {
		const text = 'one two three four five';
		const { ann, ben, carry, network, answerTo, wait } = await openPair(text, 'Ebb');
		network.lose('Ben');
		for (const editor of [ann, ben]) {
			const [first, second] = editor.texts();
			split(text.replace(moved, ''), moved)(editor, first!, second!);
		}
		wait(60);
		await ann.save();
		network.leave('Ann');
		const cay = await openEditor('Cay', network, answerTo(3));
		await settle();
		join(cay, cay.texts()[0]!, cay.texts()[1]!);
		network.meet('Ben');
		await carry();
		const texts = [text, 'Ebb'];
		expect([ben, cay].map((editor) => editor.texts().map(editor.textOf))).toEqual([texts, texts]);
	},
);

test('a phone corrects an error that two saves have, though the phone’s text is as similar to one as to the other', async () => {
	const { ann, ben, carry, savePhone, wait } = await openPair('Ebb');
	for (const text of ['Teh boats are in w', 'Teh boats are in wat']) {
		ann.setText(ann.texts()[0]!, text);
		wait(60);
		await ann.save({ isAutosave: true });
		await carry();
	}
	wait(60);
	await savePhone(paragraph('The boats are in water'));
	ann.setTitle('Tides');
	await ann.save();
	await carry();
	const texts = ['The boats are in water'];
	expect([ann, ben].map((editor) => editor.texts().map(editor.textOf))).toEqual([texts, texts]);
});

test('who deletes a paragraph takes no words from another one that a phone has written in its place', async () => {
	const { ann, ben, carry, savePhone, wait } = await openPair('Ebb', 'The gulls of the pier.');
	ann.blocks.removeBlock(ann.texts()[1]!.clientId);
	await carry();
	wait(60);
	const texts = ['Ebb', 'The boats of the harbour are late today.'];
	await savePhone(texts.map(paragraph).join('\n\n'));
	await ann.save();
	await carry();
	expect([ann, ben].map((editor) => editor.texts().map(editor.textOf))).toEqual([texts, texts]);
});

test.each<[what: string, joined: string, phone: string, expected: string[]]>([
	[
		'goes on with it',
		'The gulls cry.',
		'The gulls cry. Boats drift.',
		['Ann says that each ship was still out The gulls cry. Boats drift.'],
	],
	[
		'goes on with it before a word is added',
		'The grey gulls cry.',
		'The gulls cry. Boats drift, and nobody wakes until noon.',
		[
			'Ann says that each ship was still out The grey gulls cry.',
			' Boats drift, and nobody wakes until noon.',
		],
	],
	[
		'writes another one',
		'The gulls cry.',
		'The boats cry all night at the pier.',
		[
			'Ann says that each ship was still out The gulls cry.',
			'The boats cry all night at the pier.',
		],
	],
])(
	'who joins a short paragraph to a long one has its words once, though a phone %s',
	async (_what, joined, phone, expected) => {
		const first = 'Ann says that each ship was still out';
		const { ann, ben, carry, savePhone, wait } = await openPair(first, 'The gulls cry.');
		ann.setText(ann.texts()[0]!, `${first} ${joined}`);
		ann.blocks.removeBlock(ann.texts()[1]!.clientId);
		await carry();
		wait(60);
		await savePhone([first, phone].map(paragraph).join('\n\n'));
		await ann.save();
		await carry();
		const texts = [ann, ben].map((editor) => editor.texts().map(editor.textOf));
		expect(texts).toEqual([expected, expected]);
	},
);

const [LETTERS, GARDEN] = ['We had letters from all our friends.', ' The old garden needs water.'];

test.each([
	['joined', [LETTERS, GARDEN], [LETTERS + GARDEN]],
	['split', [LETTERS + GARDEN], [LETTERS, GARDEN]],
])(
	'a phone’s corrections find their place, though a desk has %s the paragraph since the phone opened the post',
	async (what, before, after) => {
		for (const word of ['letters', 'garden']) {
			const misspell = (text: string) => text.replace(word, 'tset');
			const { ann, ben, carry, post, savePhone, wait } = await openPair(
				...before.map(misspell),
				'Ebb',
			);
			const opened = post.content.raw;
			const act = what === 'joined' ? join : split(...after.map(misspell));
			act(ann, ann.texts()[0]!, ann.texts()[1]!);
			await carry();
			wait(60);
			await savePhone(opened.replace('tset', word));
			await ann.save();
			await carry();
			const texts = [...after, 'Ebb'];
			expect([ann, ben].map((editor) => editor.texts().map(editor.textOf))).toEqual([texts, texts]);
		}
	},
);

test('a word that was saved while its author was typing it out of reach stands once', async () => {
	const { ann, ben, carry, network, wait } = await openPair('Ebb');
	const content = 'The gulls on the pier were aw';
	ben.blocks.insertBlock(ben.createBlock('core/paragraph', { content }));
	await carry();
	network.lose('Ben');
	wait(60);
	await ann.save();
	ben.setText(ben.texts()[1]!, `${content}ake.`);
	wait(60);
	await ben.save();
	network.meet('Ben');
	await carry();
	const texts = ['Ebb', `${content}ake.`];
	expect([ann, ben].map((editor) => editor.texts().map(editor.textOf))).toEqual([texts, texts]);
});

test.each([
	['The gulls were awake before six. Boats drift.', ' Boats drift.'],
	['Late gulls were awake before noon.', 'Late noon.'],
])(
	'what somebody adds to a paragraph that a phone joins to another one doesn’t bring it back: "%s"',
	async (text, left) => {
		const lines = ['The ebb comes at six in the morning.', 'The gulls were awake before six.'];
		const { ann, ben, carry, savePhone, wait } = await openPair(...lines);
		ben.setText(ben.texts()[1]!, text);
		await carry();
		wait(60);
		await savePhone(paragraph(lines.join(' ')));
		await ben.save();
		await carry();
		const texts = [lines.join(' '), left];
		expect([ann, ben].map((editor) => editor.texts().map(editor.textOf))).toEqual([texts, texts]);
	},
);

test('a sentence that somebody has deleted and somebody else has written again stays', async () => {
	const { answerTo, wait } = createSite('Ebb. The gulls were awake.');
	const network = new Network();
	const random = createRandom(1);
	const kept: Kept = new Map();
	await openEditor('Ann', network, answerTo(1), kept);
	const ben = await openEditor('Ben', network, answerTo(2));
	await carryAll(network, random);
	ben.setTitle('Tides');
	await carryAll(network, random);
	network.leave('Ann');
	ben.setText(ben.texts()[0]!, 'Ebb.');
	wait(60);
	await ben.save();
	network.lose('Ben');
	const ann = await openEditor('Ann', network, answerTo(1), kept);
	await settle();
	ann.setText(ann.texts()[0]!, 'Ebb. The gulls were awake.');
	network.meet('Ben');
	await carryAll(network, random);
	const texts = ['Ebb. The gulls were awake.'];
	expect([ann, ben].map((editor) => editor.texts().map(editor.textOf))).toEqual([texts, texts]);
});

test.each(['', 'The boats are back in the harbour.'])(
	'a new picture stays, though somebody else has saved another one with the same words below: "%s"',
	async (caption) => {
		const { ann, ben, carry, network, wait } = await openPair('Ebb');
		const add = (editor: Editor, name: string) =>
			editor.blocks.insertBlock(
				editor.createBlock('core/image', { url: `https://example.com/${name}.jpg`, caption }),
			);
		add(ben, 'ebb');
		await carry();
		network.lose('Ben');
		add(ann, 'gulls');
		wait(60);
		await ann.save();
		add(ben, 'pier');
		await ben.save();
		const urls = ben.listAll().flatMap(({ attributes }) => attributes.url ?? []);
		expect(new Set(urls).size).toBe(3);
	},
);

test.each<[what: string, act: Change, expected: string[]]>([
	[
		'moved the paragraph',
		({ blocks }, { clientId }) => blocks.moveBlocksToPosition([clientId], '', '', 1),
		['Nine stages lead down.', 'Ebb'],
	],
	[
		'made a heading of the paragraph',
		({ blocks, createBlock }, { clientId, attributes }) =>
			blocks.replaceBlock(clientId, createBlock('core/heading', attributes)),
		['Nine stages lead down.', 'Ebb'],
	],
])(
	'a phone corrects a word, though a desk has %s since the phone opened the post',
	async (_what, act, expected) => {
		const { ann, ben, carry, post, savePhone, wait } = await openPair(
			'Nine steps lead down.',
			'Ebb',
		);
		const opened = post.content.raw;
		act(ann, ann.texts()[0]!, ann.texts()[1]!);
		wait(60);
		await ann.save();
		await carry();
		wait(60);
		await savePhone(opened.replace('steps', 'stages'));
		ben.setTitle('Tides');
		await ben.save();
		await carry();
		const texts = ben.listAll().map(ben.textOf);
		expect(texts.toSorted()).toEqual(expected.toSorted());
	},
);

test('two sentences that two people have written in the place of another one aren’t mixed', async () => {
	const { ann, ben, carry, network, wait } = await openPair('Gulls cry at the pier.');
	const sentences = ['Boats drift until late evening.', 'Nobody wakes before noon today.'];
	network.lose('Ann');
	for (const [index, editor] of [ann, ben].entries()) {
		editor.setText(editor.texts()[0]!, sentences[index]!);
	}
	wait(60);
	await ben.save();
	await ann.save();
	network.meet('Ann');
	await carry();
	for (const sentence of sentences) expect(ben.html()).toContain(sentence);
});

test('what somebody types behind a word stays there, though somebody else corrects the word at once', async () => {
	const { ann, ben, carry } = await openPair('The wrold ends');
	ann.setText(ann.texts()[0]!, 'The world ends');
	ben.setText(ben.texts()[0]!, 'The wrold, then, ends');
	await carry();
	expect(ann.texts().map(ann.textOf)).toEqual(['The world, then, ends']);
});

test.each<[what: string, content: string, phone: string[]]>([
	[
		'small words',
		'It was in the morning and cold.',
		['The end of it was in sight and the gulls slept.', 'And it was in the news.'],
	],
	[
		'a link to the same site',
		'<a href="https://pier.example/ebb">Boats</a> leave',
		['<a href="https://pier.example/flood">Gulls</a> sleep'],
	],
])(
	'a new paragraph stays, though it has %s in common with others that a phone has written',
	async (_what, content, phone) => {
		const { ann, ben, carry, network, savePhone, wait } = await openPair('Ebb');
		network.lose('Ann');
		ann.blocks.insertBlock(ann.createBlock('core/paragraph', { content }));
		const theirs = ['Ebb', ...phone];
		wait(60);
		await savePhone(theirs.map(paragraph).join('\n\n'));
		await ann.save();
		network.meet('Ann');
		await carry();
		const texts = [ann, ben].map((editor) => editor.texts().map(editor.textOf).sort());
		expect(texts).toEqual(Array(2).fill([...theirs, content].sort()));
	},
);

test('two short sentences stay whole that a desk and a phone begin alike', async () => {
	const { ann, ben, carry, savePhone, wait } = await openPair('Ebb.');
	wait(60);
	await savePhone(paragraph('Ebb. See you at the harbour.'));
	ann.setText(ann.texts()[0]!, 'Ebb. See you tomorrow.');
	await ann.save();
	await carry();
	const text = 'Ebb. See you tomorrow. See you at the harbour.';
	expect([ann, ben].map((editor) => editor.texts().map(editor.textOf))).toEqual([[text], [text]]);
});

test('a corrected word stands once where a desk has split its paragraph, and a phone corrects it too', async () => {
	const [first, second] = ['The ebb is late this morning. ', 'All the gulls hear the melody.'];
	const { ann, ben, carry, savePhone, wait } = await openPair(first + second.replace('lo', 'ol'));
	ann.setText(ann.texts()[0]!, first + second);
	await carry();
	ann.batch(() => {
		ann.setText(ann.texts()[0]!, first);
		ann.blocks.insertBlock(ann.createBlock('core/paragraph', { content: second }), 1);
	});
	await carry();
	wait(60);
	await savePhone(paragraph(first + second));
	ben.setTitle('Tides');
	await ben.save();
	await carry();
	expect(ann.texts().map(ann.textOf)).toEqual([first, second]);
});
