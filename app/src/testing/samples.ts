import { getBlockTypes, serialize } from '@veltrane/blocks';
import { type Random, getEveryVersion } from '@veltrane/blocks/testing';
import { block, group, paragraphs, postOf } from '@veltrane/blocks/testing/markup';
import { type NextWord, createFullBlock } from './full-block';

type Write = (word: NextWord) => string;

const TORN = '<u>Torn</u>';
/** Adds an element to the block's markup that its type doesn't know, which makes the block invalid. */
const tear = (html: string, word: NextWord) =>
	html.replace(/(?=\n<!-- \/vt:\S+ -->$)/, TORN.replace('Torn', word()));

const item = (text: string, below = '') => block('list-item', `<li>${text}${below}</li>`);
const list = (...items: string[]) =>
	block('list', `<ul class="vt-block-list">${postOf(...items)}</ul>`);
const image = (word: NextWord, caption = '') =>
	block(
		'image',
		`<figure class="vt-block-image"><a href="https://example.org/${word()}"><img src="https://example.org/${word()}.jpg" alt="${word()}" title="${word()}"/></a>${caption}</figure>`,
		{ linkDestination: 'custom' },
	);

/** Blocks that can't be derived from a block type: empty, damaged, locked and unknown ones. */
const unusual: readonly Write[] = [
	() => paragraphs(''),
	(word) =>
		paragraphs(`${word()} ${word()}<br>${word()} <a href="https://a.org/${word()}">${word()}</a>`),
	(word) => `<p>${word()} <b>${word()}</b></p>\n<ul><li>${word()}</li></ul>`,
	(word) => tear(paragraphs(word()), word),
	(word) => image(word, `<figcaption class="vt-element-caption">${word()}</figcaption>`),
	(word) => list(item(word(), list(item(word()))), item(word())),
	(word) => list(item(word()), tear(item(word(), list(item(word()))), word), item(word())),
	(word) => list(item(word(), tear(list(item(word())), word)), item(word())),
	(word) => group(tear(group(paragraphs(word())), word) + paragraphs(word())),
	(word) => group(postOf(tear(image(word), word), paragraphs(word()))),
	(word) =>
		block('group', `<div class="vt-block-group">${postOf(paragraphs(word()), image(word))}</div>`, {
			templateLock: 'all',
		}),
	(word) =>
		block('group', `<div class="vt-block-group">${paragraphs(word(), word())}</div>`, {
			allowedBlocks: ['core/paragraph'],
		}),
];

let samples: readonly Write[] | undefined;

/** Lists every version of every block type, with all the content that it can hold, and the unusual blocks. */
const listSamples = (): readonly Write[] =>
	(samples ??= [
		...unusual,
		...[...getEveryVersion()]
			// Leaves out the variants of the social link, which are one type under many names, and
			// `core/missing`, which no post names.
			.filter(({ label }) => !/social-link-|core\/missing/.test(label))
			.map(
				({ write }): Write =>
					(word) =>
						write(word),
			),
		...getBlockTypes()
			.filter(({ name }) => !/social-link-|freeform$/.test(name))
			.map(
				({ name }): Write =>
					(word) =>
						serialize([createFullBlock(name, word)]),
			),
	]);

export const pickBlock = (random: Random, word: NextWord): string =>
	random.pick(listSamples())(word);

/** HTML that other apps put on the clipboard. */
const clips: readonly Write[] = [
	(word) => `<b>${word()}</b> ${word()}`,
	(word) => `<p>${word()}</p><p>${word()}</p>`,
	(word) =>
		`<h2>${word()}</h2><ul><li>${word()}</li><li>${word()}<ul><li>${word()}</li></ul></li></ul>`,
	(word) => `<p>${word()} <img src="https://example.org/${word()}.jpg"> ${word()}</p>`,
	(word) => `<blockquote><p>${word()}</p></blockquote><pre>${word()}\n${word()}</pre>`,
	(word) => `<table><tr><td>${word()}</td><td>${word()}</td></tr></table>`,
];

export const pickClip = (random: Random, word: NextWord): string =>
	random.chance(0.4) ? pickBlock(random, word) : random.pick(clips)(word);
