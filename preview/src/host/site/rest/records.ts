import { SITE_ADDRESS } from '../address';
import { syncedPatterns } from '../content';
import { builtInMedia, mediaRecord } from '../media';
import { paragraph, picture } from './patterns';

export interface SiteRecord {
	id: number | string;
	[field: string]: unknown;
}

/** Creates a text field of a record, with the text as it was written and as the site renders it. */
export const text = (raw: string) => ({ raw, rendered: raw });

const postType = (slug: string, base: string, noun: string, viewable = false) => ({
	slug,
	name: `${noun}s`,
	rest_base: base,
	rest_namespace: 'vt/v2',
	viewable,
	supports: { title: true, editor: true, excerpt: viewable, thumbnail: viewable, author: viewable },
	labels: {
		singular_name: noun,
		add_new_item: `Add New ${noun}`,
		view_item: `View ${noun}`,
		item_published: `${noun} published.`,
		item_published_privately: `${noun} published privately.`,
		item_scheduled: `${noun} scheduled.`,
		item_updated: `${noun} updated.`,
		item_reverted_to_draft: `${noun} reverted to draft.`,
		item_trashed: `${noun} trashed.`,
	},
});

export const postTypes = [
	postType('post', 'posts', 'Post', true),
	postType('page', 'pages', 'Page', true),
	postType('vt_template', 'templates', 'Template'),
	postType('vt_template_part', 'template-parts', 'Template Part'),
	postType('vt_block', 'blocks', 'Pattern'),
	postType('vt_navigation', 'navigation', 'Navigation Menu'),
];

const taxonomy = (slug: string, base: string, noun: string, name: string) => ({
	slug,
	name,
	rest_base: base,
	rest_namespace: 'vt/v2',
	types: ['post'],
	hierarchical: slug === 'category',
	visibility: { show_ui: true },
	show_cloud: true,
	labels: {
		menu_name: name,
		singular_name: noun,
		add_new_item: `Add New ${noun}`,
		new_item_name: `New ${noun} Name`,
		most_used: 'Most Used',
	},
});

export const taxonomies = [
	taxonomy('category', 'categories', 'Category', 'Categories'),
	taxonomy('post_tag', 'tags', 'Tag', 'Tags'),
];

export const user = { id: 1, name: 'Mara', slug: 'mara' };

const group = (layout: object, ...texts: string[]) =>
	`<!-- vt:group ${JSON.stringify({ layout })} -->\n<div class="vt-block-group">${texts.map(paragraph).join('\n\n')}</div>\n<!-- /vt:group -->`;

/** Creates an empty post, with only the fields that every post has. */
export const newPost = (id: number, type: string): SiteRecord => ({
	id,
	type,
	status: 'draft',
	slug: '',
	author: user.id,
	title: text(''),
	content: text(''),
	excerpt: text(''),
	meta: {},
	template: '',
	date: '2024-05-04T09:00:00',
	modified: '2024-05-04T09:00:00',
	link: `${SITE_ADDRESS}?p=${id}`,
	permalink_template: `${SITE_ADDRESS}%postname%/`,
	...(type === 'post' && { categories: [], tags: [] }),
	_links: Object.fromEntries(
		['publish', 'assign-categories', 'create-categories', 'assign-tags', 'create-tags'].map(
			(right) => [`vt:action-${right}`, [{}]],
		),
	),
});

const post = (id: number, type: string, status: string, title: string, words: string) => ({
	...newPost(id, type),
	status,
	slug: title.toLowerCase().replaceAll(' ', '-'),
	title: text(title),
	content: text(words && paragraph(words)),
});

/** Creates a template or template part that belongs to the user, not to the theme. */
export const newTemplate = (slug: string, type: string): SiteRecord => ({
	id: `plain//${slug}`,
	type,
	slug,
	theme: 'plain',
	status: 'publish',
	source: 'custom',
	has_theme_file: false,
	_links: { 'vt:action-publish': [{}] },
	title: text(slug),
	content: text(''),
});

const themeFile = (slug: string, type: string, title: string, content: string): SiteRecord => ({
	...newTemplate(slug, type),
	source: 'theme',
	has_theme_file: true,
	title: text(title),
	content: text(content),
});

