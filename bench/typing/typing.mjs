import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { chromium } from 'playwright-core';
import { build, preview } from 'vite';
import { findChromium, installChromium } from '../../scripts/chromium.mjs';
import { root } from '../../scripts/workspaces.mjs';

/** The factor by which the processor is slowed down, so that it is as slow as a phone's. */
const SLOWDOWN = 4;
const ROUNDS = 12;
const TEXT = 'the tide ';

/** The editors to compare, with the numbers of paragraphs in their posts. */
const EDITORS = [
	{
		name: 'Tessaro',
		lengths: [100, 1000, 5000],
		getAddress: (/** @type {number} */ length) => `preview/index.html?bare&post=long-${length}`,
	},
	{
		name: 'ProseMirror',
		lengths: [100, 1000],
		getAddress: (/** @type {number} */ length) => `bench/typing/index.html?paragraphs=${length}`,
	},
];

/**
 * The cost of a key stroke in milliseconds.
 *
 * @typedef {object} Cost
 * @property {number} script the time that scripts take
 * @property {number} work the time of everything that the page does for the key stroke, including its frame
 * @property {number} wait the time until that frame is on the screen
 */

/**
 * Builds both editors for production, and serves them.
 *
 * @param {string} outDir
 */
async function serveEditors(outDir) {
	await build({
		root,
		configFile: join(root, 'vite.config.ts'),
		logLevel: 'error',
		define: { 'process.env.NODE_ENV': '"production"', __DEV__: 'false' },
		build: {
			outDir,
			minify: false,
			rolldownOptions: { input: ['preview/index.html', 'bench/typing/index.html'] },
		},
	});
	return preview({ root, configFile: false, build: { outDir }, preview: { port: 0 } });
}

/**
 * Runs in the page. As soon as the frame after a key stroke is on the screen, calls `tellFrame` with the time
 * that has passed since the stroke.
 */
function followKeys() {
	const { tellFrame } = /** @type {any} */ (globalThis);
	const { port1, port2 } = new MessageChannel();
	// A message that is sent when a frame begins arrives after the frame has been drawn.
	port1.onmessage = ({ data }) => tellFrame(String(performance.now() - data));
	addEventListener(
		'keydown',
		({ timeStamp }) => requestAnimationFrame(() => port2.postMessage(timeStamp)),
		true,
	);
}

/**
 * Opens an editor in a page of a phone's size, and puts the caret into its third paragraph. The returned
 * function types a few words there and returns the cost of a key stroke.
 *
 * @param {import('playwright-core').Browser} browser
 * @param {string} url
 * @returns {Promise<() => Promise<Cost>>}
 */
async function openPage(browser, url) {
	// Each page gets its own browser context, because pages of one context may share a thread.
	const context = await browser.newContext({
		viewport: { width: 390, height: 844 },
		hasTouch: true,
	});
	const page = await context.newPage();
	page.on('pageerror', (error) => console.error(error));
	const protocol = await context.newCDPSession(page);
	await page.goto(url);
	await page.getByText('Paragraph 3.').tap();
	await protocol.send('Runtime.enable');
	await protocol.send('Runtime.addBinding', { name: 'tellFrame' });
	await page.evaluate(followKeys);
	// Counts only the time that the page's thread was running, without other work on the machine.
	await protocol.send('Performance.enable', { timeDomain: 'threadTicks' });
	await protocol.send('Emulation.setCPUThrottlingRate', { rate: SLOWDOWN });

	async function readClocks() {
		const { metrics } = await protocol.send('Performance.getMetrics');
		const read = (/** @type {string} */ wanted) =>
			(metrics.find(({ name }) => name === wanted)?.value ?? NaN) * 1000;
		return { script: read('ScriptDuration'), work: read('TaskDuration') };
	}

	/** @param {string} text */
	async function typeAndWait(text) {
		let wait = 0;
		for (const key of text) {
			const frame = new Promise((resolve) => protocol.once('Runtime.bindingCalled', resolve));
			await page.keyboard.press(key);
			wait += Number((await frame).payload);
		}
		return wait;
	}

	return async () => {
		// Types a few letters before measuring, because the processor's caches are cold after a pause.
		await typeAndWait('and ');
		const before = await readClocks();
		const wait = await typeAndWait(TEXT);
		const after = await readClocks();
		return {
			script: (after.script - before.script) / TEXT.length,
			work: (after.work - before.work) / TEXT.length,
			wait: wait / TEXT.length,
		};
	};
}

/**
 * Returns the lower quartile of a cost: what a key stroke costs while the machine has little else to do.
 *
 * @param {Cost[]} costs
 * @param {keyof Cost} part
 */
const lowerQuartile = (costs, part) =>
	costs.map((cost) => cost[part]).sort((a, b) => a - b)[costs.length >> 2] ?? NaN;

/**
 * Types into all editors in turns, so that other work on the machine slows them alike.
 *
 * @returns {Promise<{ name: string, length: number, cost: Cost }[]>}
 */
async function measureKeys() {
	const folder = await mkdtemp(join(tmpdir(), 'tessaro-typing-'));
	const server = await serveEditors(folder);
	const browser = await chromium.launch({ executablePath: await findChromium() });
	/** @type {{ name: string, length: number, type: () => Promise<Cost>, costs: Cost[] }[]} */
	const pages = [];
	for (const { name, lengths, getAddress } of EDITORS) {
		for (const length of lengths) {
			const url = new URL(getAddress(length), server.resolvedUrls?.local[0]).href;
			pages.push({ name, length, type: await openPage(browser, url), costs: [] });
		}
	}
	for (let round = 0; round < ROUNDS; round++) {
		for (const { type, costs } of pages) costs.push(await type());
	}
	await browser.close();
	await server.close();
	await rm(folder, { recursive: true });
	return pages.map(({ name, length, costs }) => ({
		name,
		length,
		cost: {
			script: lowerQuartile(costs, 'script'),
			work: lowerQuartile(costs, 'work'),
			wait: lowerQuartile(costs, 'wait'),
		},
	}));
}

/**
 * Compares the cost of a key stroke in the whole editor with that in ProseMirror's view. The comparison uses
 * the time of all work in the page: an editor can also keep the browser busy outside scripts, and the time
 * until the frame appears depends on what else runs.
 *
 * @returns {Promise<import('../index.ts').Comparison[]>}
 */
export async function benchTyping() {
	await installChromium();
	const pages = await measureKeys();
	console.log(`Milliseconds for a key, on a processor slowed down ${SLOWDOWN} times\n`);
	const row = (/** @type {string} */ label, /** @type {string[]} */ ...cells) =>
		console.log(label.padEnd(30) + cells.map((cell) => cell.padStart(10)).join(''));
	row('', 'scripts', 'all work', 'to frame');
	for (const { name, length, cost } of pages) {
		const { script, work, wait } = cost;
		const times = [script, work, wait].map((time) => time.toFixed(1));
		row(`${name}, ${length.toLocaleString('en')} paragraphs`, ...times);
	}
	console.log();
	const workOf = (/** @type {string} */ editor, /** @type {number} */ paragraphs) =>
		pages.find(({ name, length }) => name === editor && length === paragraphs)?.cost.work ?? NaN;
	return [
		{
			label: 'a key in 1,000 paragraphs / ProseMirror’s',
			ours: workOf('Tessaro', 1000),
			yardstick: workOf('ProseMirror', 1000),
			limit: 0.5,
		},
		{
			label: 'a key in 5,000 paragraphs / in 100',
			ours: workOf('Tessaro', 5000),
			yardstick: workOf('Tessaro', 100),
			limit: 1.3,
		},
	];
}
