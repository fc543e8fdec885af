import { decodeEntities } from '@veltrane/html';
import { __ } from '@veltrane/i18n';
import { addQueryArgs } from '@veltrane/url';
import type { EntityRecord } from '../entities/types';
import { readRecords, request } from '@veltrane/fetch';

export interface LinkSuggestion {
	id: number;
	url: string;
	title: string;
	/** What stands there: "post", "page" or another type of the site. */
	type: string;
}

export interface LinkSearchOptions {
	/** The kind of thing to look for, such as "post". */
	type?: string;
	subtype?: string;
	/** Pages are counted from 1. */
	page?: number;
	perPage?: number;
}

/** What on the site a text may be meant to link to; fewer than `perPage` are the last ones. */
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