const around = (words: string) => `${paragraph(words)}\n\n<!-- vt:post-content /-->`;

/** Creates the records that the site starts with, by the name of their route. */
export const createCollections = (): Record<string, SiteRecord[]> => ({
	posts: [
		post(101, 'post', 'draft', 'A morning by the sea', 'The boats are still.'),
		post(102, 'post', 'publish', 'How we bake our bread', 'Flour, water and a night of rest.'),
		post(110, 'post', 'auto-draft', '', ''),
	],
	pages: [
		post(105, 'page', 'publish', 'About', 'Notes from a small harbour.'),
		{
			...post(106, 'page', 'draft', 'Around the harbour', ''),
			content: text(
				['table', 'rss', 'archives', 'categories', 'tag-cloud', 'calendar', 'latest-comments']
					.map((name) => `<!-- vt:${name} /-->`)
					.concat(
						'<!-- vt:html -->\n<p>Open at <b>six</b>.</p>\n<!-- /vt:html -->',
						'<!-- vt:text-columns -->\n<div class="vt-block-text-columns alignundefined columns-2"><div class="vt-block-column"><p>Ebb</p></div><div class="vt-block-column"><p>Flood</p></div></div>\n<!-- /vt:text-columns -->',
					)
					.join('\n\n'),
			),
		},
		{
			...post(107, 'page', 'draft', 'At the market', ''),
			content: text(
				[
					group({ type: 'constrained' }, 'The stalls open at six.'),
					group({ type: 'flex' }, 'Monday', 'Thursday', 'Saturday'),
					group({ type: 'grid' }, 'Herring', 'Mussels', 'Rye bread', 'Honey', 'Apples'),
				].join('\n\n'),
			),
		},
		{
			...post(109, 'page', 'draft', 'Pictures', ''),
			featured_media: 4,
			content: text(
				[
					`<!-- vt:gallery {"linkTo":"none","style":{"spacing":{"blockGap":"24px"}}} -->\n<figure class="vt-block-gallery has-nested-images columns-default is-cropped">${picture(2)}\n\n${picture(3)}</figure>\n<!-- /vt:gallery -->`,
					`<!-- vt:media-text -->\n<div class="vt-block-media-text is-stacked-on-mobile"><figure class="vt-block-media-text__media"></figure><div class="vt-block-media-text__content">${paragraph('Beside the picture.')}</div></div>\n<!-- /vt:media-text -->`,
				].join('\n\n'),
			),
		},
		post(108, 'page', 'auto-draft', '', ''),
	],
	templates: [
		themeFile('single', 'vt_template', 'Single Posts', around('The Harbour Journal')),
		themeFile('page', 'vt_template', 'Pages', around('The Harbour Pages')),
		themeFile('index', 'vt_template', 'Index', around('Latest from the harbour')),
		newTemplate('page-contact', 'vt_template'),
	],
	'template-parts': [
		{ ...themeFile('header', 'vt_template_part', 'Header', paragraph('Ahoy')), area: 'header' },
	],
	categories: [
		{ id: 1, name: 'Harbour', parent: 0 },
		{ id: 2, name: 'Kitchen', parent: 0 },
		{ id: 3, name: 'Bread &amp; Salt', parent: 2 },
	],
	tags: ['sea', 'boats', 'morning'].map((name, index) => ({ id: 11 + index, name })),
	media: builtInMedia.map(mediaRecord),
	blocks: [
		...syncedPatterns,
		{
			...post(203, 'vt_block', 'publish', 'Greeting', ''),
			content: text(
				`<!-- vt:paragraph {"metadata":{"name":"Name","bindings":{"content":{"source":"core/pattern-overrides"}}}} -->\n<p>Dear reader,</p>\n<!-- /vt:paragraph -->\n\n${paragraph('Fair winds.')}`,
			),
		},
	],
	navigation: [post(301, 'vt_navigation', 'draft', 'Main menu', '')],
	'global-styles': [{ id: 401, title: text('Custom Styles'), settings: {}, styles: {} }],
});
