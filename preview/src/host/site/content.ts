import { SITE_ADDRESS } from './address';

const page = (id: number, title: string, slug: string, type: 'post' | 'page' = 'post') => ({
	id,
	title,
	url: SITE_ADDRESS + slug,
	type: 'post',
	subtype: type,
});

/** The posts and pages that the site's search finds. */
export const searchable = [
	page(101, 'A morning by the sea', 'a-morning-by-the-sea'),
	page(102, 'How we bake our bread', 'how-we-bake-our-bread'),
	page(103, 'Walking the old quay', 'walking-the-old-quay'),
	page(104, 'Letters from the lighthouse', 'letters-from-the-lighthouse'),
	page(105, 'About', 'about', 'page'),
	page(106, 'Opening hours', 'opening-hours', 'page'),
];

const category = (id: number, name: string, parent = 0) => ({
	id,
	name,
	parent,
	count: 2,
	slug: name.toLowerCase(),
});

export const categories = [
	category(1, 'News'),
	category(2, 'Travel'),
	category(3, 'Coast', 2),
	category(4, 'Recipes'),
];

const pattern = (id: number, title: string, content: string, status = '') => ({
	id,
	type: 'vt_block',
	status: 'publish',
	slug: title.toLowerCase().replaceAll(' ', '-'),
	title: { raw: title },
	content: { raw: content, protected: false },
	vt_pattern_category: [],
	vt_pattern_sync_status: status,
});

export const syncedPatterns = [
	pattern(
		201,
		'Opening hours',
		'<!-- vt:paragraph -->\n<p><strong>Open</strong> from Tuesday to Sunday, 8 to 17.</p>\n<!-- /vt:paragraph -->',
	),
	pattern(
		202,
		'Author’s note',
		'<!-- vt:quote -->\n<blockquote class="vt-block-quote"><!-- vt:paragraph -->\n<p>Written on the road, posted from the kitchen table.</p>\n<!-- /vt:paragraph --></blockquote>\n<!-- /vt:quote -->',
		'unsynced',
	),
];

export const theme = {
	stylesheet: 'plain',
	template: 'plain',
	status: 'active',
	name: { raw: 'Plain', rendered: 'Plain' },
	theme_supports: {
		'align-wide': true,
		'post-thumbnails': true,
		'responsive-embeds': true,
		formats: ['standard'],
	},
};
