// Runs a file of scenarios, and saves the pictures that it takes in `build/pictures/`.
import { mkdir, rm } from 'node:fs/promises';
import { join } from 'node:path';
import { chromium } from 'playwright-core';
import { findChromium } from '../../scripts/chromium.mjs';
import { root } from '../../scripts/workspaces.mjs';
import { platforms } from './project.mjs';
import { runOnPhone } from './run.mjs';

/** @typedef {Extract<import('../src/runtime/report.ts').Report, { kind: 'picture' }>} Picture */

/** How many pictures are on a contact sheet, and how many of them side by side. */
const [SHEET, ROW] = [10, 5];

const [file = 'phone/scenarios/gallery.ts'] = process.argv.slice(2);
const reports = await Promise.all(platforms.map((platform) => runOnPhone(file, { platform })));
const browser = await chromium.launch({ executablePath: await findChromium() });
const page = await browser.newPage();

/**
 * @param {Picture[]} pictures
 * @param {string} folder
 */
async function save(pictures, folder) {
	await rm(folder, { recursive: true, force: true });
	await mkdir(folder, { recursive: true });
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
				body { display: inline-grid; grid-template-columns: repeat(${ROW}, auto); font: 13px sans-serif; }
				figure { display: grid; margin: 4px; width: min-content; }
				img { border: 1px solid; }
			</style>${figures.slice(at, at + SHEET).join('')}`,
		);
		const path = join(folder, `sheet-${String(at / SHEET + 1).padStart(2, '0')}.png`);
		await page.locator('body').screenshot({ path });
	}
}

for (const [at, platform] of platforms.entries()) {
	const folder = join(root, 'build/pictures', platform);
	const taken = (reports[at] ?? []).filter((report) => report.kind === 'picture');
	await save(taken, folder);
	console.log(`${taken.length} pictures in ${folder}`);
	for (const report of reports[at] ?? []) if (report.kind === 'fault') console.error(report.text);
}
await browser.close();
