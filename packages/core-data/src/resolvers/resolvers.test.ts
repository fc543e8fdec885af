import { createRegistry, defaultRegistry } from '@veltrane/data';
import { type FetchOptions, setFetchHandler } from '@veltrane/fetch';
import { expect, test } from 'vitest';
import type { Args } from '../actions/thunk';
import type { EntityConfig } from '../entities/types';
import { unlock } from '../lock-unlock';
import { store } from '../store';

type Select = Args['select'];
/**
 * The server's answers by request. A request is a path or address, with the method before it unless that is
 * GET.
 */
type Answers = Readonly<Record<string, unknown>>;

const PAGED: EntityConfig = {
	kind: 'postType',
	name: 'book',
	baseURL: '/vt/v2/books',
	baseURLParams: { context: 'edit' },
	supportsPagination: true,
	__unstable_rest_base: 'books',
	revisionKey: 'vt_id',
	getRevisionsUrl: (key, revision) =>
		['/vt/v2/books', key, 'revisions', revision].filter(Boolean).join('/'),
};
const ENTITIES: EntityConfig[] = [
	PAGED,
	{ ...PAGED, name: 'vt_template', baseURL: '/vt/v2/templates' },
	{ ...PAGED, name: 'vt_navigation', baseURL: '/vt/v2/navigation' },
	{ ...PAGED, name: 'note', getRevisionsUrl: undefined },
	{ kind: 'taxonomy', name: 'category', baseURL: '/vt/v2/categories' },
	{ kind: 'taxonomy', name: 'vt_pattern_category', baseURL: '/vt/v2/pattern-categories' },
	{ kind: 'root', name: 'local', baseURL: '/local', __experimentalNoFetch: true },
];

/** Creates a store, and a server that answers these requests. All other requests are answered by `refuse`. */
function createSite(
	answers: Answers = {},
	refuse: (request: string) => unknown = (request) => Promise.reject(`Unsupported: ${request}`),
) {
	const registry = createRegistry([store], defaultRegistry);
	const select = unlock<Select>(registry.select(store));
	const dispatch = unlock<Args['dispatch']>(registry.dispatch(store));
	dispatch.addEntities(ENTITIES);
	const requests: string[] = [];
	setFetchHandler(async ({ path, url, method = 'GET' }: FetchOptions) => {
		const target = decodeURIComponent(path ?? url!);
		const request = method === 'GET' ? target : `${method} ${target}`;
		requests.push(request);
		return request in answers ? answers[request] : refuse(request);
	});

	/** Calls `read` until nothing more is fetched, and returns its last result. */
	async function settle<Answer>(read: (select: Select) => Answer): Promise<Answer> {
		for (let known = -1; known < requests.length || isBusy();) {
			known = requests.length;
			read(select);
			await new Promise((resolve) => setTimeout(resolve));
		}
		return read(select);
	}
	const isBusy = () =>
		Object.entries(select.getCachedResolvers()).some(([selector, lists]) =>
			lists.some((args) => select.isResolving(selector, args)),
		);
	return { registry, select, dispatch, requests, settle };
}

/** Checks that no lock is left after the data was fetched or the server refused it. */
async function expectNothingLocked(dispatch: Args['dispatch']): Promise<void> {
	const lock = await dispatch.__unstableAcquireStoreLock('core', [], { exclusive: true });
	expect(lock.exclusive).toBe(true);
	dispatch.__unstableReleaseStoreLock(lock);
}

const page = (items: unknown, total = 25, pages = 3) => ({
	headers: new Headers({ 'X-VT-Total': String(total), 'X-VT-TotalPages': String(pages) }),
	json: async () => items,
});
const allow = (methods: string) => ({ headers: new Headers({ allow: methods }) });
const theme = (links: object = {}) => ({
	stylesheet: 'quay',
	theme_supports: { x: 1 },
	_links: links,
});
const THEMES = '/vt/v2/themes?context=edit&status=active';
const link = (relation: string, href: string) => ({ [relation]: [{ href }] });
const STYLES = {
	[THEMES]: [theme(link('vt:user-global-styles', 'https://site/styles/7')), { stylesheet: 'old' }],
	'https://site/styles/7': { id: 7 },
};

