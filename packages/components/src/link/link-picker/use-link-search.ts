import { useDebounce } from '@veltrane/compose';
import { useSelect } from '@veltrane/data/react';
import { useEffect, useRef, useState } from 'react';

import type { LinkSuggestion } from '../../controls/choice-cells';

interface Search {
	query: string;
	results: readonly LinkSuggestion[];
	nextPage: number;
	isComplete: boolean;
}

const PER_PAGE = 20;
const SHORTEST_QUERY = 2;
const PAUSE = 400;

const startSearch = (query: string): Search => ({
	query,
	results: [],
	nextPage: 1,
	isComplete: query.length < SHORTEST_QUERY,
});

/**
 * The site's content for the query, page by page: the first when typing has rested, each further one
 * after `loadMore`.
 */
export function useLinkSearch(query: string) {
	const fetchSuggestions = useSelect(
		(select) => select('core/block-editor')?.getSettings().__experimentalFetchLinkSuggestions,
		[],
	);
	const [search, setSearch] = useState(() => startSearch(query));
	if (search.query !== query) {
		setSearch(startSearch(query));
	}
	/** Another one, or none, stands here when an answer isn't wanted any more. */
	const request = useRef<object>(undefined);

	const loadMore = useDebounce(() => {
		if (search.isComplete || request.current) {
			return;
		}
		const own = {};
		request.current = own;
		const receive = (page: readonly LinkSuggestion[] | undefined) => {
			if (request.current !== own) {
				return;
			}
			request.current = undefined;
			if (page) {
				setSearch((latest) => ({
					...latest,
					results: [...latest.results, ...page],
					nextPage: latest.nextPage + 1,
					isComplete: page.length < PER_PAGE,
				}));
			}
		};
		fetchSuggestions?.(query, { page: search.nextPage, type: 'post', perPage: PER_PAGE }).then(
			receive,
			// The next query asks anew; until then the request counts as under way.
			() => {},
		);
	}, PAUSE);

	useEffect(() => {
		loadMore();
		return () => {
			request.current = undefined;
		};
	}, [loadMore, query]);

	return { results: search.results, isComplete: search.isComplete, loadMore };
}
