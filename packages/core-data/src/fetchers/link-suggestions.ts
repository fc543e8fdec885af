import { decodeEntities } from '@veltrane/html';
import { __ } from '@veltrane/i18n';
import { addQueryArgs } from '@veltrane/url';
import type { EntityRecord } from '../entities/types';
import { readRecords, request } from '@veltrane/fetch';

export interface LinkSuggestion {
	id: number;
	url: string;
	title: string;
	/** The type of the linked content: "post", "page" or another type of the site. */
	type: string;
}

export interface LinkSearchOptions {
	/** The kind of content to search for, such as "post". */
	type?: string;
	subtype?: string;
	/** The page of the results, counted from 1. */
	page?: number;
	perPage?: number;
}

/**
 * Searches the site for content to which a text can link. If there are fewer results than `perPage`, they are
 * the last ones.
 */
export async function __experimentalFetchLinkSuggestions(
	search: string,
	{ type, subtype, page, perPage }: LinkSearchOptions = {},
	_settings?: object,
): Promise<LinkSuggestion[]> {
	const query = { search, page, per_page: perPage, type, subtype };
	const path = addQueryArgs('/vt/v2/search', query);
	const found = readRecords<EntityRecord>(await request({ path }), 'url');
	return found.map(({ id, url, title, ...result }) => ({
		id,
		url,
		title: decodeEntities(title ?? '') || __('(no title)'),
		type: result.subtype || result.type,
	}));
}
