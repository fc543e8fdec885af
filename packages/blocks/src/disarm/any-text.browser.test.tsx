/**
 * Puts random attacks into whole pages, which a browser reads. `SEEDS=17` or `SEEDS=1000-9999` plays other
 * attacks than the usual ones.
 */
import { expect, test } from 'vitest';
import { commands } from 'vitest/browser';
import { createAttack } from '../testing/attacks';
import { chooseSeeds, createRandom } from '../testing/random';
import { dropWhatActs } from './elements';
import { disarmAttributes, disarmText } from './settings';

const SITE = 'https://elsewhere.test/';
const END = '<p>The end</p>';

/** How many pages the browser reads at a time. */
const PAGES = 25;

const cut = <Item,>(items: readonly Item[], size: number): Item[][] =>
	Array.from({ length: Math.ceil(items.length / size) }, (_, index) =>
		items.slice(index * size, (index + 1) * size),
	);

/**
 * Puts the attacks of these seeds into pages, `textsInPage` into each. Returns what happened in the pages,
 * each with the seed of its attack, such as "ran 17".
 */
async function play(
	seeds: readonly number[],
	disarm: (text: string) => unknown,
	textsInPage = 20,
): Promise<string[]> {
	const pages = cut(seeds, textsInPage).map((some) => {
		const articles = some.map((seed) => {
			const text = String(disarm(createAttack(createRandom(seed), `${SITE}${seed}/`)));
			return `<article title="${seed}"><figure><figcaption>${text}</figcaption></figure></article>`;
		});
		return { some, html: `<!doctype html><title>a</title><body>${articles.join('\n')}${END}` };
	});
	const deeds: string[] = [];
	for (const read of cut(pages, PAGES)) {
		const readings = await commands.readPages(read.map(({ html }) => html));
		for (const [index, { ran, asked, pictures, end }] of readings.entries()) {
			const elsewhere = asked.filter((url) => !pictures.includes(url));
			deeds.push(...ran.map((seed) => `ran ${seed}`));
			deeds.push(...elsewhere.map((url) => `asked ${url.slice(SITE.length)}`));
			if (end !== END) deeds.push(`goes on ${read[index]!.some.join()}`);
		}
	}
	return deeds;
}

const seeds = chooseSeeds('1-400', import.meta.env.SEEDS);
const ENDLESS = 1e8;

test(
	'a text of a stranger does nothing in a page, and ends where it ends',
	async () => expect(await play(seeds, disarmText)).toEqual([]),
	ENDLESS,
);

test(
	'a setting that becomes markup does nothing either',
	async () => {
		const disarm = (text: string) => disarmAttributes('acme/box', { text }, dropWhatActs).text;
		expect(await play(seeds, disarm)).toEqual([]);
	},
	ENDLESS,
);

test(
	'a setting that is pasted runs nothing',
	async () => {
		const disarm = (text: string) => disarmAttributes('acme/box', { text }).text;
		// A pasted setting may be no markup at all, so elements that it leaves open aren't closed. Each
		// attack gets a page of its own for that reason.
		const deeds = await play(seeds.slice(0, seeds.length / 8), disarm, 1);
		expect(deeds.filter((deed) => deed.startsWith('ran'))).toEqual([]);
	},
	ENDLESS,
);

test('while most of them act where nobody disarms them', async () => {
	const deeds = await play(seeds.slice(0, 20), String, 1);
	expect(new Set(deeds.map((deed) => parseInt(deed.replace(/\D+/, '')))).size).toBeGreaterThan(10);
});
