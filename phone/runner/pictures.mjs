// Runs a file of scenarios, and saves the pictures that it takes in `build/pictures/`.
import { mkdir, rm } from 'node:fs/promises';
import { join } from 'node:path';
import { parseArgs } from 'node:util';
import { findChromium, installChromium } from '../../scripts/chromium.mjs';
import { installPackages } from '../../scripts/install.mjs';
import { root } from '../../scripts/workspaces.mjs';
import { platforms } from './project.mjs';

installPackages();
await installChromium();
const { chromium } = await import('playwright-core');
const { runOnPhone } = await import('./run.mjs');

/** @typedef {Extract<import('../src/runtime/report.ts').Report, { kind: 'picture' }>} Picture */

/** How many pictures are on a contact sheet. */
const SHEET = 10;

/**
 * What differs from the usual phone, by the option that asks for it.
 *
 * @type {Record<string, Partial<import('../src/runtime/setup.ts').Device>>}
 */
const CONDITIONS = {
	dark: { scheme: 'dark' },
	large: { textSize: 2 },
	rtl: { isRTL: true },
	sideways: {
		width: 844,
		height: 390,
		insets: { top: 0, left: 47, right: 47, bottom: 21 },
		keyboardHeight: 200,
	},
	smallest: { width: 320, height: 568, insets: { top: 0, left: 0, right: 0, bottom: 0 } },
	tablet: { width: 820, height: 1180 },
};

const { values, positionals } = parseArgs({
	options: Object.fromEntries(Object.keys(CONDITIONS).map((name) => [name, { type: 'boolean' }])),
	allowPositionals: true,
});
const chosen = Object.keys(CONDITIONS).filter((name) => values[name]);
const [file = 'phone/scenarios/gallery.ts'] = positionals;
// A picture has one pixel for each point. Between pixels, a line would show beside the view that covers it.
const device = Object.assign({ pixelsPerPoint: 1 }, ...chosen.map((name) => CONDITIONS[name]));
const reports = await Promise.all(
	platforms.map((platform) =>
		runOnPhone(file, { platform, parameters: { device, only: process.env.SCENARIO } }),
	),
);
const browser = await chromium.launch({ executablePath: await findChromium() });

/**
 * @param {Picture[]} pictures
 * @param {string} folder
 */
async function save(pictures, folder) {
	await rm(folder, { recursive: true, force: true });
	await mkdir(folder, { recursive: true });
	// A page of its own, because a page stays scrolled when its content is replaced.
	const page = await browser.newPage();
	const figures = [];
	for (const [at, { name, html, width, height }] of pictures.entries()) {
		const title = `${String(at + 1).padStart(3, '0')} ${name}`;
		const path = join(folder, `${title.replace(/\W+/g, '-')}.png`);
		await page.setViewportSize({ width, height });
		await page.setContent(html);
		const png = await page.screenshot({ path });
		const source = `data:image/png;base64,${png.toString('base64')}`;
		figures.push(`<figure>${title}<img src="${source}" width="${width}"></figure>`);
	}
	for (let at = 0; at < figures.length; at += SHEET) {
		await page.setContent(
			`<style>
				body { display: flex; flex-wrap: wrap; width: 2000px; margin: 0; font: 13px sans-serif; }
				figure { display: grid; margin: 4px; width: min-content; }
				img { border: 1px solid; }
			</style>${figures.slice(at, at + SHEET).join('')}`,
		);
		const path = join(folder, `sheet-${String(at / SHEET + 1).padStart(2, '0')}.png`);
		await page.locator('body').screenshot({ path });
	}
}

for (const [at, platform] of platforms.entries()) {
	const folder = join(root, 'build/pictures', [platform, ...chosen].join('-'));
	const taken = (reports[at] ?? []).filter((report) => report.kind === 'picture');
	await save(taken, folder);
	console.log(`${taken.length} pictures in ${folder}`);
	for (const report of reports[at] ?? []) {
		if (report.kind === 'fault' || report.kind === 'log') console.error(report.text);
	}
}
await browser.close();
