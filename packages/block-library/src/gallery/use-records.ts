import { store as coreStore } from '@veltrane/core-data';
import type { Registry } from '@veltrane/data';
import { useSelect } from '@veltrane/data/react';
import { useState } from 'react';
import type { MediaRecord } from '../media/sizes';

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

/** What the site knows of pictures, without a view. One that asks for the same shares the request. */
export async function fetchRecords(registry: Registry, idsWithCommas: string): Promise<Records> {
	const { getMediaItems } = registry.resolveSelect(coreStore);
	const pages = (await Promise.all(
		getQueries(idsWithCommas).map((query) => getMediaItems(query).catch(() => null)),
	)) as (MediaRecord[] | null)[];
	return new Map(pages.flatMap((page) => page ?? []).map((record) => [record.id, record]));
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
