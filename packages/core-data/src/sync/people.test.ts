import { type Random, chooseSeeds, createRandom } from '@veltrane/blocks/testing/random';
import { afterAll, afterEach, expect, test, vi } from 'vitest';
import { type Editor, type Kept, Network, carryAll, createSite, openEditor } from './testing';

/**
 * Words of both kinds take turns in a sentence. As in any text, some of them are there many times, and others
 * once. The first ones in the lists are the most frequent.
 */
const SMALL_WORDS = 'the a of in and to with for our no from at'.split(' ');
const OTHER_WORDS = (
	'harbour morning boats children winter letters garden water bread people street windows summer music ' +
	'teacher village paper horses kitchen doctor bridge island market friends evening mountain tickets ' +
	'baker lanterns coffee theatre sailors captain pocket meadow thunder silver blanket neighbours ' +
	'apples journey painter station whisper orchard candles library february stories grandmother dinner ' +
	'forest carpet swimmers weather pencil museum bicycle hospital cousins lemons factory curtains ' +
	'football melody shoulder buttons ceiling passport dancers onions lighthouse birthday pigeons ' +
	'uniform newspaper balcony violin elephants tomorrow package shadows chimney sandwich umbrella ' +
	'postcard captains wedding staircase porridge compass'
).split(' ');

interface Sentence {
	/** The sentence as somebody types it, sometimes with a typing error. */
	readonly typed: string;
	readonly right: string;
	/** What the post should contain now. */
	text: string;
	/** A word that two people have corrected at once or out of reach, so that it may have letters of both. */
	mixed?: string;
}

interface Person {
	readonly name: string;
	readonly user: number;
	/** What this person's browser has stored. */
	kept: Kept;
	/** The post's page, unless it is closed. */
	editor?: Editor;
	isAsleep: boolean;
	isSaving: boolean;
	autosavedAt: number;
	/** When this person comes back to the post. */
	backAt: number;
	/** What this person is doing. Each step is a key or a click. */
	doing?: Generator;
	/** The sentence that this person is typing. */
	sentence?: Sentence;
}

interface Team {
	readonly random: Random;
	readonly site: ReturnType<typeof createSite>;
	readonly network: Network;
	readonly people: readonly Person[];
	readonly sentences: Sentence[];
	/** The requests to the site and its answers that are on their way. */
	readonly requests: (() => void)[];
	/** The time in seconds. */
	clock: number;
}

function createSentence(random: Random): Sentence {
	const words = Array.from({ length: 6 + 2 * random.below(4) }, (_, at) => {
		const choices = at % 2 === 0 ? SMALL_WORDS : OTHER_WORDS;
		return choices[random.below(1 + random.below(choices.length))]!;
	});
	const write = () => `${words.join(' ').replace(/^./, (letter) => letter.toUpperCase())}.`;
	const right = write();
	if (random.chance(0.35)) {
		const at = 1 + 2 * random.below(words.length / 2);
		words[at] = words[at]!.replace(/^(..)(.)(.)/, '$1$3$2');
	}
	return { typed: write(), right, text: '' };
}

/** Replaces a text by each of the others, one after the other, for as long as the page shows it. */
function* rewrite({ editor }: Person, text: string, others: string[], clientId?: string) {
	const { texts, textOf, setText } = editor!;
	for (const next of others) {
		const shown = texts().filter((block) => textOf(block).includes(text));
		// A few letters can be in any paragraph, so they are only changed in that of the caret.
		const block =
			shown.find((each) => each.clientId === clientId) ?? (text.length > 12 ? shown[0] : undefined);
		if (!block) return;
		const content = textOf(block);
		const at = content.lastIndexOf(text);
		setText(block, content.slice(0, at) + next + content.slice(at + text.length));
		text = next;
		yield text;
	}
}

/** Types a sentence at the end of a paragraph. */
function* type({ random, sentences }: Team, person: Person, clientId: string) {
	const sentence = createSentence(random);
	const { typed } = sentence;
	sentences.push(sentence);
	person.sentence = sentence;
	const steps = Array.from(typed, (_, at) => typed.slice(0, at + 1));
	for (const text of rewrite(person, '', steps, clientId)) {
		sentence.text = text;
		yield;
	}
	person.sentence = undefined;
}

