/*
 * Loads patterns, templates, menus, embeds and autosaves when their selectors are first used. Each
 * resolver returns a thunk that requests data, or has another resolver load it through
 * `resolveSelect`, and then dispatches what it found. Most let a failed request reject, which
 * leaves the resolution in error. The lookups of a link's template and of an embed catch the
 * failure and treat it as an answer.
 */
import { decodeEntities } from '@veltrane/html';
import { addQueryArgs } from '@veltrane/url';
import type { Thunk } from '../actions/thunk';
import { encodeRecordKey } from '../entities/record-path';
import type { EntityRecord, RecordKey } from '../entities/types';
import { fetchBlockPatterns } from '../fetchers/block-patterns';
import { fetchEmbed } from '../fetchers/embed';
import { readRecords, request } from '@veltrane/fetch';
import type { Query } from '../queried-data/query-parts';
import type { Action } from '../state/actions';
import { markAsFetched, outdatesCollections } from './records';

export const getBlockPatterns =
	(): Thunk<Promise<void>> =>
	async ({ dispatch }) => {
		dispatch<Action>({ type: 'RECEIVE_BLOCK_PATTERNS', patterns: await fetchBlockPatterns() });
	};

export const getBlockPatternCategories =
	(): Thunk<Promise<void>> =>
	async ({ dispatch }) => {
		const path = '/vt/v2/block-patterns/categories';
		const categories = readRecords<EntityRecord>(await request({ path }), 'name');
		dispatch<Action>({ type: 'RECEIVE_BLOCK_PATTERN_CATEGORIES', categories });
	};

export const getUserPatternCategories =
	(): Thunk<Promise<void>> =>
	async ({ dispatch, resolveSelect }) => {
		// A `per_page` of -1 asks for the whole collection at once, without pages or totals.
		const query = { per_page: -1, _fields: 'id,name,description,slug', context: 'view' };
		const found = await resolveSelect.getEntityRecords('taxonomy', 'vt_pattern_category', query);
		// The slug takes the place of the name, which moves to `label` as plain text. A category
		// named `A &amp; B` with the slug `a-b` gets the label `A & B` and the name `a-b`.
		const patternCategories = (found ?? []).map((category) => ({
			...category,
			label: decodeEntities(category.name),
			name: category.slug,
		}));
		dispatch<Action>({ type: 'RECEIVE_USER_PATTERN_CATEGORIES', patternCategories });
	};

const findTemplateForLink =
	(link: string): Thunk<Promise<void>> =>
	async ({ dispatch, resolveSelect }) => {
		const url = addQueryArgs(link, { '_vt-find-template': true });
		const answer = await request<{ data?: EntityRecord } | null>({ url }).catch(() => null);
		const id: RecordKey | undefined = answer?.data?.id;
		// The answer only serves to find the key. The template itself is loaded by that key, and
		// an answer without one ends the search here.
		const template = id && (await resolveSelect.getEntityRecord('postType', 'vt_template', id));
		if (template) {
			// Storing the template as the result of this query ties it to the link, so that it can
			// be looked up by link later.
			const query = { 'find-template': link };
			dispatch.receiveEntityRecords('postType', 'vt_template', template, query);
		}
	};

export const __experimentalGetTemplateForLink = Object.assign(findTemplateForLink, {
	// The template that fits a link can change with the templates, so an action that outdates
	// their collections outdates this result too.
	shouldInvalidate: (action: Action): boolean =>
		outdatesCollections(action, 'postType', 'vt_template'),
});

export const getDefaultTemplateId =
	(query: Query): Thunk<Promise<void>> =>
	async ({ dispatch }) => {
		const path = addQueryArgs('/vt/v2/templates/lookup', query);
		const template = await request<EntityRecord | null>({ path });
		if (template?.id) {
			dispatch.receiveDefaultTemplateId(query, template.id);
		}
	};

export const getNavigationFallbackId =
	(): Thunk<Promise<void>> =>
	async ({ select, dispatch, registry }) => {
		const path = addQueryArgs('/vt-block-editor/v1/navigation-fallback', { _embed: true });
		const fallback = await request<EntityRecord | null>({ path });
		const id: RecordKey | undefined = fallback?.id;
		const menu: EntityRecord | undefined = fallback?._embedded?.self;
		// The batch keeps subscribers from being notified between the steps, when the key is known
		// but its menu isn't stored yet.
		registry.batch(() => {
			dispatch.receiveNavigationFallbackId(id);
			if (id && menu) {
				const record = ['postType', 'vt_navigation', id] as const;
				// If there is no menu, the server creates one. Lists of menus that were loaded before are
				// outdated then.
				const isNew = !select.__experimentalGetEntityRecordNoResolver(...record);
				// `isNew` has to be determined before this call, which puts the record into the
				// store.
				dispatch.receiveEntityRecords('postType', 'vt_navigation', menu, undefined, isNew);
				const config = select.getEntityConfig('postType', 'vt_navigation');
				// The key is marked as fetched only if the record can be read back under it.
				if (config && select.__experimentalGetEntityRecordNoResolver(...record)) {
					markAsFetched(dispatch, config, [id]);
				}
			}
		});
	};

export const getEmbedPreview =
	(url: string): Thunk<Promise<void>> =>
	async ({ dispatch }) => {
		// False is stored for a failed preview, so the URL has an answer that differs from not
		// being loaded.
		const preview = await fetchEmbed(url).catch(() => false as const);
		dispatch.receiveEmbedPreview(url, preview);
	};

export const getAutosaves =
	(postType: string, postId: RecordKey): Thunk<Promise<void>> =>
	async ({ dispatch, resolveSelect }) => {
		// The path depends on the post type, so the type has to be loaded first.
		const type = await resolveSelect.getPostType(postType);
		if (!type) {
			throw new Error(`The post type ${postType} isn’t known.`);
		}
		const { rest_base: base, rest_namespace: namespace } = type;
		// For the base `posts`, no namespace and the key 7, this gives `/vt/v2/posts/7`.
		const post = `/${namespace ?? 'vt/v2'}/${base}/${encodeRecordKey(postId)}`;
		const path = `${post}/autosaves?context=edit`;
		const autosaves = await request<EntityRecord[] | null>({ path });
		if (autosaves?.length) {
			dispatch.receiveAutosaves(postId, autosaves);
		}
	};

/**
 * Waits for the list of all autosaves instead of sending a request of its own, so both selectors
 * share one load.
 */
export const getAutosave =
	(postType: string, postId: RecordKey): Thunk<Promise<unknown>> =>
	({ resolveSelect }) =>
		resolveSelect.getAutosaves(postType, postId);
