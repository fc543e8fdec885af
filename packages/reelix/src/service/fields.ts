// The details of a video, which the service keeps and a block mirrors.
import { decodeEntities } from '@veltrane/html';
import { VIDEO_PRIVACY } from '../constants';

export interface Details {
	post_id?: number;
	title?: string;
	description?: string;
	privacy_setting?: number;
	rating?: string;
	allow_download?: boolean;
	display_embed?: boolean;
	is_private?: boolean;
	duration?: number;
}

export interface VideoData extends Details {
	guid?: string;
	filename?: string;
	tracks?: unknown;
	/** Whether the site's videos are private unless they say otherwise. */
	private_enabled_for_site?: boolean;
}

/** A video as the service tells it. */
export interface VideoItem extends Omit<VideoData, 'filename'> {
	/** The address of the file that was uploaded. */
	original?: string;
}

export type Field = keyof Details;

export const SYNCED_FIELDS: readonly Field[] = [
	'post_id',
	'title',
	'description',
	'privacy_setting',
	'rating',
	'allow_download',
	'display_embed',
	'is_private',
	'duration',
];

/** Those that the player shows or obeys. */
export const PREVIEW_FIELDS: readonly Field[] = [
	'title',
	'privacy_setting',
	'is_private',
	'allow_download',
	'display_embed',
];

export const snakeToCamel = (text: string): string =>
	text.replace(/[-_][a-z]/gi, (joint) => joint.toUpperCase().replace('_', ''));

/** A copy in which each key with an underscore has a twin in camel case, or only that. */
export function mapObjectKeysToCamel(
	record: object,
	dropOriginals = false,
): Record<string, unknown> {
	const entries = Object.entries(record);
	const isSnake = ([key]: [string, unknown]) => key.includes('_');
	return Object.fromEntries([
		...entries.filter((entry) => !dropOriginals || !isSnake(entry)),
		...entries.filter(isSnake).map(([key, value]) => [snakeToCamel(key), value]),
	]);
}

/** The attribute that mirrors a field. */
export const attributeOf = (field: Field): string =>
	field === 'post_id' ? 'id' : snakeToCamel(field);

export const isPrivateAt = (level: number, isSitePrivate = false): boolean =>
	level === VIDEO_PRIVACY.SITE_DEFAULT ? isSitePrivate : level === VIDEO_PRIVACY.PRIVATE;

/** The synced fields that have a value there. */
export const pickDetails = (read: (field: Field) => unknown): Details =>
	Object.fromEntries(
		SYNCED_FIELDS.map((field) => [field, read(field) ?? undefined]).filter(
			([, value]) => value !== undefined,
		),
	);

/** What the editor keeps of an item, in the form that blocks have it. */
export function toVideoData(item: VideoItem): VideoData {
	const details = pickDetails((field) => item[field]);
	const { title, description, privacy_setting: level } = details;
	return {
		...details,
		...(title && { title: decodeEntities(title) }),
		...(description && { description: decodeEntities(description) }),
		...(level !== undefined && { privacy_setting: Number(level) }),
		guid: item.guid,
		filename: item.original?.split('/').at(-1),
		tracks: item.tracks,
		private_enabled_for_site: item.private_enabled_for_site,
	};
}
