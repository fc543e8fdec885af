import { store as coreStore } from '@veltrane/core-data';
import { useSelect } from '@veltrane/data/react';
import { useState } from 'react';
import type { MediaRecord } from '../media/sizes';

export type Records = ReadonlyMap<unknown, MediaRecord>;

/** Sites give no more at once. */
const PAGE_SIZE = 100;

/** What the site knows of pictures, by their ids. What it has said once stays while others are asked for. */
export function useRecords(idsWithCommas: string): Records {
	const [records, setRecords] = useState<Records>(new Map());
	const pages = useSelect(
		(select) => {
			const ids = idsWithCommas ? idsWithCommas.split(',') : [];
			return Array.from({ length: Math.ceil(ids.length / PAGE_SIZE) }, (_, page) => {
				const some = ids.slice(page * PAGE_SIZE, (page + 1) * PAGE_SIZE);
				const query = { include: some.join(), per_page: some.length, orderby: 'include' };
				return select(coreStore).getMediaItems(query) as MediaRecord[] | null;
			});
		},
		[idsWithCommas],
	);
	const news = pages.flatMap((page) => page ?? []).filter(({ id }) => !records.has(id));
	if (news.length > 0) {
		setRecords(new Map([...records, ...news.map((record) => [record.id, record] as const)]));
	}
	return records;
}
