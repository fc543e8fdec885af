import { apiFetch } from '@veltrane/fetch';
import { __ } from '@veltrane/i18n';
import { encodeRecordKey, revisionsUnder } from './record-path';
import { plainRecordSync } from './sync-config';
import type { EntityConfig } from './types';

const BASE_FIELDS = [
	'description',
	'gmt_offset',
	'home',
	'name',
	'site_icon',
	'site_icon_url',
	'site_logo',
	'timezone_string',
	'url',
];

const GLOBAL_STYLES = '/vt/v2/global-styles';

function root<const Name extends string, const Plural extends string>(
	name: Name,
	plural: Plural,
	getLabel: () => string,
	baseURL: string,
	more?: Partial<EntityConfig>,
): EntityConfig & { readonly name: Name; readonly plural: Plural } {
	return {
		kind: 'root',
		get label() {
			return getLabel();
		},
		baseURL,
		baseURLParams: { context: 'edit' },
		...more,
		name,
		plural,
	};
}

/**
 * The entities that are the same on every site. The configurations of others, such as post types, have to be
 * loaded.
 */
export const rootEntitiesConfig = [
	root('__unstableBase', '__unstableBases', () => __('Base'), '/', {
		baseURLParams: { _fields: BASE_FIELDS.join() },
		syncConfig: { ...plainRecordSync, fetch: () => apiFetch({ path: '/' }) },
		syncObjectType: 'root/base',
		getSyncObjectId: () => 'index',
	}),
	root('postType', 'postTypes', () => __('Post Type'), '/vt/v2/types', {
		key: 'slug',
		syncConfig: {
			...plainRecordSync,
			fetch: (id) => apiFetch({ path: `/vt/v2/types/${encodeRecordKey(id)}?context=edit` }),
		},
		syncObjectType: 'root/postType',
		getSyncObjectId: String,
	}),
	root('media', 'mediaItems', () => __('Media'), '/vt/v2/media', {
		rawAttributes: ['caption', 'title', 'description'],
		supportsPagination: true,
	}),
	root('taxonomy', 'taxonomies', () => __('Taxonomy'), '/vt/v2/taxonomies', { key: 'slug' }),
	root('sidebar', 'sidebars', () => __('Widget areas'), '/vt/v2/sidebars', {
		transientEdits: { blocks: true },
	}),
	root('widget', 'widgets', () => __('Widgets'), '/vt/v2/widgets', {
		transientEdits: { blocks: true },
	}),
	root('widgetType', 'widgetTypes', () => __('Widget types'), '/vt/v2/widget-types'),
	root('user', 'users', () => __('User'), '/vt/v2/users'),
	root('comment', 'comments', () => __('Comment'), '/vt/v2/comments'),
	root('menu', 'menus', () => __('Menu'), '/vt/v2/menus'),
	root('menuItem', 'menuItems', () => __('Menu Item'), '/vt/v2/menu-items', {
		rawAttributes: ['title'],
	}),
	root('menuLocation', 'menuLocations', () => __('Menu Location'), '/vt/v2/menu-locations', {
		key: 'name',
	}),
	root('globalStyles', 'globalStylesVariations', () => __('Global Styles'), GLOBAL_STYLES, {
		getTitle: ({ title }) => title?.rendered ?? title,
		getRevisionsUrl: revisionsUnder(GLOBAL_STYLES),
		supportsPagination: true,
	}),
	root('theme', 'themes', () => __('Themes'), '/vt/v2/themes', { key: 'stylesheet' }),
	root('plugin', 'plugins', () => __('Plugins'), '/vt/v2/plugins', { key: 'plugin' }),
	root('status', 'statuses', () => __('Status'), '/vt/v2/statuses', { key: 'slug' }),
];
