/**
 * Takes a picture of the preview:
 *
 *     node preview/screenshot.mjs ADDRESS FILE [options]
 *
 * preview/README.md describes the options.
 */
import { mkdir } from 'node:fs/promises';
import { dirname, resolve } from 'node:path';
import { pathToFileURL } from 'node:url';
import { parseArgs } from 'node:util';
import { chromium } from 'playwright-core';
import { findChromium } from '../scripts/chromium.mjs';
import { findServer, waitUntilDrawn } from './camera.mjs';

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

const server = await findServer(options.port);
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
		// The picture is taken even if a step has failed, because it shows best what went wrong.
		await mkdir(dirname(resolve(file)), { recursive: true });
		await page.screenshot({ path: file, fullPage: options.full });
	}
} finally {
	await browser.close();
	await server.close();
}
