import { createBlock, serialize, switchToBlockType } from '@veltrane/blocks';
import { expect, test } from 'vitest';
import { registerBlockModels } from '../models';
import { pictureAsText } from './kept-words';

registerBlockModels();

const SITE = 'https://site.example/2024';
const url = `${SITE}/IMG-1-300x200.jpg`;

test.each<[what: string, picture: object, texts: string[]]>([
	['the name of its file', { title: 'IMG 1' }, []],
	[
		'the name of a file that is one of several',
		{ title: 'photo (1)', url: `${SITE}/photo-1-2-300x200.jpg` },
		[],
	],
	['a link to its file', { href: `${SITE}/IMG-1.jpg`, title: 'IMG-1' }, []],
	['a link to its page', { href: `${SITE}/img-1`, rel: 'attachment' }, []],
	['a title', { title: 'Boats' }, ['Boats']],
	['a title that is nearly that of its file', { title: 'IMG', url: `${SITE}/IMG2.jpg` }, ['IMG']],
	[
		'a link to another file of that name',
		{ href: `${SITE}/IMG-1.pdf`, title: 'Boats' },
		[`<a href="${SITE}/IMG-1.pdf">Boats</a>`],
	],
])('of a classic picture, %s becomes a text only if it says something', (_, picture, texts) => {
	const blocks = pictureAsText({ url, linkDestination: 'custom', ...picture });
	expect(blocks.map(({ attributes }) => String(attributes.content))).toEqual(texts);
});

const LINK = 'See <a href="https://a.org">a</a>';

test.each([
	['core/image', 'core/gallery', {}, LINK],
	['core/image', 'core/file', {}, LINK],
	['core/video', 'core/file', { src: 'a.mp4' }, LINK],
	['core/video', 'core/file', { src: 'a.mp4' }, 'See <em>a</em>'],
])('the caption of a %s stays in a %s: %j', (from, to, attributes, caption) => {
	const blocks = switchToBlockType(createBlock<string>(from, { ...attributes, caption }), to)!;
	expect(serialize(blocks).split(caption)).toHaveLength(2);
});
