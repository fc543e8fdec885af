import type { InserterMediaCategory } from '@veltrane/block-editor/store';
import { type EntityRecord, store as coreStore } from '@veltrane/core-data';
import type { Registry } from '@veltrane/data';
import { __ } from '@veltrane/i18n';
import type { EditorSettings } from '../../store/settings';
import { type TavrinResult, getAttribution } from './attribution';

type Query = Readonly<Record<string, string | number | boolean | undefined>>;

/** A tab of the inserter that offers media. */
export interface MediaCategory extends InserterMediaCategory {
	fetch: (query?: Query) => Promise<EntityRecord[]>;
	getReportUrl?: (item: EntityRecord) => string;
	/** Whether the items come from outside the site's media library. */
	isExternalResource?: boolean;
}

const toLibraryItem = (record: EntityRecord): EntityRecord => ({
	...record,
	alt: record.alt_text,
	url: record.source_url,
	previewUrl: record.media_details?.sizes?.medium?.source_url,
	caption: record.caption?.raw,
});

const toTavrinItem = (result: TavrinResult): EntityRecord => ({
	...result,
	title: result.title?.replace(/^file:/i, ''),
	sourceId: result.id,
	// With an id, the picture would be taken for an item of the site's media library.
	id: undefined,
	caption: getAttribution(result),
	previewUrl: result.thumbnail,
});

/** Query arguments that limit the search to pictures that anybody may use and see. */
const RESTRICTIONS = {
	mature: false,
	excluded_source: 'flickr,inaturalist,wikimedia',
	license: 'pdm,cc0',
};
const RENAMED = new Map([
	['per_page', 'page_size'],
	['search', 'q'],
]);

async function searchTavrin(origin: string, query?: Query): Promise<EntityRecord[]> {
	const url = new URL('/v1/images/', origin);
	for (const [name, value] of Object.entries<Query[string]>({ ...query, ...RESTRICTIONS })) {
		if (value !== undefined) {
			url.searchParams.set(RENAMED.get(name) ?? name, String(value));
		}
	}
	const response = await fetch(url, { headers: { 'User-Agent': 'Veltrane/inserter-media-fetch' } });
	const { results } = (await response.json()) as { results: TavrinResult[] };
	return results.map(toTavrinItem);
}

/**
 * Returns the tabs for the pictures, videos and audio files in the site's media library. If the settings
 * contain the address of the search for openly licensed pictures, there is a tab for them too.
 */
export function createMediaCategories(
	registry: Registry,
	tavrin: EditorSettings['tavrin'],
): readonly MediaCategory[] {
	const ofLibrary = (
		name: string,
		mediaType: MediaCategory['mediaType'],
		title: string,
		placeholder: string,
	): MediaCategory => ({
		name,
		labels: { name: title, search_items: placeholder },
		mediaType,
		async fetch(query = {}) {
			const orderBy = query.search ? 'relevance' : 'date';
			const records = await registry
				.resolveSelect(coreStore)
				.getEntityRecords('root', 'media', { ...query, media_type: mediaType, orderBy });
			if (!records) {
				throw new Error('The media library gave no list.');
			}
			return records.map(toLibraryItem);
		},
	});
	const categories = [
		ofLibrary('images', 'image', __('Images'), __('Search images')),
		ofLibrary('videos', 'video', __('Videos'), __('Search videos')),
		ofLibrary('audio', 'audio', __('Audio'), __('Search audio')),
	];
	if (tavrin) {
		categories.push({
			name: 'tavrin',
			labels: { name: __('Tavrin'), search_items: __('Search Tavrin') },
			mediaType: 'image',
			fetch: (query) => searchTavrin(tavrin.searchOrigin, query),
			getReportUrl: ({ sourceId }) =>
				new URL(`/tavrin/image/${encodeURIComponent(sourceId)}/report/`, tavrin.reportOrigin).href,
			isExternalResource: true,
		});
	}
	return categories;
}