test.each<[string, Answers, (select: Select) => unknown, unknown]>([
	[
		'a record',
		{ '/vt/v2/media/5?context=edit': { id: 5 } },
		(select) => [select.getMedia(5), select.getEntityRecord('root', 'media', '5')],
		[{ id: 5 }, { id: 5 }],
	],
	[
		'a record in its other forms',
		{ '/vt/v2/media/5?context=edit': { id: 5, title: { raw: 'A' } } },
		(select) => [
			select.getRawEntityRecord('root', 'media', 5),
			select.getEditedEntityRecord('root', 'media', 5),
		],
		[
			{ id: 5, title: 'A' },
			{ id: 5, title: 'A' },
		],
	],
	[
		'fields of a record',
		{ '/vt/v2/media/5?context=edit&_fields=title,id': { id: 5, title: 'A' } },
		(select) => select.getMedia(5, { _fields: 'title' }),
		{ title: 'A' },
	],
	[
		'the only record of its kind',
		{
			'OPTIONS /vt/v2/settings': { schema: { properties: { title: { title: 'Title' } } } },
			'/vt/v2/settings': { title: 'My site' },
		},
		(select) => select.getEntityRecord('root', 'site'),
		{ title: 'My site' },
	],
	[
		'a collection that comes as an object',
		{ '/vt/v2/types?context=edit': { post: { slug: 'post' }, page: { slug: 'page' } } },
		(select) => [select.getPostTypes(), select.getEntityRecordsTotalItems('root', 'postType')],
		[[{ slug: 'post' }, { slug: 'page' }], null],
	],
	[
		'a page of a collection',
		{ '/vt/v2/books?context=edit&per_page=2&page=2': page([{ id: 3 }, { id: 4 }]) },
		(select) => {
			const query = { per_page: 2, page: 2 };
			return [
				select.getEntityRecords('postType', 'book', query),
				select.getEntityRecordsTotalItems('postType', 'book', query),
				select.getEntityRecordsTotalPages('postType', 'book', query),
			];
		},
		[[{ id: 3 }, { id: 4 }], 25, 13],
	],
	[
		'a collection without its holes',
		{ '/vt/v2/media?context=edit': [null, {}, { id: 5, title: { raw: null }, caption: [] }] },
		(select) =>
			select.getMediaItems()?.map(({ id }) => select.getRawEntityRecord('root', 'media', id)),
		[{ id: 5, title: '', caption: '' }],
	],
	[
		'a collection that pages could be asked of, whole',
		{ '/vt/v2/books?context=edit&per_page=-1': [{ id: 1 }, { id: 2 }] },
		(select) => select.getEntityRecords('postType', 'book', { per_page: -1 }),
		[{ id: 1 }, { id: 2 }],
	],
	[
		'fields of a collection, whether the key is asked for or not',
		{
			'/vt/v2/books?context=edit&_fields=title,id&per_page=-1': [{ id: 1 }, { id: 2, title: 'B' }],
		},
		(select) => [
			select.getEntityRecords('postType', 'book', { _fields: 'title', per_page: -1 }),
			select.getEntityRecords('postType', 'book', { _fields: ['title', 'id'], per_page: -1 }),
		],
		[
			[{ title: undefined }, { title: 'B' }],
			[
				{ title: undefined, id: 1 },
				{ title: 'B', id: 2 },
			],
		],
	],
	[
		'revisions',
		{ '/vt/v2/books/5/revisions': page([{ vt_id: 8, id: 1 }]) },
		(select) => select.getRevisions('postType', 'book', 5),
		[{ vt_id: 8, id: 1 }],
	],
	[
		'one revision',
		{ '/vt/v2/books/5/revisions/8': { vt_id: 8 } },
		(select) => select.getRevision('postType', 'book', 5, 8),
		{ vt_id: 8 },
	],
	[
		'what the user may do, for all actions at once',
		{ 'OPTIONS /vt/v2/media/5': allow('GET, PUT') },
		(select) =>
			['publish', 'create', 'read', 'update', 'delete'].map((action) =>
				select.canUser(action, 'media', 5),
			),
		[undefined, false, true, true, false],
	],
	[
		'whether a record can be edited',
		{ 'OPTIONS /vt/v2/books/5': allow('GET') },
		(select) => select.canUserEditEntityRecord('postType', 'book', 5),
		false,
	],
	[
		'autosaves',
		{
			'/vt/v2/types/book?context=edit': { slug: 'book', rest_base: 'books' },
			'/vt/v2/books/5/autosaves?context=edit': [{ author: 2 }],
		},
		(select) => [select.getAutosave('book', 5, 2), select.hasFetchedAutosaves('book', 5)],
		[{ author: 2 }, true],
	],
	[
		'no autosaves',
		{
			'/vt/v2/types/book?context=edit': {
				slug: 'book',
				rest_base: 'books',
				rest_namespace: 'my/v1',
			},
			'/my/v1/books/5/autosaves?context=edit': [],
		},
		(select) => [select.getAutosaves('book', 5), select.hasFetchedAutosaves('book', 5)],
		[undefined, true],
	],
	['the user', { '/vt/v2/users/me': { id: 2 } }, (select) => select.getCurrentUser(), { id: 2 }],
	[
		'authors',
		{ '/vt/v2/users/?who=authors&per_page=100&search=a': [{ id: 2 }] },
		(select) => select.getAuthors({ search: 'a' }),
		[{ id: 2 }],
	],
	[
		'an embed',
		{ '/oembed/1.0/proxy?url=https://a.test/?b=c&d': { html: '<i/>' } },
		(select) => select.getEmbedPreview('https://a.test/?b=c&d'),
		{ html: '<i/>' },
	],
	[
		'the theme and the ids of its styles',
		STYLES,
		(select) => [
			select.getCurrentTheme()?.stylesheet,
			select.getThemeSupports(),
			select.__experimentalGetCurrentGlobalStylesId(),
		],
		['quay', { x: 1 }, 7],
	],
	[
		'a theme without styles of the user',
		{ [THEMES]: [theme()] },
		(select) => select.__experimentalGetCurrentGlobalStylesId(),
		undefined,
	],
	[
		'the styles of the theme',
		{
			[THEMES]: [theme()],
			'/vt/v2/global-styles/themes/quay': { settings: {} },
			'/vt/v2/global-styles/themes/quay/variations': [{ title: 'Dusk' }],
		},
		(select) => [
			select.__experimentalGetCurrentThemeBaseGlobalStyles(),
			select.__experimentalGetCurrentThemeGlobalStylesVariations(),
		],
		[{ settings: {} }, [{ title: 'Dusk' }]],
	],
	[
		'the revisions of the styles',
		{
			...STYLES,
			'/vt/v2/global-styles/7?context=edit': {
				id: 7,
				_links: link('version-history', 'https://site/history'),
			},
			'https://site/history': [{ id: 1, date_gmt: 'a_b' }],
		},
		(select) => select.getCurrentThemeGlobalStylesRevisions(),
		[{ id: 1, dateGmt: 'a_b' }],
	],
	[
		'patterns, by the names that scripts use',
		{
			'/vt/v2/block-patterns/patterns': [{ name: 'a', post_types: ['page'] }, { name: 'b' }],
			'/vt/v2/block-patterns/categories': [{ name: 'c' }],
		},
		(select) => [
			select.getBlockPatternsForPostType('post'),
			select.getBlockPatternsForPostType('page').length,
			select.getBlockPatternCategories(),
		],
		[[{ name: 'b' }], 2, [{ name: 'c' }]],
	],
	[
		'the categories of the user’s patterns',
		{
			'/vt/v2/pattern-categories?per_page=-1&_fields=id,name,description,slug&context=view': [
				{ id: 1, name: 'Salt &amp; sea', description: '', slug: 'salt-sea' },
			],
		},
		(select) => select.getUserPatternCategories(),
		[{ id: 1, name: 'salt-sea', label: 'Salt & sea', description: '', slug: 'salt-sea' }],
	],
	[
		'the template of a page',
		{
			'https://site/a?_vt-find-template=true': { data: { id: 'quay//home' } },
			'/vt/v2/templates/quay//home?context=edit': { id: 'quay//home', slug: 'home' },
		},
		(select) => select.__experimentalGetTemplateForLink('https://site/a'),
		{ id: 'quay//home', slug: 'home' },
	],
	[
		'a default template',
		{ '/vt/v2/templates/lookup?slug=page': { id: 'quay//page' } },
		(select) => select.getDefaultTemplateId({ slug: 'page' }),
		'quay//page',
	],
	[
		'the menu to fall back to',
		{
			'/vt-block-editor/v1/navigation-fallback?_embed=true': {
				id: 9,
				_embedded: { self: { id: 9 } },
			},
		},
		(select) => {
			const id = select.getNavigationFallbackId();
			return id && select.getEntityRecord('postType', 'vt_navigation', id);
		},
		{ id: 9 },
	],
	[
		'what the server has nothing of',
		{},
		(select) => select.getEntityRecord('root', 'local', 1),
		undefined,
	],
	['what nobody described', {}, (select) => select.getEntityRecords('menu', 'x'), null],
])('fetches %s with no request too many', async (_what, answers, read, answer) => {
	const { settle, requests, dispatch } = createSite(answers);
	expect(await settle(read)).toEqual(answer);
	await expectNothingLocked(dispatch);
	// Two selectors that read the same record each send a request for it, so duplicates don't count here.
	expect(new Set(requests)).toEqual(new Set(Object.keys(answers)));
});

