/**
 * Takes pictures of the screens on which a phone's layout differs most from a browser's:
 * `npm run pictures -- phone/scenarios/pitfalls.ts`.
 */
import {
	block,
	emit,
	fill,
	find,
	group,
	host,
	open,
	paragraphs,
	picture,
	postOf,
	scenario,
	tap,
	tapInto,
	type,
	wait,
} from '@veltrane/phone';
import { everything } from './everything';
import { films, openFilm } from './films';

const PICTURE = 'https://site.example/a.jpg';
const image = (caption = '') =>
	block(
		'image',
		`<figure class="vt-block-image"><img src="${PICTURE}" alt=""/>${caption}</figure>`,
	);

const button = (label: string) =>
	block(
		'button',
		`<div class="vt-block-button"><a class="vt-block-button__link vt-element-button">${label}</a></div>`,
	);

const cover = block(
	'cover',
	`<div class="vt-block-cover"><span aria-hidden="true" class="vt-block-cover__background has-background-dim"></span><img class="vt-block-cover__image-background" alt="" src="${PICTURE}" data-object-fit="cover"/><div class="vt-block-cover__inner-container">${paragraphs('Sea')}</div></div>`,
	{ url: PICTURE, dimRatio: 50 },
);

const blackGroup = block(
	'group',
	`<div class="vt-block-group has-black-background-color has-background">${image('<figcaption class="vt-element-caption">The last boat home</figcaption>')}</div>`,
	{ backgroundColor: 'black' },
);

scenario('pitfalls', async () => {
	for (const [name, html] of Object.entries(films)) {
		const page = await openFilm(postOf(paragraphs('Before'), html, paragraphs('After')));
		for (const message of [
			{ action: 'resize', height: Math.round(0.75 * page.frame.width) },
			{ type: 'message', event: 'reelix_ready' },
		])
			emit(page, 'topMessage', { data: JSON.stringify(message) });
		await wait(500);
		picture(name);
	}

	const buttons = postOf(button('Read on'), button('Subscribe to the newsletter'));
	await open(block('buttons', `<div class="vt-block-buttons">${buttons}</div>`), everything);
	picture('buttons');

	await open('', everything);
	await tap('Add block');
	await tap('Cover block');
	picture('a new cover');

	await open(group(paragraphs('One', 'Two')), everything);
	await tapInto('Two');
	await wait(500);
	picture('the name of a block in a group');

	await open(cover, everything);
	await tapInto('Sea');
	await tap('Navigate Up');
	await tap('Open Settings');
	await wait(500);
	picture('the settings of a cover');

	const found = [{ title: 'Hello, harbour', url: 'https://site.example/?p=1', subtype: 'post' }];
	host.answer({ fetchRequest: async () => found });
	await open(image(), everything);
	await tap('Image Block. Row 1');
	await tap('Open Settings');
	await tap(/^Link to/);
	await tap(/^Custom URL/);
	await fill(find('Search or type URL'), 'hello');
	await wait(500);
	picture('the links that were found');

	await open(blackGroup, everything);
	picture('a caption in a black group');

	await open(paragraphs('One', ''), everything);
	await tapInto('');
	await type('/');
	await wait(500);
	picture('what a slash offers');

	host.send('showEditorHelp');
	await wait(900);
	await tap('What is a block?');
	picture('a page of the help');
});
