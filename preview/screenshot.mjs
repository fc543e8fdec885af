/**
 * Pictures of the preview: node preview/screenshot.mjs ADDRESS FILE [options]
 * See preview/README.md.
 */
import { mkdir } from 'node:fs/promises';
import { dirname, resolve } from 'node:path';
import { fileURLToPath, pathToFileURL } from 'node:url';
import { parseArgs } from 'node:util';
import { chromium } from 'playwright-core';
import { createServer } from 'vite';
import { findChromium } from '../scripts/chromium.mjs';

const { values: options, positionals } = parseArgs({
	allowPositionals: true,
	options: {
		width: { type: 'string', default: '390' },
		height: { type: 'string', default: '844' },
		scale: { type: 'string', default: '2' },
		port: { type: 'string' },
		wait: { type: 'string', default: '0' },
		steps: { type: 'string' },
		full: { type: 'boolean', default: false },
	},
});
const [address, file] = positionals;
if (address === undefined || !file) {
	console.error(
		'node preview/screenshot.mjs ADDRESS FILE [--width 390] [--height 844] [--steps FILE]',
	);
	process.exit(2);
}

/** The preview that runs on the chosen port, or one of its own for this picture. */
async function findServer() {
	const { port } = options;
	if (port) {
		const url = `http://localhost:${port}/`;
		const answers = await fetch(url).then(
			(answer) => answer.ok,
			() => false,
		);
		if (answers) return { url, close: async () => {} };
	}
	const server = await createServer({
		configFile: fileURLToPath(new URL('../vite.config.ts', import.meta.url)),
		// The page must not reload in the middle because somebody saves a file.
		server: { port: Number(port ?? 0), open: false, hmr: false, watch: null },
		logLevel: 'error',
	});
	await server.listen();
	return { url: `http://localhost:${server.config.server.port}/`, close: () => server.close() };
}

/** In a frame: waits until its views are drawn and nothing in them has changed for some pictures. */
async function rest() {
	const CALM_FRAMES = 15;
	const LONGEST = 10_000;
	const start = performance.now();
	let calm = 0;
	const observer = new MutationObserver(() => (calm = 0));
	observer.observe(document, { subtree: true, childList: true, attributes: true });
	const isEmpty = () => document.getElementById('root')?.childElementCount === 0;
	// What moves for ever is taken as it is.
	while ((isEmpty() || calm < CALM_FRAMES) && performance.now() - start < LONGEST) {
		// A page of another site gets no pictures while it is out of sight.
		await new Promise((next) => {
			requestAnimationFrame(next);
			setTimeout(next, 250);
		});
		calm++;
	}
	observer.disconnect();
}

/**
 * Both schemes of a page and the editor in its device are frames, which are there once the page is drawn.
 *
 * @param {import('playwright-core').Page} page
 */
async function waitUntilDrawn(page) {
	await page.mainFrame().evaluate(rest);
	await Promise.all(
		page
			.mainFrame()
			.childFrames()
			.map((frame) => frame.evaluate(rest)),
	);
}

const server = await findServer();
const browser = await chromium.launch({ executablePath: await findChromium() });
try {
	const page = await browser.newPage({
		viewport: { width: Number(options.width), height: Number(options.height) },
		deviceScaleFactor: Number(options.scale),
		hasTouch: true,
	});
	page.on('console', (message) => {
		if (message.type() === 'error') console.error(message.text());
	});
	page.on('pageerror', (error) => console.error(error));
	await page.goto(new URL(address, server.url).href);
	await waitUntilDrawn(page);
	try {
		if (options.steps) {
			const steps = await import(pathToFileURL(resolve(options.steps)).href);
			await steps.default(page);
			await waitUntilDrawn(page);
		}
		await page.waitForTimeout(Number(options.wait));
	} finally {
		// A step that failed is best understood by what the page shows then.
		await mkdir(dirname(resolve(file)), { recursive: true });
		await page.screenshot({ path: file, fullPage: options.full });
	}
} finally {
	await browser.close();
	await server.close();
}
