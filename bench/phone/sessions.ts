/**
 * The sessions that are measured. Each scenario runs alone in a new engine, so that it measures a cold start.
 */
import {
	bundled,
	device,
	emit,
	fields,
	find,
	findAll,
	focused,
	handOver,
	host,
	measure,
	mount,
	natively,
	paragraphs,
	postOf,
	scenario,
	scriptTime,
	setup,
	sheets,
	tap,
	wait,
} from '@veltrane/phone';
import { createPost } from '@veltrane/blocks/testing/post';
import type * as React from 'react';
import type * as ReactNative from 'react-native';

/** Runs the engine's garbage collector. */
declare function gc(): void;

device.isStrict = false;

const {
	blocks = 0,
	locale = 'en',
	garbage = 0,
} = setup.parameters as { blocks?: number; locale?: string; garbage?: number };

const TEXT = 'The harbour lay quiet while boats came home';
const post = blocks ? postOf(paragraphs(TEXT), createPost({ seed: 1, blocks: blocks - 1 })) : '';

/** Grants everything that a host can grant, so that every block and plug-in is registered. */
const granted = {
	zephraState: { blogId: 1, isZephraActive: true },
	capabilities: {
		reusableBlock: true,
		mentions: true,
		xposts: true,
		layoutGridBlock: true,
		contactInfoBlock: true,
		tiledGalleryBlock: true,
		reelixBlock: true,
		reelixV5Support: true,
		facebookEmbed: true,
		instagramEmbed: true,
		loomEmbed: true,
		smartframeEmbed: true,
	},
};

const ENTER = 13;
/** How many milliseconds a sheet takes to open. Until then, only its visible part is rendered. */
const RISING = 400;
const KEYS = 20;
const ROUNDS = 5;

// The bundle starts next. Its time must not include the garbage collection for the code before it.
gc();
// The next collection comes the sooner the more has been allocated.
for (let kilobytes = 0; kilobytes < garbage; kilobytes += 8) Array(1024).fill(0);
const start = scriptTime();

async function untilFirstScreen(isDrawn: () => boolean): Promise<void> {
	if (!(await wait(1000, () => natively(isDrawn)))) throw new Error('No first screen came.');
	measure('first screen', scriptTime() - start);
	// Measures the work that the editor postpones until it is idle.
	await timed('afterwards', () => wait(1500));
}

/**
 * Mounts the editor and measures the time until the title and the first block show their text and the host
 * has been notified.
 */
function openEditor(): Promise<void> {
	mount({ initialData: post, initialTitle: 'Title', locale, ...granted });
	return untilFirstScreen(() => host.requests('editorDidMount').length > 0 && fields().length > 1);
}

/**
 * Measures how long the script works on an action and on everything that it causes. If the action is
 * repeated, reports the average.
 */
async function timed(name: string, action: () => Promise<unknown>, times = 1): Promise<void> {
	const before = scriptTime();
	for (let done = 0; done < times; done++) await action();
	measure(name, (scriptTime() - before) / times);
}

async function stroke(): Promise<void> {
	natively(() => focused().type('a'));
	await wait(16);
}

async function enter(): Promise<void> {
	natively(() => focused().press(ENTER));
	await wait(200);
}

/**
 * Returns a function that draws fifty buttons beside the editor, where the user doesn't see them. They are the
 * yardstick of what the running editor does: a processor that starts an app faster than another may take as
 * long to change a running one.
 */
function prepareButtons() {
	const { createElement } = bundled<typeof React>('node_modules/react/index.js');
	const { Pressable, Text, View } = bundled<typeof ReactNative>(
		'node_modules/react-native/index.js',
	);
	const { renderElement } = bundled<{ renderElement(app: object): void }>(
		'node_modules/react-native/Libraries/ReactNative/RendererProxy.js',
	);
	const buttons = Array.from({ length: 50 }, (_, key) =>
		createElement(Pressable, { key }, createElement(Text, null, 'Button')),
	);
	const element = createElement(View, { style: { display: 'none' } }, buttons);
	return (rootTag: number) => {
		renderElement({ element, rootTag });
		return wait(200);
	};
}

scenario('one view', async () => {
	mount({});
	await untilFirstScreen(() => findAll('One view').length > 0);
});

scenario('start', async () => {
	await openEditor();
	await timed('hand-over', handOver);
});

scenario('writing', async () => {
	await openEditor();
	const line = fields()[1]!;
	// Collects the garbage of the start first. Otherwise it would be collected during some taps and not
	// others, and could make up a fifth of their time.
	gc();
	await timed('first tap', () => tap(line.view));
	line.select(line.text.length);
	await wait(100);
	await timed('first key', stroke);
	for (let round = 0; round < ROUNDS; round++) await timed('key', stroke, KEYS);
	const drawButtons = prepareButtons();
	for (let round = 0; round < ROUNDS; round++) {
		await wait(1500);
		// Collects the garbage of the typing first. Otherwise most readings of Enter would include it.
		gc();
		await timed('Enter', enter);
		await stroke();
		await wait(1500);
		gc();
		await timed('buttons', () => drawButtons(round));
	}
	for (let round = 0; round < ROUNDS; round++) {
		await wait(1500);
		const button = find('Add block');
		let tapped = Promise.resolve();
		await timed(round ? 'menu' : 'first menu', () => {
			tapped = tap(button);
			return wait(RISING);
		});
		await timed('rest of the menu', () => tapped);
		emit(sheets()[0]!, 'topRequestClose');
	}
});