/** Picks a paragraph in which nobody is typing, and which doesn't end with half a sentence. */
function pickParagraph({ random, people }: Team, { editor }: Person) {
	const { texts, textOf, shown } = editor!;
	const isFree = (text: string) =>
		/^$|\. ?$/.test(text) &&
		people.every(({ sentence }) => !sentence || !text.includes(sentence.text));
	const free = texts().filter((block) => isFree(textOf(block)));
	if (free.length === 0) return undefined;
	const block = random.pick(free);
	return { block, text: textOf(block), index: shown().indexOf(block) };
}

type Move = (team: Team, person: Person) => Generator;

const addSentence: Move = function* (team, person) {
	const place = pickParagraph(team, person);
	if (!place) return;
	if (place.text) person.editor!.setText(place.block, `${place.text.trimEnd()} `);
	yield* type(team, person, place.block.clientId);
};

const beginParagraph: Move = function* (team, person) {
	const place = pickParagraph(team, person);
	if (!place) return;
	const { blocks, createBlock } = person.editor!;
	const block = createBlock('core/paragraph', { content: '' });
	blocks.insertBlock(block, place.index + 1);
	yield* type(team, person, block.clientId);
};

/** Corrects a typing error, whoever has made it: deletes two letters, and types them in the right order. */
const correct: Move = function* ({ random, sentences }, person) {
	const html = person.editor!.html();
	const wrong = sentences.filter(({ typed, right }) => typed !== right && html.includes(typed));
	if (wrong.length === 0) return;
	const sentence = random.pick(wrong);
	const { typed, right } = sentence;
	const at = [...typed].findIndex((letter, index) => letter !== right[index]);
	const steps = [0, 1, 2].map((letters) => right.slice(0, at + letters) + right.slice(at + 2));
	let left = typed;
	for (const text of rewrite(person, typed, steps)) {
		if (sentence.text !== left) [sentence.mixed] = subtract(wordsIn(right), wordsIn(typed));
		sentence.text = sentence.mixed ? right : text;
		left = text;
		yield;
	}
};

const split: Move = function* (team, person) {
	const place = pickParagraph(team, person);
	const ends = [...(place?.text ?? '').matchAll(/\. (?=.)/g)].map(({ index }) => index + 2);
	if (!place || ends.length === 0) return;
	const { batch, blocks, createBlock, setText } = person.editor!;
	const end = team.random.pick(ends);
	const rest = createBlock('core/paragraph', { content: place.text.slice(end) });
	batch(() => {
		setText(place.block, place.text.slice(0, end));
		blocks.insertBlock(rest, place.index + 1);
	});
	yield;
};

/** Presses Backspace at the beginning of a paragraph, and types a blank between the sentences. */
const join: Move = function* (team, person) {
	const { blocks, shown, textOf } = person.editor!;
	const place = pickParagraph(team, person);
	const former = place && shown()[place.index - 1];
	const before = former && textOf(former);
	if (!place?.text || !before?.endsWith('.')) return;
	const attributes = { content: before + place.text };
	blocks.replaceBlocks([former!.clientId, place.block.clientId], { ...place.block, attributes });
	yield;
	const [end, start] = [before.slice(-12), place.text.slice(0, 12)];
	yield* rewrite(person, end + start, [`${end} ${start}`]);
};

const move: Move = function* (team, person) {
	const place = pickParagraph(team, person);
	if (!place) return;
	const { blocks, shown } = person.editor!;
	const target = team.random.below(shown().length);
	blocks.moveBlocksToPosition([place.block.clientId], '', '', target);
	yield;
};

/** Reads the post on a phone, corrects a typing error there, and saves the phone's copy. */
const takePhone: Move = function* ({ random, site, sentences }) {
	const copy: string = site.post.content.raw;
	for (let more = random.pick([100, 100, 1000]); more > 0; more--) yield;
	const wrong = sentences.find(({ typed, right }) => typed !== right && copy.includes(typed));
	if (!wrong) return;
	wrong.text = wrong.right;
	void site.savePhone(copy.replace(wrong.typed, wrong.right));
};

