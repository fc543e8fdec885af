import { createRegistry } from '@veltrane/data';
import { type FetchOptions, setFetchHandler } from '@veltrane/fetch';
import { expect, test, vi } from 'vitest';
import type { Args } from '../actions/thunk';
import { unlock } from '../lock-unlock';
import { store } from '../store';
import { getMethodName } from './method-name';
import { prePersistPostType } from './pre-persist-post-type';

const ROUTES: Record<string, unknown> = {
	'/vt/v2/types?context=view': {
		film: { name: 'Film', rest_base: 'films', rest_namespace: 'acme/v1' },
		vt_template: { name: 'Template', rest_base: 'templates' },
	},
	'/vt/v2/taxonomies?context=view': { genre: { name: 'Genre', rest_base: 'genres' } },
	'/vt/v2/settings': {
		schema: { properties: { title: { title: 'Site title' }, logo: { title: '' }, icon: true } },
	},
};

function createSite(routes = ROUTES) {
	const fetched = vi.fn(async ({ path }: FetchOptions) => {
		if (!(path! in routes)) {
			throw `Unsupported path for method GET: ${path}`;
		}
		return routes[path!];
	});
	setFetchHandler(fetched);
	const registry = createRegistry([store]);
	const select = registry.select(store);
	const dispatch = unlock<Args['dispatch']>(registry.dispatch(store));
	const load = async (kind: string, name?: string) =>
		(await dispatch.getOrLoadEntitiesConfig(kind, name)).map((entity) => entity.name);
	return { select, dispatch, load, fetched };
}

test('entities that differ from site to site are loaded once, when somebody needs them', async () => {
	const { select, load, fetched } = createSite();
	const names = await Promise.all([load('postType', 'film'), load('postType', 'film')]);
	expect(names).toEqual([
		['film', 'vt_template'],
		['film', 'vt_template'],
	]);
	await load('postType', 'vt_template');
	expect([await load('taxonomy'), await load('root', 'site')]).toEqual([['genre'], ['site']]);
	expect(fetched).toHaveBeenCalledTimes(3);
	expect(select.getEntitiesConfig('postType')).toHaveLength(2);

	const film = select.getEntityConfig('postType', 'film')!;
	expect(film).toMatchObject({ baseURL: '/acme/v1/films', revisionKey: 'id', label: 'Film' });
	expect(film.getRevisionsUrl!(5, 'a b')).toBe('/acme/v1/films/5/revisions/a%20b');
	const template = select.getEntityConfig('postType', 'vt_template')!;
	expect(template.baseURL).toBe('/vt/v2/templates');
	expect([{ slug: 'single-post' }, {}].map(template.getTitle!)).toEqual(['Single Post', '']);
	const untitled = { id: 7, title: { raw: '', rendered: '' } };
	expect(
		[film, select.getEntityConfig('root', 'globalStyles')!].map((entity) =>
			entity.getTitle!(untitled),
		),
	).toEqual(['7', '']);
	expect(select.getEntityConfig('root', 'site')!.meta!.labels).toEqual({ title: 'Site title' });
});

test('people share a post, whatever language the site speaks to them', async () => {
	const nameShared = async (name: string) => {
		const { select, load } = createSite({
			'/vt/v2/types?context=view': { film: { name, rest_base: 'films' } },
		});
		await load('postType', 'film');
		return select.getEntityConfig('postType', 'film')!.syncObjectType;
	};
	expect(await nameShared('Películas')).toBe(await nameShared('Films'));
});

test('a phone needs no request for what it described itself, and hears of a refusal', async () => {
	const { dispatch, load, fetched } = createSite({});
	dispatch.addEntities([{ kind: 'postType', name: 'post' }]);
	expect([await load('postType', 'post'), await load('root', 'unheard-of')]).toEqual([
		['post'],
		[],
	]);
	expect(fetched).not.toHaveBeenCalled();
	await expect(load('postType', 'film')).rejects.toContain('Unsupported path');
});

test.each([
	['root', 'menuItem', undefined, 'getMenuItem'],
	['root', '__unstableBase', undefined, 'getUnstableBase'],
	['postType', 'post', 'save', 'savePostTypePost'],
	['postType', 'vt_template_part', 'delete', 'deletePostTypeVtTemplatePart'],
])('%s %s', (kind, name, prefix, method) => {
	expect(getMethodName(kind, name, prefix)).toBe(method);
});

test.each([
	['publish', '', {}, {}],
	['auto-draft', 'Auto Draft', { title: 'Auto Draft' }, { status: 'draft', title: '' }],
	['auto-draft', '', { title: 'Mine', status: 'publish' }, {}],
	['auto-draft', 'Mine', { excerpt: 'x' }, { status: 'draft' }],
	['draft', 'Mine', { password: null }, { password: '' }],
	['draft', 'Mine', { password: true }, { password: '' }],
])('a save of a post with status %s and title "%s" that sends %j adds %j', (...row) => {
	const [status, title, edits, added] = row;
	expect(prePersistPostType({ status, title }, edits)).toEqual(added);
});
