import { createRegistrySelector } from '@veltrane/data';
import { STORE_NAME } from '../entities/constants';
import type { EntityRecord, RecordKey } from '../entities/types';
import type { State } from '../state';
import { getEditedEntityRecord, getEntityRecords } from './records';

/** The patterns that the site offers. */
export const getBlockPatterns = (state: State): readonly EntityRecord[] => state.blockPatterns;

export const getBlockPatternCategories = (state: State): readonly EntityRecord[] =>
	state.blockPatternCategories;

export const getUserPatternCategories = (state: State): readonly EntityRecord[] =>
	state.userPatternCategories;

/** The template that shows the page at the address; null until it is found. */
export function __experimentalGetTemplateForLink(
	state: State,
	link: string,
): EntityRecord | false | null {
	const found = getEntityRecords(state, 'postType', 'vt_template', { 'find-template': link });
	return found?.[0] ? getEditedEntityRecord(state, 'postType', 'vt_template', found[0].id) : null;
}

export const getDefaultTemplateId = (state: State, query: EntityRecord): RecordKey | undefined =>
	state.defaultTemplates[JSON.stringify(query)];

/** What the embed service knows about the address; false when it knows nothing. */
export const getEmbedPreview = (state: State, url: string): EntityRecord | false | undefined =>
	state.embedPreviews[url];

/** Whether the preview is no more than a link to the address. */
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
