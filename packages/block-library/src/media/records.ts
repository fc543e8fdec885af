import { type PrivateDispatch, store as coreStore } from '@veltrane/core-data';
import type { Registry } from '@veltrane/data';
import { useSelect } from '@veltrane/data/react';
import type { SiteId } from '@veltrane/host';
import { useState } from 'react';
import { unlock } from '../lock-unlock';
import type { MediaRecord } from './sizes';

export type Records = ReadonlyMap<unknown, MediaRecord>;

/** The largest number of records that sites return at once. */
const PAGE_SIZE = 100;

function getQueries(idsWithCommas: string) {
	const ids = idsWithCommas ? idsWithCommas.split(',') : [];
	return Array.from({ length: Math.ceil(ids.length / PAGE_SIZE) }, (_, page) => {
		const some = ids.slice(page * PAGE_SIZE, (page + 1) * PAGE_SIZE);
		return { include: some.join(), per_page: some.length, orderby: 'include' };
	});
}

/** The time, in milliseconds, that a request waits for others to join it. Hosts report many uploads in a row. */
const DELAY = 100;

const asked = new Set<SiteId>();
let answer: Promise<Records> | undefined;

async function fetchAsked(registry: Registry): Promise<Records> {
	await new Promise((resolve) => setTimeout(resolve, DELAY));
	const ids = [...asked];
	asked.clear();
	answer = undefined;
	// Failed requests are repeated, because the site may only have been busy.
	unlock<PrivateDispatch>(registry.dispatch(coreStore)).forgetFailures();
	const { getMedia, getMediaItems } = registry.resolveSelect(coreStore);
	const pages = await Promise.all(
		// A single picture is requested by its id, as its view does, so that both share the request.
		ids.length === 1
			? [getMedia(ids[0]).then((record) => [record])]
			: getQueries(ids.join()).map((query) => getMediaItems(query).catch(() => null)),
	);
	const records = pages.flatMap((page) => page ?? []) as MediaRecord[];
	return new Map(records.map((record) => [record.id, record]));
}

/** Returns the site's record of a picture. Requests that are made in quick succession are sent as one. */
export async function fetchRecord(
	registry: Registry,
	id: SiteId,
): Promise<MediaRecord | undefined> {
	asked.add(id);
	answer ??= fetchAsked(registry);
	return (await answer).get(id);
}

/**
 * Returns the site's records of pictures, by id. Records that are there already are kept while others are
 * requested.
 */
export function useRecords(idsWithCommas: string): Records {
	const [records, setRecords] = useState<Records>(new Map());
	const pages = useSelect(
		(select) =>
			getQueries(idsWithCommas).map(
				(query) => select(coreStore).getMediaItems(query) as MediaRecord[] | null,
			),
		[idsWithCommas],
	);
	const news = pages.flatMap((page) => page ?? []).filter(({ id }) => !records.has(id));
	if (news.length > 0) {
		setRecords(new Map([...records, ...news.map((record) => [record.id, record] as const)]));
	}
	return records;
}
