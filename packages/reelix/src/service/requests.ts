// All requests to the service. They are sent through the host app.
import { type FetchOptions, request } from '@veltrane/fetch';
import { addQueryArgs } from '@veltrane/url';
import { createDebugLog } from '@veltrane/zephra/models';
import { isReelixGuid } from '../address/guid';
import type { Details, VideoItem } from './fields';

export const MEDIA_TOKEN_SCOPES = ['upload', 'playback', 'upload-jwt'];
/** @public */
export const TOKEN_ADMIN_AJAX_TYPES = [
	'reelix-get-upload-token',
	'reelix-get-playback-jwt',
	'reelix-get-upload-jwt',
];

const ITEM_ATTEMPTS = 3;
const BIRTH_DATE = { birth_day: '1', birth_month: '1', birth_year: '2000' };
const NO_BIRTH_DATE = 'Please supply the birthdate parameters.';

const debug = createDebugLog('reelix:lib:fetch-video-item');

type Failure = { error?: string; message?: string } | undefined;

/** Sends a request and returns the reply. An empty reply becomes an object without fields. */
const ask = async <Reply>(options: FetchOptions): Promise<Reply> =>
	(await request<Reply | null>(options)) ?? ({} as Reply);

/**
 * Describes a failure for a log. The playback token is cut out, because the failure may quote the request's
 * path.
 */
export const describeFailure = (failure: unknown): string =>
	String((failure as Failure)?.message ?? failure).replace(/(metadata_token=)[^&\s]*/g, '$1…');

/**
 * Checks a GUID before it becomes part of a path. GUIDs come from the post, and must not lead to another
 * route.
 */
function inPath(guid: string): string {
	if (!isReelixGuid(guid)) {
		throw new Error('This is no GUID of a video.');
	}
	return guid;
}

/** Returns a token that lets the user play a video, even a private one. Tokens expire, so none is cached. */
export async function getMediaToken(
	scope: string,
	{ guid = '' }: { guid?: string; flushToken?: boolean } = {},
): Promise<{ token: string | null }> {
	if (scope !== 'playback') {
		throw MEDIA_TOKEN_SCOPES.includes(scope)
			? `"${scope}" scope is not supported.`
			: 'Invalid scope';
	}
	const path = `/vtnet/v2/media/reelix-playback-jwt/${inPath(guid)}`;
	const reply = await ask<{ metadata_token?: string }>({ path, method: 'POST', data: {} });
	return { token: reply.metadata_token || null };
}

/** Requests the details of a video once. */
export const requestVideoItem = async (
	guid: string,
	query: Record<string, string> = {},
): Promise<VideoItem> => ask({ path: addQueryArgs(`/rest/v1.1/videos/${inPath(guid)}`, query) });

export interface ItemRequest {
	guid: string;
	isPrivate?: boolean;
	token?: string | null;
	skipRatingControl?: boolean;
	retries?: number;
}

/**
 * Requests the details of a video. If the service asks for a token or a birth date, the request is repeated
 * with them.
 */
export async function fetchVideoItem(asked: ItemRequest): Promise<VideoItem> {
	const { guid, isPrivate, skipRatingControl = false, retries = 0 } = asked;
	try {
		const token = asked.token || (isPrivate && (await getMediaToken('playback', { guid })).token);
		return await requestVideoItem(guid, {
			...(!skipRatingControl && BIRTH_DATE),
			...(token && { metadata_token: token }),
		});
	} catch (failure) {
		const { error, message } = (failure as Failure) ?? {};
		const attempts = retries + 1;
		debug('attempt %d failed: %s', attempts, describeFailure(failure));
		if (attempts >= ITEM_ATTEMPTS || (error !== 'auth' && message !== NO_BIRTH_DATE)) {
			throw new Error(describeFailure(failure), { cause: failure });
		}
		return fetchVideoItem({
			guid,
			isPrivate: true,
			skipRatingControl: skipRatingControl && error === 'auth',
			retries: attempts,
		});
	}
}

/** Whether the video belongs to this site, as the media item with this id. */
export async function fetchOwnership(guid: string, id: number): Promise<boolean> {
	type Answer = { 'video-belong-to-site'?: unknown };
	const path = `/vtnet/v2/reelix/${inPath(guid)}/check-ownership/${encodeURIComponent(id)}`;
	const reply = await ask<Answer & { body?: Answer }>({ path });
	const answer = reply['video-belong-to-site'];
	return typeof answer === 'boolean' ? answer : reply.body?.['video-belong-to-site'] === true;
}

/** Writes details to the media item with this id. Rejects with the reply if the service doesn't accept them. */
export const updateReelixMeta =
	(id: number) =>
	async (details: Details): Promise<unknown> => {
		const data = { id, ...details };
		const reply = await ask<{ data?: unknown }>({
			path: '/vtnet/v2/reelix/meta',
			method: 'POST',
			data,
		});
		if (reply.data !== 200) {
			throw reply;
		}
		return reply;
	};
