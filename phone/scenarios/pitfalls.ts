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
	views,
	wait,
} from '@veltrane/phone';
import { everything } from './everything';

const PICTURE = 'https://site.example/a.jpg';
const FILM = 'https://vimeo.com/1';
const SITE_ANSWERS = {
	oembed: { type: 'video', provider_name: 'Vimeo', html: '<iframe></iframe>', width: 4, height: 3 },
	'/videos/': { post_id: 7, privacy_setting: 0, duration: 9 },
	'check-ownership': { 'video-belong-to-site': true },
};

const film = block(
	'embed',
	`<figure class="vt-block-embed is-type-video is-provider-vimeo vt-block-embed-vimeo"><div class="vt-block-embed__wrapper">\n${FILM}\n</div></figure>`,
	{ url: FILM, type: 'video', providerNameSlug: 'vimeo' },
);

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

/** Opens a post with a web page, which tells that it is ready and how high it is. */
async function openPage(html: string): Promise<void> {
	host.answer({
		fetchRequest: (path) =>
			Promise.resolve(Object.entries(SITE_ANSWERS).find(([part]) => path.includes(part))?.[1]),
		postRequest: () => Promise.resolve({ metadata_token: 'T' }),
	});
	await open(postOf(paragraphs('Before'), html, paragraphs('After')), everything);
	await wait(1000);
	const page = views().find(({ name }) => name === 'RNCWebView')!;
	for (const message of [
		{ action: 'resize', height: 268 },
		{ type: 'message', event: 'reelix_ready' },
	])
		emit(page, 'topMessage', { data: JSON.stringify(message) });
	await wait(500);
}

scenario('pitfalls', async () => {
	await openPage(film);
	picture('an embed');
	await openPage('<!-- vt:reelix/video {"guid":"a1B2c3D4"} /-->');
	picture('a hosted film');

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