const save: Move = function* (_team, person) {
	savePage(person);
	yield;
};

/** Creates a move after which somebody is away for a while. Most people save the post before. */
const leave = (go: (team: Team, person: Person) => void): Move =>
	function* (team, person) {
		if (team.random.chance(0.7)) yield savePage(person);
		go(team, person);
		// People often come back at the same time, after a break or on another day.
		const pause = team.random.pick([600, 600, 80_000, 240_000]);
		person.backAt = (Math.floor(team.clock / pause) + 1) * pause;
	};

const closePage = leave(({ network }, person) => {
	network.leave(person.name);
	person.editor = undefined;
});

const closeLaptop = leave(({ network }, person) => {
	network.lose(person.name);
	person.isAsleep = true;
});

/** What people do, and how many times in a hundred. */
const MOVES: Record<string, [number, Move]> = {
	'adds a sentence': [35, addSentence],
	'begins a paragraph': [15, beginParagraph],
	'corrects an error': [20, correct],
	'splits a paragraph': [4, split],
	'joins two paragraphs': [4, join],
	'moves a paragraph': [2, move],
	'takes the phone': [3, takePhone],
	saves: [8, save],
	'closes the page': [3, closePage],
	'closes the laptop': [3, closeLaptop],
	'does something else': [3, leave(() => {})],
};
const CHOICES = Object.keys(MOVES).flatMap((what) =>
	Array.from({ length: MOVES[what]![0] }, () => what),
);

function savePage(person: Person, isAutosave = false): void {
	const { editor } = person;
	if (person.isSaving || !editor?.isDirty()) return;
	person.isSaving = true;
	const end = () => {
		if (editor === person.editor) person.isSaving = false;
	};
	editor.save({ isAutosave, sparesOthers: true, throwOnError: true }).then(end, end);
}

/** Delivers everything that is on its way. */
async function deliver({ network, random, requests }: Team): Promise<void> {
	do {
		requests.splice(0).forEach((arrive) => arrive());
		await carryAll(network, random);
	} while (requests.length > 0);
}

async function openPage({ network, site, requests }: Team, person: Person): Promise<void> {
	const kept: Kept = new Map(person.kept);
	person.kept = kept;
	person.isSaving = false;
	const answer = site.answerTo(person.user);
	const travel = async () => {
		await new Promise<void>((resolve) => requests.push(resolve));
		if (person.kept !== kept || !person.editor) await new Promise(() => {}); // The page is closed.
		if (person.isAsleep) throw new Error('offline');
	};
	person.editor = await openEditor(
		person.name,
		network,
		async (request) => {
			await travel();
			const answered = await answer(request);
			await travel();
			return answered;
		},
		kept,
	);
}

async function comeBack(team: Team, person: Person): Promise<void> {
	if (!person.editor) {
		await openPage(team, person);
	} else if (person.isAsleep) {
		person.isAsleep = false;
		if (team.random.chance(0.3)) {
			// The laptop reaches the site before it reaches the others.
			savePage(person, true);
			await deliver(team);
		}
		team.network.meet(person.name);
	}
	for (let round = 0; round < 3; round++) {
		await vi.dynamicImportSettled();
		await deliver(team);
	}
	person.autosavedAt = team.clock;
}

function pass(team: Team, seconds: number): void {
	team.clock += seconds;
	team.site.wait(seconds);
	vi.advanceTimersByTime(seconds * 1000);
}

