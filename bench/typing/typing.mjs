import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { chromium } from 'playwright-core';
import { build, preview } from 'vite';
import { findChromium, installChromium } from '../../scripts/chromium.mjs';
import { root } from '../../scripts/workspaces.mjs';

/** How much slower than a computer a phone is. */
const SLOWDOWN = 4;
const ROUNDS = 12;
const TEXT = 'the tide ';

/** The editors, and how many paragraphs are in their posts. */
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
 * What a key costs, in milliseconds.
 *
 * @typedef {object} Cost
 * @property {number} script the time that scripts take
 * @property {number} work all that the page does for it, its frame included
 * @property {number} wait how long it takes until that frame is on the screen
 */

/**
 * Builds both editors as they would be shipped, and serves them.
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

/** In the page: calls `tellFrame` with the time that has passed when a key's frame is on the screen. */
function followKeys() {
	const { tellFrame } = /** @type {any} */ (globalThis);
	const { port1, port2 } = new MessageChannel();
	// What is sent as a frame begins arrives once it has been drawn.
	port1.onmessage = ({ data }) => tellFrame(String(performance.now() - data));
	addEventListener(
		'keydown',
		({ timeStamp }) => requestAnimationFrame(() => port2.postMessage(timeStamp)),
		true,
	);
}

/**
 * Opens a page on a phone and puts the caret into its third paragraph. The function that comes back
 * types a few words there and answers what a key cost.
 *
 * @param {import('playwright-core').Browser} browser
 * @param {string} url
 * @returns {Promise<() => Promise<Cost>>}
 */
async function openPage(browser, url) {
	// Pages of one context may share a thread.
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
	// In the thread's own time: what else the machine does isn't in it.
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
		// After a pause the processor has forgotten everything.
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
 * What a key costs while the machine has little else to do.
 *
 * @param {Cost[]} costs
 * @param {keyof Cost} part
 */
const lowerQuartile = (costs, part) =>
	costs.map((cost) => cost[part]).sort((a, b) => a - b)[costs.length >> 2] ?? NaN;

/**
 * Types into all editors in turns, so that whatever else the machine does slows them alike.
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
 * What a key costs in the whole editor and in ProseMirror's view. All that the page does is compared:
 * an editor can also keep the browser busy, and how long a frame takes depends on what else runs.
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