type Call = [name: keyof Select, ...args: unknown[]];

/** What each selector returns if the server sends nothing, and whether its resolution counts as failed. */
const REFUSED: [Call, unknown, 'finished' | 'error'][] = [
	[['getEntityRecord', 'postType', 'book', 5], undefined, 'error'],
	[['getMedia', 5], undefined, 'error'],
	[['getEditedEntityRecord', 'postType', 'book', 5], false, 'error'],
	[['getEntityRecords', 'postType', 'book'], null, 'finished'],
	[['getEntityRecords', 'taxonomy', 'vt_pattern_category'], null, 'finished'],
	[['getMediaItems'], null, 'finished'],
	[['getEntityRecords', 'taxonomy', 'unknown'], null, 'error'],
	[['getRevisions', 'postType', 'book', 5], null, 'finished'],
	[['getRevisions', 'postType', 'note', 5], null, 'error'],
	[['getRevision', 'postType', 'book', 5, 8], undefined, 'finished'],
	[['getRevision', 'postType', 'note', 5, 8], undefined, 'error'],
	[['canUser', 'create', 'media'], undefined, 'finished'],
	[['canUser', 'publish', 'media'], undefined, 'error'],
	[['canUserEditEntityRecord', 'postType', 'book', 5], undefined, 'finished'],
	[['getAutosaves', 'book', 5], undefined, 'error'],
	[['getAutosave', 'book', 5], undefined, 'error'],
	[['getCurrentUser'], {}, 'error'],
	[['getAuthors'], [], 'error'],
	[['getEmbedPreview', 'https://a.test'], false, 'finished'],
	[['getCurrentTheme'], null, 'error'],
	[['getThemeSupports'], {}, 'error'],
	[['__experimentalGetCurrentGlobalStylesId'], undefined, 'finished'],
	[['__experimentalGetCurrentThemeBaseGlobalStyles'], null, 'error'],
	[['__experimentalGetCurrentThemeGlobalStylesVariations'], null, 'error'],
	[['getCurrentThemeGlobalStylesRevisions'], null, 'finished'],
	[['getBlockPatterns'], [], 'error'],
	[['getBlockPatternCategories'], [], 'error'],
	[['getUserPatternCategories'], [], 'finished'],
	[['__experimentalGetTemplateForLink', 'https://site/a'], null, 'finished'],
	[['getDefaultTemplateId', { slug: 'page' }], undefined, 'error'],
	[['getNavigationFallbackId'], null, 'error'],
];