/** Lets somebody who is there press a key or click. Notes in the story what a person begins to do. */
async function takeStep(team: Team, story: string[]): Promise<void> {
	const { random, people } = team;
	// If everybody is away, the time passes until somebody comes back.
	pass(team, Math.max(0.25, Math.min(...people.map(({ backAt }) => backAt)) - team.clock));
	const present = people.filter(({ backAt }) => backAt <= team.clock);
	for (const person of present) {
		if (!person.editor || person.isAsleep) await comeBack(team, person);
		if (team.clock - person.autosavedAt > 60) {
			person.autosavedAt = team.clock;
			savePage(person, true);
		}
	}
	const person = random.pick(present);
	if (!person.doing) {
		await deliver(team);
		const what = random.pick(CHOICES);
		story.push(`${Math.round(team.clock)} s: ${person.name} ${what}`);
		person.doing = MOVES[what]![1](team, person);
	}
	if (person.doing.next().done) {
		person.doing = undefined;
		pass(team, random.below(20));
	}
	if (random.chance(0.8)) await deliver(team);
}

/** Lets everybody end what they are doing and open the post, and saves it. */
async function finish(team: Team): Promise<void> {
	for (const person of team.people) {
		while (person.doing?.next().done === false) await deliver(team);
		if (!person.editor || person.isAsleep) await comeBack(team, person);
	}
	const [ann] = team.people;
	ann!.editor!.setTitle('End');
	for (let press = 0; press < 5 && ann!.editor!.isDirty(); press++) {
		savePage(ann!);
		await deliver(team);
	}
}

const wordsIn = (text: string): string[] => text.match(/\p{L}+/gu) ?? [];

/** Returns the items that are more often in the first list than in the second. */
function subtract(items: string[], others: string[]): string[] {
	const left = [...others];
	return items.filter((item) => {
		const at = left.indexOf(item);
		if (at >= 0) left.splice(at, 1);
		return at < 0;
	});
}

/** Returns each five words in a row that stand there again. */
function findRepeated(words: string[]): string[] {
	const runs = words.map((_, at) => words.slice(at, at + 5).join(' '));
	return runs.filter((run, at) => runs.indexOf(run) < at);
}

/**
 * Lets three people write a post for some days. Returns what they did, and which words and sentences are lost
 * or stand twice on the site in the end.
 */
async function play(seed: number) {
	const random = createRandom(seed);
	vi.spyOn(Math, 'random').mockImplementation(createRandom(seed));
	vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
	const sentences = [0, 1, 2].map(() => createSentence(random));
	sentences.forEach((sentence) => (sentence.text = sentence.typed));
	const people = ['Ann', 'Ben', 'Cay'].map((name, index): Person => {
		const times = { autosavedAt: 0, backAt: 0 };
		return { name, user: index + 1, kept: new Map(), isAsleep: false, isSaving: false, ...times };
	});
	const site = createSite(...sentences.map(({ text }) => text));
	const network = new Network();
	const team: Team = { random, site, network, people, sentences, requests: [], clock: 0 };
	const story: string[] = [];
	while (story.length < 50) {
		await takeStep(team, story);
	}
	await finish(team);
	const found = wordsIn(site.post.content.raw.replace(/<[^>]*>/g, ' '));
	const written = sentences.flatMap(({ text }) => wordsIn(text));
	const mixed = sentences.flatMap((sentence) => sentence.mixed ?? []);
	return {
		story,
		lost: subtract(subtract(written, found), mixed),
		twice: subtract(found, written),
		repeated: subtract(findRepeated(found), findRepeated(written)),
	};
}

const counts = { posts: 0, 'words lost': 0, 'words twice': 0, 'sentences twice': 0 };
afterEach(() => void vi.useRealTimers());
afterAll(() => {
	if (process.env.SEEDS) console.log('Posts with', counts);
});

test.each(chooseSeeds('1-4'))(
	'three people write a post for days, no word is lost, and no sentence stands twice (seed %i)',
	async (seed) => {
		const { story, lost, twice, repeated } = await play(seed);
		counts.posts++;
		if (lost.length > 0) counts['words lost']++;
		if (twice.length > 0) counts['words twice']++;
		if (repeated.length > 0) counts['sentences twice']++;
		if (process.env.SEEDS && twice.length > 0)
			console.log(`Seed ${seed}, twice: ${twice.join(' ')}`);
		expect({ lost, repeated }, story.join('\n')).toEqual({ lost: [], repeated: [] });
	},
	120_000,
);
