/** Records of a site may lack any of their fields: no view may crash because of it. */
import type * as Data from '@veltrane/data';
import {
	block,
	bundled,
	expect,
	fill,
	find,
	handOver,
	host,
	open,
	paragraphs,
	postOf,
	scenario,
	swipeSheetDown,
	tap,
	tapInto,
	type,
	wait,
} from '@veltrane/phone';
import { everything } from './everything';

const SITE = 'https://site.example';

/** A record with the fields of a category, a picture and a synced pattern. */
const WHOLE = {
	id: 9,
	name: 'Hours',
	parent: 0,
	title: { raw: 'Hours' },
	content: { raw: paragraphs('8 to 17') },
	caption: { raw: '' },
	source_url: `${SITE}/9.jpg`,
	media_details: { sizes: { large: { source_url: `${SITE}/9-l.jpg` } } },
};
const FOUND = { id: 9, title: 'Hours', url: `${SITE}/hours`, type: 'post', subtype: 'page' };

const nullify = (record: object) =>
	Object.fromEntries(Object.keys(record).map((field) => [field, null]));

/** Incomplete records. The id of each is its index in this list. */
const HOLES = [
	null,
	{},
	{ id: 2 },
	{ ...nullify({ ...WHOLE, ...FOUND, html: '', type: '', provider_name: '' }), id: 3 },
	{ id: 4, title: nullify(WHOLE.title), content: {}, media_details: { sizes: { large: null } } },
];

function answer(path: string): unknown {
	const [, id] = /(?:\/|%2F)(\d)(?:\?|$)/.exec(path) ?? [];
	if (id) return HOLES[Number(id)];
	return path.includes('/search?') ? [...HOLES.slice(0, 4), FOUND] : [...HOLES, WHOLE];
}

const picture = (id: number) =>
	block(
		'image',
		`<figure class="vt-block-image size-large"><img src="${SITE}/${id}.jpg" alt="" class="vt-image-${id}"/></figure>`,
		{ id, sizeSlug: 'large' },
	);

scenario('shows all that a site has, whatever some of its records lack', async () => {
	host.answer({ fetchRequest: async (path) => answer(path) });
	const askedFor = HOLES.flatMap((_, id) => [
		picture(id),
		`<!-- vt:file {"id":${id},"href":"${SITE}/a.pdf"} -->\n<div class="vt-block-file"><a href="${SITE}/a.pdf">a</a></div>\n<!-- /vt:file -->`,
		`<!-- vt:block {"ref":${id}} /-->`,
		`<!-- vt:embed {"url":"https://vimeo.com/${id}"} -->\n<figure class="vt-block-embed"><div class="vt-block-embed__wrapper">\nhttps://vimeo.com/${id}\n</div></figure>\n<!-- /vt:embed -->`,
	]);
	const gallery = `<!-- vt:gallery {"linkTo":"none"} -->\n<figure class="vt-block-gallery has-nested-images columns-default is-cropped">${HOLES.map((_, id) => picture(id)).join('\n\n')}</figure>\n<!-- /vt:gallery -->`;
	await open(
		postOf(paragraphs('One'), '<!-- vt:latest-posts /-->', gallery, ...askedFor),
		everything,
	);

	// The settings sheet stays open and shows the settings of each block that is selected.
	const { dispatch, select } = bundled<typeof Data>('platform/data/src/index.ts');
	dispatch('core/edit-post')!.openGeneralSidebar('edit-post/block');
	for (const clientId of select('core/block-editor')!.getBlockOrder()) {
		dispatch('core/block-editor')!.selectBlock(clientId);
		await wait(100);
	}
	await swipeSheetDown();
	expect(await handOver()).toMatchObject({ changed: false });

	await tap('Add block');
	await fill(find('Search blocks'), 'Hour');
	await wait(500);
	find('Hours');
	await swipeSheetDown();

	await tapInto('One', 0, 3);
	await tap('Link');
	await tap(/^Link to/);
	await fill(find('Search or type URL'), 'Hour');
	await wait(1000);
	find('Hours');

	await open(paragraphs('One'), everything);
	await tapInto('One');
	await type(' [[Ho');
	await wait(1000);
	find('Hours');
	expect(host.requests('logException')).toEqual([]);
});
