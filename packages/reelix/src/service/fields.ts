// The details of a video. The service stores them, and the video's blocks have copies.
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
	/** Whether videos whose privacy is the site's default are private. */
	private_enabled_for_site?: boolean;
}

/** A video as the service returns it. */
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

/** The details that change what the player shows or allows. */
export const PREVIEW_FIELDS: readonly Field[] = [
	'title',
	'privacy_setting',
	'is_private',
	'allow_download',
	'display_embed',
];

export const snakeToCamel = (text: string): string =>
	text.replace(/[-_][a-z]/gi, (joint) => joint.toUpperCase().replace('_', ''));

/**
 * Returns a copy of the record that has each key with an underscore also in camel case, or only in camel
 * case.
 */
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

/** Returns the name of the block attribute that has the value of a field. */
export const attributeOf = (field: Field): string =>
	field === 'post_id' ? 'id' : snakeToCamel(field);

export const isPrivateAt = (level: number, isSitePrivate = false): boolean =>
	level === VIDEO_PRIVACY.SITE_DEFAULT ? isSitePrivate : level === VIDEO_PRIVACY.PRIVATE;

/** Returns the synced fields for which `read` returns a value. */
export const pickDetails = (read: (field: Field) => unknown): Details =>
	Object.fromEntries(
		SYNCED_FIELDS.map((field) => [field, read(field) ?? undefined]).filter(
			([, value]) => value !== undefined,
		),
	);

/** Converts the service's answer to the values that blocks have. */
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
