/*
 * Checks that very long or deeply nested posts mount few views and that the list still shows the
 * right place. The scenarios open a generated post, scroll, write or move blocks, and then compare
 * frames and view tags. A view whose tag is unchanged was not mounted anew, and isOnScreen tells
 * whether the list has followed the focus.
 */
import {
	type View,
	block,
	counts,
	device,
	expect,
	field,
	fields,
	find,
	findAll,
	focused,
	group,
	hold,
	host,
	open,
	paragraphs,
	postOf,
	press,
	savedHtml,
	scenario,
	scroll,
	tap,
	tapInto,
	type,
	views,
	wait,
} from '@veltrane/phone';

/** Texts of one to six lines, so that the list can't estimate their heights correctly. */
const texts = (count: number, from = 0) =>
	Array.from({ length: count }, (_, at) => `${from + at}${'<br>a'.repeat((at * at) % 6)}`);
/**
 * The text must end or break after the number, so 2 finds "2" and "2\na" but not "20".
 */
const numbered = (number: number) => new RegExp(`^${number}(\\n|$)`);

const listOf = (count: number) => {
	const items = Array.from({ length: count }, (_, at) => block('list-item', `<li>${at}</li>`));
	return block('list', `<ul>${postOf(...items)}</ul>`);
};

const list = () => find('block-list');
const MOST_FIELDS = 60;

/**
 * Demands the full height of the view: one at y 550 that is 100 high fails in a list that ends at
 * 600.
 */
function isOnScreen({ view: { frame } }: { view: View } = focused()): boolean {
	return frame.y >= 0 && frame.y + frame.height <= list().frame.y + list().frame.height;
}

/** Returns the first text whose top is on the screen. */
const topField = () => fields().find(({ view }) => view.frame.y >= list().frame.y)!;

/**
 * The last variant numbers on from group to group: group 49 starts at 20 * 49 = 980 and ends with
 * 999. So the same numbers find the same places in each variant.
 */
const POSTS = {
	'at the top level': () => paragraphs(...texts(1000)),
	'in one group': () => group(paragraphs(...texts(1000))),
	'in groups in a group': () =>
		group(postOf(...texts(50).map((_, at) => group(paragraphs(...texts(20, 20 * at)))))),
};

for (const [where, getPost] of Object.entries(POSTS)) {
	scenario(`mounts few of 1,000 paragraphs ${where}, and one drag reaches any`, async () => {
		await open(getPost());
		expect(fields().length).toBeLessThan(MOST_FIELDS);
		await tapInto(numbered(2));
		const written = focused().view.tag;

		await scroll(list(), Infinity);
		expect(isOnScreen(field(numbered(999)))).toBe(true);
		expect(fields().length).toBeLessThan(MOST_FIELDS);

		// Scrolls up through rows that were never mounted. The visible text must move exactly as far as the
		// finger, although the rows above turn out higher or lower than estimated.
		await scroll(list(), list().scroll.y / 2);
		for (let step = 0; step < 5; step++) {
			// Holds on to the view itself, so that its frame can be read again after the scroll. A
			// text at 80 must then be at 330.
			const read = topField().view;
			const before = read.frame.y;
			expect(before).toBeLessThan(device.height / 3);
			await scroll(list(), list().scroll.y - 250);
			// Allows a difference of one point, because rows and offsets are rounded to pixels.
			expect(Math.abs(read.frame.y - before - 250)).toBeLessThan(1);
		}

		// The focused field has to outlive the scrolling with its native view, or the keyboard
		// would lose its target.
		expect(focused().view.tag).toBe(written);
		await type('!');
		await press('Enter');
		await wait(1000);
		expect(isOnScreen()).toBe(true);
		// Text 2 has (2 * 2) % 6 = 4 further lines of "a", so the mark typed at its end follows an
		// "a".
		expect(await savedHtml()).toContain('a!</p>');
	});
}

scenario('goes back to a text as soon as it is written on', async () => {
	await open(paragraphs(...texts(600)));
	await tapInto(numbered(2));
	for (const letter of 'ab') {
		await type(letter);
		expect(isOnScreen()).toBe(true);
		// Puts the field out of sight, so that the second letter is typed into a text that can't
		// be seen.
		await scroll(list(), Infinity);
		expect(isOnScreen()).toBe(false);
	}
});

scenario('goes to a block that is added or moved far away', async () => {
	await open(paragraphs(...texts(600)));
	await tap('Add block');
	await tap('Heading block');
	await type('New');
	await wait(1000);
	expect([focused().text, isOnScreen()]).toEqual(['New', true]);
	expect((await savedHtml()).slice(-60)).toContain('New</h2>');

	await hold(views(find(/^Move block up/)).at(-1)!);
	await tap('Move to top');
	await wait(1000);
	expect(isOnScreen(field('New'))).toBe(true);
	expect(findAll(/^Move block down from row 1 to row 2/).length).toBe(1);

	host.send('onUndoPressed');
	await wait(1000);
	expect(isOnScreen(field('New'))).toBe(true);
	// Undoing the move sends the heading back below 600 paragraphs, so the list must have scrolled
	// far down with it.
	expect(list().scroll.y).toBeGreaterThan(10_000);
});

scenario('mounts no item anew when a long list is left by Enter', async () => {
	await open(listOf(500));
	await scroll(list(), Infinity);
	await tapInto('499');
	const last = focused().view.tag;
	await press('Enter');
	await wait(1000);
	// Counts from here, after the first Enter has added its empty item. Mounting the 500 items
	// again would far exceed the limit of 100.
	const { created } = counts;
	await press('Enter');
	await wait(1000);
	expect(field('499').view.tag).toBe(last);
	expect(counts.created - created).toBeLessThan(100);
	expect(isOnScreen()).toBe(true);
});

scenario('mounts few of the pictures of a large gallery', async () => {
	const pictures = texts(300).map((_, at) =>
		block(
			'image',
			`<figure class="vt-block-image"><img src="https://a.example/${at}.jpg" alt=""/></figure>`,
		),
	);
	const classes = 'vt-block-gallery has-nested-images columns-default is-cropped';
	await open(block('gallery', `<figure class="${classes}">${postOf(...pictures)}</figure>`));
	await scroll(list(), Infinity);
	expect(findAll(/^Image Block/).length).toBeLessThan(MOST_FIELDS);
	expect(isOnScreen({ view: find(/^Image Block. Row 300/) })).toBe(true);
});

scenario('opens a nest of any depth, and offers to make something else of it', async () => {
	// Splits an empty group at the placeholder into its two halves, so that repeating them builds
	// 20,000 levels without nested calls.
	const [opener, closer] = group('|').split('|') as [string, string];
	const html = opener.repeat(20_000) + paragraphs('In') + closer.repeat(20_000);
	await open(html);
	await tap(/^Group Block/);
	await tap('Open Block Actions Menu');
	await tap('Transform block…');
	find('Columns');
	// Compares to a boolean first, so that a failure doesn't print two huge strings.
	expect((await savedHtml()) === html).toBe(true);
});