const call = (select: Select, [name, ...args]: Call) =>
	(select[name] as (...args: readonly unknown[]) => unknown)(...args);

test.each([
	['refuses', undefined],
	['gives its failure as the answer', () => ({ code: 404, message: 'Nothing is here.' })],
	['gives a failure with its code as text', () => ({ code: '500' })],
])('a server that %s leaves nothing behind and is asked once', async (_how, refuse) => {
	for (const [read, answer, status] of REFUSED) {
		const { select, settle, requests, dispatch } = createSite({}, refuse);
		const [name, ...args] = read;
		expect(await settle(() => call(select, read)), name).toEqual(answer);
		expect(select.getResolutionState(name, args), name).toBe(status);
		await expectNothingLocked(dispatch);
		const asked = requests.length;
		await settle(() => call(select, read));
		expect(requests.length, `${name} again`).toBe(asked);
	}
});

test('a collection brings its records, and tells listeners once', async () => {
	const items = Array.from({ length: 100 }, (_, index) => ({ id: index + 1 }));
	const site = createSite({ '/vt/v2/books?context=edit': page(items) });
	const counts: (number | undefined)[] = [];
	const read = () => site.select.getEntityRecords('postType', 'book');
	site.registry.subscribe(() => counts.push(read()?.length), store);
	await site.settle(read);
	// The store changes when the resolution begins, when the records arrive and when the resolution ends.
	expect(counts).toEqual([undefined, 100, 100]);
	await site.settle((select) =>
		items.map(({ id }) => select.getEntityRecord('postType', 'book', id)),
	);
	expect(site.requests).toHaveLength(1);
});

