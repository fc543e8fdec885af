import { __ } from '@veltrane/i18n';
import { request } from '@veltrane/fetch';
import { prePersistPostType } from './pre-persist-post-type';
import { encodeRecordKey, revisionsUnder } from './record-path';
import { plainRecordSync, postSync } from './sync-config';
import type { EntityConfig, EntityRecord } from './types';
import { capitalCase } from './words';

/** Loads the configurations of entities that differ from site to site. */
interface EntityConfigLoader {
	readonly kind: string;
	/**
	 * The only entity whose configuration is loaded. Without a name, those of all entities of the kind are
	 * loaded.
	 */
	readonly name?: string;
	readonly plural?: string;
	readonly loadEntities: () => Promise<EntityConfig[]>;
}

const SETTINGS = '/vt/v2/settings';

const routeOf = ({ rest_namespace: namespace, rest_base: base }: EntityRecord) =>
	`/${namespace ?? 'vt/v2'}/${base}`;

async function fetchTypes(path: string): Promise<[slug: string, type: EntityRecord][]> {
	return Object.entries((await request<Record<string, EntityRecord> | null>({ path })) ?? {});
}

function describePostType([name, type]: [string, EntityRecord]): EntityConfig {
	const isTemplate = name === 'vt_template' || name === 'vt_template_part';
	const baseURL = routeOf(type);
	return {
		kind: 'postType',
		name,
		label: type.name,
		baseURL,
		baseURLParams: { context: 'edit' },
		transientEdits: { blocks: true, selection: true, former: true },
		mergedEdits: { meta: true },
		rawAttributes: ['title', 'excerpt', 'content'],
		accessFields: ['status', 'date', 'password'],
		getTitle: ({ id, slug, title }) =>
			(title?.rendered ?? title) || (isTemplate ? capitalCase(slug ?? '') : String(id)),
		...(!isTemplate && { __unstablePrePersist: prePersistPostType }),
		__unstable_rest_base: type.rest_base,
		syncConfig: {
			...postSync,
			fetch: (id) => request({ path: `${baseURL}/${encodeRecordKey(id)}?context=edit` }),
		},
		// This isn't the type's name, because the site translates that into the user's language: people with
		// different languages wouldn't find each other.
		syncObjectType: `postType/${name}`,
		getSyncObjectId: String,
		supportsPagination: true,
		getRevisionsUrl: revisionsUnder(baseURL),
		revisionKey: isTemplate ? 'vt_id' : 'id',
	};
}

const describeTaxonomy = ([name, taxonomy]: [string, EntityRecord]): EntityConfig => ({
	kind: 'taxonomy',
	baseURL: routeOf(taxonomy),
	baseURLParams: { context: 'edit' },
	name,
	label: taxonomy.name,
});

async function describeSite(): Promise<EntityConfig> {
	const { schema } = await request<EntityRecord>({ path: SETTINGS, method: 'OPTIONS' });
	const titles = Object.entries<EntityRecord>(schema?.properties ?? {})
		.filter(([, setting]) => setting?.title)
		.map(([name, { title }]) => [name, title]);
	return {
		get label() {
			return __('Site');
		},
		name: 'site',
		kind: 'root',
		baseURL: SETTINGS,
		syncConfig: { ...plainRecordSync, fetch: () => request({ path: SETTINGS }) },
		syncObjectType: 'root/site',
		getSyncObjectId: () => 'index',
		meta: { labels: Object.fromEntries(titles) },
	};
}

export const additionalEntityConfigLoaders = [
	{
		kind: 'postType',
		loadEntities: async () => (await fetchTypes('/vt/v2/types?context=view')).map(describePostType),
	},
	{
		kind: 'taxonomy',
		loadEntities: async () =>
			(await fetchTypes('/vt/v2/taxonomies?context=view')).map(describeTaxonomy),
	},
	{
		kind: 'root',
		name: 'site',
		plural: 'sites',
		loadEntities: async () => [await describeSite()],
	},
] as const satisfies readonly EntityConfigLoader[];
