import { type Block, __unstableSerializeAndClean as serializeAndClean } from '@veltrane/blocks';
import type { EntityRecord } from '@veltrane/core-data';
import { decodeEntities, decodeForField } from '@veltrane/html';
import { __ } from '@veltrane/i18n';
import { PATTERN_TYPES } from '@veltrane/patterns';
import {
	TEMPLATE_ORIGINS,
	TEMPLATE_PART_POST_TYPE,
	TEMPLATE_POST_TYPE,
} from '../../../store/constants';

/** The posts to which an action applies, with their unsaved edits. */
export type Items = readonly [EntityRecord, ...EntityRecord[]];

const titleOf = ({ title }: EntityRecord): string =>
	typeof title === 'string' ? title : (title?.rendered ?? '');

/** Returns what notices and questions call the item. */
export const getItemTitle = (item: EntityRecord): string =>
	decodeEntities(titleOf(item)) || __('(no title)');

/**
 * Returns the title as a text field shows it. When the title is saved, the field's text is read as HTML
 * again.
 */
export const getTitleToEdit = (item: EntityRecord): string => decodeForField(titleOf(item));

/**
 * Returns a field as it would be saved. The field is an object in the site's response, a string once the
 * record has been read, and a function after blocks have been edited.
 */
export function getItemText(item: EntityRecord, name: 'content' | 'excerpt'): string {
	const field = item[name];
	if (typeof field === 'function') return field(item);
	if (name === 'content' && field === undefined && item.blocks)
		return serializeAndClean(item.blocks as Block[]);
	return typeof field === 'string' ? field : (field?.raw ?? '');
}

const isCustom = ({ source, templatePart }: EntityRecord) =>
	[source, templatePart?.source].includes(TEMPLATE_ORIGINS.custom);

const hasThemeFile = ({ has_theme_file, templatePart }: EntityRecord) =>
	Boolean(has_theme_file || templatePart?.has_theme_file);

/** Whether a template or template part exists only on the site, and has no file in the theme. */
export const isTemplateRemovable = (item?: EntityRecord): boolean =>
	Boolean(item && isCustom(item) && !hasThemeFile(item));

export const isTemplatePartRevertable = (item?: EntityRecord): boolean =>
	Boolean(item?.isCustom && item.templatePart?.has_theme_file);

export function isRenamable(item: EntityRecord): boolean {
	if (item.status === 'trash' || item.type === PATTERN_TYPES.theme) return false;
	if (item.type === TEMPLATE_POST_TYPE) return isTemplateRemovable(item) && Boolean(item.is_custom);
	if (item.type !== TEMPLATE_PART_POST_TYPE) return true;
	return Boolean(item.isCustom || item.source === TEMPLATE_ORIGINS.custom) && !hasThemeFile(item);
}

const COPIED = [
	'author',
	'comment_status',
	'meta',
	'parent',
	'password',
	'template',
	'format',
	'featured_media',
	'menu_order',
	'ping_status',
	'categories',
	'tags',
];

/** Returns the fields that a copy of the post takes over. */
export const getCopiedFields = (item: EntityRecord): EntityRecord => ({
	...Object.fromEntries(COPIED.map((field) => [field, item[field]])),
	content: getItemText(item, 'content'),
	excerpt: getItemText(item, 'excerpt'),
});