test.each<[string, Answers, (select: Select) => unknown, (select: Select) => unknown, number]>([
	[
		'records that came in another context are asked for',
		{ '/vt/v2/categories?context=view': [{ id: 1 }], '/vt/v2/categories/1': { id: 1 } },
		(select) => select.getEntityRecords('taxonomy', 'category', { context: 'view' }),
		(select) => select.getEntityRecord('taxonomy', 'category', 1),
		1,
	],
	[
		'records that came in part are asked for',
		{ '/vt/v2/categories?_fields=id': [{ id: 1 }], '/vt/v2/categories/1': { id: 1 } },
		(select) => select.getEntityRecords('taxonomy', 'category', { _fields: 'id' }),
		(select) => select.getEntityRecord('taxonomy', 'category', 1),
		1,
	],
	[
		'fields of a record that a collection brought are not',
		{ '/vt/v2/categories?include[0]=12&_fields=name,id': [{ id: 12, name: 'A' }] },
		(select) =>
			select.getEntityRecords('taxonomy', 'category', { include: [12], _fields: 'name,id' }),
		(select) => select.getEntityRecord('taxonomy', 'category', 12, { _fields: 'name' }),
		0,
	],
	[
		'a revision that came with the others is not',
		{ '/vt/v2/books/5/revisions': page([{ vt_id: 8, id: 1 }]) },
		(select) => select.getRevisions('postType', 'book', 5),
		(select) => select.getRevision('postType', 'book', 5, 8),
		0,
	],
	[
		'another action on a route that was asked about is not',
		{ 'OPTIONS /vt/v2/media': allow('GET, POST') },
		(select) => select.canUser('create', 'media'),
		(select) => select.canUser('read', 'media'),
		0,
	],
])('%s', async (_what, answers, first, second, count) => {
	const { settle, requests } = createSite(answers);
	await settle(first);
	expect(requests.splice(0)).toHaveLength(1);
	expect(await settle(second)).toBeTruthy();
	expect(requests).toHaveLength(count);
});

const BOOK = { kind: 'postType', name: 'book', recordId: 5 };

