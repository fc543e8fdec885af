/**
 * Types the same strokes fast and slowly: both must lead to the same post. In every sixth session, all
 * strokes are very fast. `SEEDS` plays other sessions than the usual ones, as in `monkey.phone.test.ts`.
 */
import { createRandom, type Random } from '@veltrane/blocks/testing/random';
import {
	beBusy,
	block,
	device,
	fault,
	fields,
	focused,
	focusedView,
	handOver,
	hasFaults,
	isIOS,
	log,
	open,
	paragraphs,
	postOf,
	scenario,
	setup,
	tap,
	wait,
} from '@veltrane/phone';
import { blocks, TEXTS } from './first-post';
import { pickManners } from './session';
import { pickStrokes, type Stroke } from './strokes';
import { expectShown } from './texts';

device.pixelsPerPoint = 0;
// The screen shows the whole post, so a finger reaches each text without scrolling.
device.height = 3000;

const STROKES = 30;
const AT_LEISURE = 400;
const REPETITION = 50;
/** After this many milliseconds the screen shows all changes, however busy the script was. */
const UNTIL_SHOWN = 1500;

/** The minimum and maximum of a time in milliseconds. */
type Range = [number, number];

interface Pace {
	/** How long a message travels between the views and the script, in either direction. */
	lag: Range;
	betweenStrokes: Range;
	/** How long the script works on a typed letter (the minimum), and on Enter or a paste (the maximum). */
	work: Range;
	/** The probability that the script is busy with something else before a stroke. */
	busy: number;
}

const USUAL: Pace = { lag: [5, 30], betweenStrokes: [60, 250], work: [8, 90], busy: 0.04 };
const FAST: Pace = { lag: [5, 30], betweenStrokes: [45, 130], work: [8, 120], busy: 0.03 };
const BUSY_FOR = 300;

const image = (id: number, url: string) =>
	block(
		'image',
		`<figure class="vt-block-image size-large"><img src="${url}" alt="" class="vt-image-${id}"/><figcaption class="vt-element-caption">Caption</figcaption></figure>`,
		{ id, sizeSlug: 'large' },
	);

const POSTS = [
	paragraphs('One two', 'Three four'),
	paragraphs('One <strong>bold</strong> two', '<em>Whole</em>'),
	...TEXTS,
	image(5, 'https://site.example/5'),
	image(7, 'file:///7.png'),
	block('verse', '<pre class="vt-block-verse">A line\nand one</pre>'),
	block('preformatted', '<pre class="vt-block-preformatted">A line\nand one</pre>'),
	block('group', `<div class="vt-block-group">${paragraphs('Inside', 'Here')}</div>`),
].map((html) => postOf(paragraphs('Above'), html, paragraphs('Below')));

const between = (random: Random, [least, most]: Range) => least + random.below(most - least + 1);

interface Place {
	field: number;
	caret: number;
}

const hasText = () => focusedView()?.name === 'Marquet';

async function begin(post: string, { field, caret }: Place): Promise<void> {
	await open(post, { initialHtmlModeEnabled: false });
	const { view } = fields()[field]!;
	// The first taps on a nested block select the blocks around it.
	for (let taps = 0; taps < 5 && focusedView() !== view; taps++) await tap(view);
	if (hasText()) focused().select(caret);
	await wait(AT_LEISURE);
}

interface Post {
	html: string;
	title: string;
}

async function end(): Promise<Post> {
	await wait(UNTIL_SHOWN);
	device.lag = undefined;
	device.cost = undefined;
	await wait(UNTIL_SHOWN);
	const { html, title } = await handOver();
	expectShown(title, blocks().parse(html));
	return { html, title };
}

/**
 * Types the strokes fast, and returns those that were performed. They may differ from the given ones if the
 * editor changed the text meanwhile.
 */
async function strikeFast(strokes: readonly Stroke[], random: Random, pace: Pace) {
	const [short, long] = pace.work;
	device.lag = () => between(random, pace.lag);
	device.cost = (type, { keyCode }) =>
		type === 'topPaste' || keyCode === 13 ? long : /Change$|KeyDown/.test(type) ? short : 0;
	const done: Stroke[] = [];
	const steps: string[] = [];
	for (const stroke of strokes) {
		if (stroke.isSeen) await wait(UNTIL_SHOWN);
		if (random.chance(pace.busy)) {
			beBusy(BUSY_FOR);
			steps.push('(busy)');
		}
		if (!hasText()) break;
		const other = await stroke.strike();
		done.push(other ?? stroke);
		const gap = stroke.isRepeated ? REPETITION : between(random, pace.betweenStrokes);
		steps.push(`${done.at(-1)!.name} +${gap}`);
		await wait(gap);
	}
	return { done, steps };
}

/** Returns the visible text of the title and of each block that has any. */
const wordsOf = ({ html, title }: Post) =>
	[title, ...html.split(/<!--[^]*?-->/)]
		.map((part) =>
			part
				.replace(/<br[^>]*>/g, ' ')
				.replace(/<[^>]*>/g, '')
				.replace(/\s+/g, ' ')
				.trim(),
		)
		.filter(Boolean)
		.join('\n');

for (const seed of setup.parameters.seeds ?? (isIOS ? [0, 1, 5] : [2, 3, 11])) {
	scenario(`writes the same at speed as at leisure with seed ${seed}`, async () => {
		const random = createRandom(seed);
		device.manners = pickManners(seed);
		const post = random.pick(POSTS);
		await open(post, { initialHtmlModeEnabled: false });
		const field = random.chance(0.05) ? 0 : 1 + random.below(fields().length - 1);
		const { length } = fields()[field]!.text;
		const place = { field, caret: random.pick([0, length, length, random.below(length + 1)]) };

		await begin(post, place);
		const strokes = pickStrokes(random, STROKES);
		const { done, steps } = await strikeFast(strokes, random, seed % 6 === 5 ? FAST : USUAL);
		const fast = await end();
		await begin(post, place);
		for (const { strike } of done) {
			// No text has the keyboard any more, so the strokes that followed in the fast run had no effect.
			if (!hasText()) return;
			await strike();
			await wait(AT_LEISURE);
		}
		const slow = await end();

		const isSame = slow.html === fast.html && slow.title === fast.title;
		const story = () =>
			`SEEDS=${seed} plays this again, with ${device.manners.join() || 'our view'}:\n${post}\n${JSON.stringify(place)}\n${steps.join('\n')}\nAt leisure:\n${slow.html}\nAt speed:\n${fast.html}`;
		if (wordsOf(slow) !== wordsOf(fast)) fault(`Other words at speed. ${story()}`);
		else if (!isSame) log(`The same words in another look. ${story()}`);
		else if (hasFaults()) fault(story());
	});
}
