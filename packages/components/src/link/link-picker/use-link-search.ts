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
 * Searches the site's content for the query, page by page. The first page is loaded when the user has stopped
 * typing, and each further page after `loadMore`.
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
	/** The current request. The response to any other request is ignored. */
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
			// A failed request still counts as running, so that it isn't repeated before the query changes.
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