test.each<[string, Answers, (select: Select) => unknown, object, object]>([
	[
		'collections when records changed',
		{ '/vt/v2/books?context=edit': page([{ id: 5 }]) },
		(select) => select.getEntityRecords('postType', 'book'),
		{ type: 'REMOVE_ITEMS', ...BOOK, itemIds: [], invalidateCache: true },
		{ type: 'REMOVE_ITEMS', ...BOOK, itemIds: [], invalidateCache: false },
	],
	[
		'collections by their own name',
		{ '/vt/v2/menus?context=edit': [{ id: 5 }] },
		(select) => select.getMenus(),
		{ type: 'RECEIVE_ITEMS', kind: 'root', name: 'menu', items: [], invalidateCache: true },
		{ type: 'RECEIVE_ITEMS', kind: 'root', name: 'user', items: [], invalidateCache: true },
	],
	[
		'revisions after a save',
		{ '/vt/v2/books/5/revisions': page([{ vt_id: 8 }]) },
		(select) => select.getRevisions('postType', 'book', 5),
		{ type: 'SAVE_ENTITY_RECORD_FINISH', ...BOOK },
		{ type: 'SAVE_ENTITY_RECORD_FINISH', ...BOOK, error: 'refused' },
	],
	[
		'the template of a page when templates changed',
		{ 'https://site/a?_vt-find-template=true': {} },
		(select) => select.__experimentalGetTemplateForLink('https://site/a'),
		{ type: 'REMOVE_ITEMS', ...BOOK, name: 'vt_template', itemIds: [], invalidateCache: true },
		{ type: 'REMOVE_ITEMS', ...BOOK, itemIds: [], invalidateCache: true },
	],
])('fetches %s again, and not without need', async (_what, answers, read, change, other) => {
	const { settle, dispatch, requests } = createSite(answers);
	await settle(read);
	requests.length = 0;
	dispatch(other as { type: string });
	await settle(read);
	expect(requests).toEqual([]);
	dispatch(change as { type: string });
	await settle(read);
	expect(requests).toEqual(Object.keys(answers));
});

test('a menu that the server has just made puts the lists of menus out of date', async () => {
	const answers = {
		'/vt-block-editor/v1/navigation-fallback?_embed=true': {
			id: 9,
			_embedded: { self: { id: 9 } },
		},
		'/vt/v2/navigation?context=edit': page([]),
	};
	const { settle, dispatch, requests } = createSite(answers);
	const readMenus = (select: Select) => select.getEntityRecords('postType', 'vt_navigation');
	await settle(readMenus);
	requests.length = 0;
	await settle((select) => [select.getNavigationFallbackId(), readMenus(select)]);
	expect(requests).toEqual(Object.keys(answers));
	dispatch.invalidateResolution('getNavigationFallbackId');
	await settle((select) => [select.getNavigationFallbackId(), readMenus(select)]);
	expect(requests).toHaveLength(3);
});

test.each<[string, (select: Select) => unknown, string]>([
	['the record', (select) => select.getEntityRecord('postType', 'book', 5), '/vt/v2/books/5'],
	['its collection', (select) => select.getEntityRecords('postType', 'book'), '/vt/v2/books'],
])(
	'a save waits while %s is fetched, and the next fetch for the save',
	async (_what, read, route) => {
		const get = `${route}?context=edit`;
		const put = 'PUT /vt/v2/books/5';
		const respond: (() => void)[] = [];
		const answer = () => new Promise((resolve) => respond.push(() => resolve({ id: 5 })));
		const { select, dispatch, requests } = createSite({}, answer);
		const settle = () => new Promise((resolve) => setTimeout(resolve));

		read(select);
		await settle();
		const saved = dispatch.saveEntityRecord('postType', 'book', { id: 5 });
		await settle();
		expect(requests).toEqual([get]);

		respond.shift()!();
		await settle();
		dispatch.invalidateResolution('getEntityRecord', ['postType', 'book', 5]);
		dispatch.invalidateResolution('getEntityRecords', ['postType', 'book']);
		read(select);
		await settle();
		expect(requests).toEqual([get, put]);

		respond.shift()!();
		await saved;
		await settle();
		expect(requests.slice(2)).toContain(get);
		for (const respondNow of respond) {
			respondNow();
		}
		await expectNothingLocked(dispatch);
	},
);
