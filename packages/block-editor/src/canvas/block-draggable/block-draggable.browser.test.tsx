import { mountEditor } from '@veltrane/preview/testing/mount-editor';
import { tapAfter } from '@veltrane/preview/testing/tap';
import { type Finger, pointOn, touch } from '@veltrane/preview/testing/touch';
import { expect, test } from 'vitest';
import { page } from 'vitest/browser';
import { addBoxBlock, box, paragraph } from '../../testing';

async function open(...blocks: string[]) {
	const { host, requests } = await mountEditor({ html: blocks.join('\n\n') });
	await expect.element(shown('Text 1')).toBeVisible();
	return {
		requests,
		async read() {
			const { html, changed } = await host.requestHtml();
			return { order: [...html.matchAll(/Text (\d+)/g)].map(([, text]) => Number(text)), changed };
		},
	};
}

const texts = (count: number) =>
	Array.from({ length: count }, (_, index) => paragraph(`Text ${index + 1}`));

const shown = (text: string) => page.getByText(text, { exact: true });
const chip = page.getByTestId('draggable-chip');
const list = () => page.getByLabelText('block-list').element();
const line = () => page.getByTestId('dropping-insertion-point').element();
const placeOf = (text: string) => pointOn(shown(text).element(), { x: 20, y: 10 });

/** Waits until the line that marks the drop position is near the height `y` of the screen. */
const lineComesTo = (y: number) =>
	expect
		.poll(
			() => line().style.opacity === '1' && Math.abs(line().getBoundingClientRect().top - y) < 30,
		)
		.toBe(true);

async function pickUp(text: string): Promise<Finger> {
	await expect.element(shown(text)).toBeVisible();
	const finger = await touch(placeOf(text));
	await expect.element(chip).toBeVisible();
	return finger;
}

test('a block is dragged to another place', async () => {
	const { read, requests } = await open(...texts(5));
	const finger = await pickUp('Text 2');
	const { x, y } = placeOf('Text 4');
	await finger.moveTo({ x, y: y + 15 });
	expect((await read()).changed).toBe(false);
	await finger.lift();
	await expect.poll(async () => (await read()).order).toEqual([1, 3, 4, 2, 5]);
	await expect.poll(() => chip.query()).toBeNull();
	expect(requests('generateHapticFeedback').length).toBeGreaterThan(1);
});

test('a block stays where it is when it is let go there, or when the drag is broken off', async () => {
	const { read } = await open(...texts(5));
	await (await pickUp('Text 2')).lift();
	await expect.poll(() => chip.query()).toBeNull();

	const finger = await pickUp('Text 4');
	await finger.moveTo(placeOf('Text 1'));
	await lineComesTo(placeOf('Text 1').y);
	await finger.cancel();
	await expect.poll(() => chip.query()).toBeNull();
	expect(await read()).toEqual({ order: [1, 2, 3, 4, 5], changed: false });
});

test('the post scrolls under a finger at its edge, and the block lands where it is let go', async () => {
	const { read } = await open(...texts(200));
	const finger = await pickUp('Text 1');
	await finger.moveTo({ x: 60, y: 790 });
	await expect.poll(() => list().scrollTop).toBeGreaterThan(1500);
	await finger.moveTo({ x: 60, y: 400 });
	await lineComesTo(400);
	const under = page
		.getByTestId('block-list-item-cell')
		.elements()
		.find((row) => row.getBoundingClientRect().bottom > 400)!;
	const number = Number(/\d+/.exec(under.textContent));
	await finger.lift();
	await expect.poll(async () => (await read()).order[0]).toBe(2);
	const { order } = await read();
	expect(Math.abs(order.indexOf(number) - order.indexOf(1))).toBe(1);
});

test('a long press in the text that is being written drags nothing', async () => {
	await open(...texts(3));
	await tapAfter('Text 2');
	// There is no sign that a drag won't start. This wait is longer than a long press takes, so a drag would
	// have started by its end.
	const finger = await touch(placeOf('Text 2'), 800);
	expect(chip.query()).toBeNull();
	await finger.lift();
});

test('what is picked up in a container takes the whole container along', async () => {
	addBoxBlock();
	const [first, second, third, fourth] = texts(4) as [string, string, string, string];
	const { read } = await open(first, box({}, second, third), fourth);
	const finger = await pickUp('Text 3');
	const { x, y } = placeOf('Text 1');
	await finger.moveTo({ x, y: y - 10 });
	await finger.lift();
	await expect.poll(async () => (await read()).order).toEqual([2, 3, 1, 4]);
});
