import { type PrivateDispatch, store as coreStore } from '@veltrane/core-data';
import type { Registry } from '@veltrane/data';
import { useSelect } from '@veltrane/data/react';
import type { SiteId } from '@veltrane/host';
import { useState } from 'react';
import { unlock } from '../lock-unlock';
import type { MediaRecord } from './sizes';

export type Records = ReadonlyMap<unknown, MediaRecord>;

/** Sites give no more at once. */
const PAGE_SIZE = 100;

function getQueries(idsWithCommas: string) {
	const ids = idsWithCommas ? idsWithCommas.split(',') : [];
	return Array.from({ length: Math.ceil(ids.length / PAGE_SIZE) }, (_, page) => {
		const some = ids.slice(page * PAGE_SIZE, (page + 1) * PAGE_SIZE);
		return { include: some.join(), per_page: some.length, orderby: 'include' };
	});
}

/** How long a question waits for others: hosts tell of many uploads in a row. */
const DELAY = 100;

const asked = new Set<SiteId>();
let answer: Promise<Records> | undefined;

async function fetchAsked(registry: Registry): Promise<Records> {
	await new Promise((resolve) => setTimeout(resolve, DELAY));
	const ids = [...asked];
	asked.clear();
	answer = undefined;
	// The site may have been too busy before.
	unlock<PrivateDispatch>(registry.dispatch(coreStore)).forgetFailures();
	const { getMedia, getMediaItems } = registry.resolveSelect(coreStore);
	const pages = await Promise.all(
		// The view of a lone picture asks for it alone too, and shares the request.
		ids.length === 1
			? [getMedia(ids[0]).then((record) => [record])]
			: getQueries(ids.join()).map((query) => getMediaItems(query).catch(() => null)),
	);
	const records = pages.flatMap((page) => page ?? []) as MediaRecord[];
	return new Map(records.map((record) => [record.id, record]));
}

/** What the site knows of a picture, without a view. Pictures that are asked about in one go share a request. */
export async function fetchRecord(
	registry: Registry,
	id: SiteId,
): Promise<MediaRecord | undefined> {
	asked.add(id);
	answer ??= fetchAsked(registry);
	return (await answer).get(id);
}

/** What the site knows of pictures, by their ids. What it has said once stays while others are asked for. */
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
