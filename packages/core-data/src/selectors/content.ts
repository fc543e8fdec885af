import { createRegistrySelector } from '@veltrane/data';
import { STORE_NAME } from '../entities/constants';
import type { EntityRecord, RecordKey } from '../entities/types';
import type { State } from '../state';
import { getEditedEntityRecord, getEntityRecords } from './records';

/** Returns the site's block patterns. */
export const getBlockPatterns = (state: State): readonly EntityRecord[] => state.blockPatterns;

export const getBlockPatternCategories = (state: State): readonly EntityRecord[] =>
	state.blockPatternCategories;

export const getUserPatternCategories = (state: State): readonly EntityRecord[] =>
	state.userPatternCategories;

/** Returns the template that the site uses for the page at this address, or null until it is loaded. */
export function __experimentalGetTemplateForLink(
	state: State,
	link: string,
): EntityRecord | false | null {
	const found = getEntityRecords(state, 'postType', 'vt_template', { 'find-template': link });
	return found?.[0] ? getEditedEntityRecord(state, 'postType', 'vt_template', found[0].id) : null;
}

export const getDefaultTemplateId = (state: State, query: EntityRecord): RecordKey | undefined =>
	state.defaultTemplates[JSON.stringify(query)];

/**
 * Returns what the embed service knows about an address, or false if it knows nothing. Undefined until the
 * service has answered.
 */
export const getEmbedPreview = (state: State, url: string): EntityRecord | false | undefined =>
	state.embedPreviews[url];

/** Whether the preview of an address is only a link to it. */
export function isPreviewEmbedFallback(state: State, url: string): boolean {
	const preview = getEmbedPreview(state, url);
	return Boolean(preview) && (preview as EntityRecord).html === `<a href="${url}">${url}</a>`;
}

export const isRequestingEmbedPreview = createRegistrySelector(
	(select) =>
		(_state: State, url: string): boolean =>
			select(STORE_NAME).isResolving('getEmbedPreview', [url]),
);

/** Returns the autosaves that the server has of a post. */
export const getAutosaves = (
	state: State,
	_postType: string,
	postId: RecordKey,
): readonly EntityRecord[] | undefined => state.autosaves[postId];

export function getAutosave(
	state: State,
	postType: string,
	postId: RecordKey,
	authorId?: RecordKey,
): EntityRecord | undefined {
	return authorId === undefined
		? undefined
		: getAutosaves(state, postType, postId)?.find(({ author }) => author === authorId);
}

export const hasFetchedAutosaves = createRegistrySelector(
	(select) =>
		(_state: State, postType: string, postId: RecordKey): boolean =>
			select(STORE_NAME).hasFinishedResolution('getAutosaves', [postType, postId]),
);
