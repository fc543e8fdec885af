/**
 * Takes the pictures of the help screens from the editor itself, so that they show what users see:
 * node preview/help-pictures.mjs [NAME…]
 */
import { writeFile } from 'node:fs/promises';
import { chromium } from 'playwright-core';
// @ts-expect-error -- it comes without types
import UPNG from 'upng-js';
import { findChromium } from '../scripts/chromium.mjs';
import { findServer, waitUntilDrawn } from './camera.mjs';

const FOLDER = new URL('../packages/editor/src/help/images/', import.meta.url);
const SCREEN = { width: 390, height: 676 };
/** The part of the screen that each picture shows. The help screens display pictures in this shape. */
const FRAME = { x: 0, width: 390, height: 240 };
const COLOURS = 96;

/** The top edge of pictures that begin with the title. Most of the space above the title is left out. */
const TOP = 36;
const BELOW_TITLE = TOP + 56;
const BOTTOM = SCREEN.height - FRAME.height;

/** @type {(name: string, html: string, attributes?: object) => string} */
const block = (name, html, attributes) =>
	`<!-- vt:${name} ${attributes ? `${JSON.stringify(attributes)} ` : ''}-->${html}<!-- /vt:${name} -->`;
/** @param {string} html */
const paragraph = (html) => block('paragraph', `<p>${html}</p>`);
/** @param {string} text */
const heading = (text) => block('heading', `<h2 class="vt-block-heading">${text}</h2>`);
/** @param {string} name */
const addressOf = (name) => `${server.url}src/host/site/media/${name}.svg`;
/** @param {string} name */
const image = (name) =>
	block('image', `<figure class="vt-block-image"><img src="${addressOf(name)}" alt=""/></figure>`);
/** @param {string} text */
const button = (text) =>
	block(
		'button',
		`<div class="vt-block-button"><a class="vt-block-button__link vt-element-button">${text}</a></div>`,
	);
/** @param {string[]} texts */
const buttons = (...texts) =>
	block('buttons', `<div class="vt-block-buttons">${texts.map(button).join('')}</div>`);
/** @type {(name: string, inner: string) => string} */
const cover = (name, inner) =>
	block(
		'cover',
		`<div class="vt-block-cover" style="min-height:150px"><span aria-hidden="true" class="vt-block-cover__background has-background-dim-30 has-background-dim"></span><img class="vt-block-cover__image-background" alt="" src="${addressOf(name)}" data-object-fit="cover"/><div class="vt-block-cover__inner-container">${inner}</div></div>`,
		{ url: addressOf(name), dimRatio: 30, minHeight: 150 },
	);

const server = await findServer();

const LAST = 'By noon the harbour is awake.';
const story = [
	image('harbour'),
	heading('Down to the quay'),
	paragraph('The path begins behind the old quay.'),
	paragraph(LAST),
	paragraph('The boats are <strong>still</strong>, the <em>gulls</em> are not.'),
	paragraph('We are back for bread and lemons.'),
].join('');

/** @typedef {import('playwright-core').Page} Page */

/** @param {Page} page */
const selectLast = (page) => page.getByText(LAST).click();

/**
 * Draws a ring around the controls that a picture explains.
 *
 * @type {(page: Page, ...labels: RegExp[]) => Promise<void>}
 */
async function pointOut(page, ...labels) {
	for (const label of labels) {
		await page.getByLabel(label).evaluate((control) => {
			control.scrollIntoView({ inline: 'center', block: 'nearest' });
			const offset = (36 - control.clientHeight) / 2;
			control.style.cssText += `outline:3px solid #e8590c;outline-offset:${offset}px;border-radius:8px`;
		});
	}
}

/** @type {Record<string, { html: string, y: number, act?: (page: Page) => Promise<unknown> }>} */
const SCENES = {
	'block-layout-collage': {
		html: cover('pines', heading('Into the hills')) + buttons('Come along', 'See the map'),
		y: BELOW_TITLE,
	},
	'rich-text': {
		html: story,
		y: BOTTOM,
		async act(page) {
			await page.getByText('still', { exact: true }).dblclick();
			await pointOut(page, /^Bold/);
		},
	},
	'embed-media': { html: image('dunes'), y: BELOW_TITLE },
	'build-layouts': {
		html: cover('night', heading('A night outside')) + buttons('Book a tent', 'Read on'),
		y: BELOW_TITLE,
	},
	add: { html: story, y: BOTTOM, act: (page) => pointOut(page, /^Add block$/) },
	'drag-and-drop': {
		html: story.replace(image('harbour'), ''),
		y: TOP,
		async act(page) {
			const { x = 0, y = 0 } = (await page.getByText(LAST).boundingBox()) ?? {};
			const finger = await page.context().newCDPSession(page);
			/** @type {(type: 'touchStart' | 'touchMove', up: number) => Promise<unknown>} */
			const touch = (type, up) =>
				finger.send('Input.dispatchTouchEvent', {
					type,
					touchPoints: [{ x: x + 280, y: y + 10 - up }],
				});
			await touch('touchStart', 0);
			await page.getByTestId('draggable-chip').waitFor();
			for (const up of [10, 20, 30, 40, 50]) await touch('touchMove', up);
		},
	},
	move: {
		html: story,
		y: BOTTOM,
		act: (page) =>
			selectLast(page).then(() => pointOut(page, /^Move block up/, /^Move block down/)),
	},
	options: {
		html: story,
		y: BOTTOM,
		act: (page) => selectLast(page).then(() => pointOut(page, /^Open Block Actions Menu/)),
	},
	settings: {
		html: story,
		y: BOTTOM,
		act: (page) => selectLast(page).then(() => pointOut(page, /^Open Settings/)),
	},
};

/** @param {Buffer} png */
function shrink(png) {
	const picture = UPNG.decode(png);
	return Buffer.from(UPNG.encode(UPNG.toRGBA8(picture), picture.width, picture.height, COLOURS));
}

const chosen = process.argv.slice(2);
const browser = await chromium.launch({ executablePath: await findChromium() });
try {
	for (const [name, { html, y, act }] of Object.entries(SCENES)) {
		if (chosen.length > 0 && !chosen.includes(name)) continue;
		for (const scheme of ['light', 'dark']) {
			const page = await browser.newPage({
				viewport: SCREEN,
				deviceScaleFactor: 2,
				hasTouch: true,
			});
			const query = new URLSearchParams({ bare: '', scheme, html, title: 'A morning by the sea' });
			await page.goto(`${server.url}?${query}`);
			await page.getByTestId('post-title').waitFor({ timeout: 120_000 });
			await waitUntilDrawn(page);
			await act?.(page);
			await waitUntilDrawn(page);
			const png = await page.screenshot({ clip: { ...FRAME, y } });
			await writeFile(new URL(`${name}-${scheme}.png`, FOLDER), shrink(png));
			await page.close();
		}
	}
} finally {
	await browser.close();
	await server.close();
}
