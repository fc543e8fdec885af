import {
	type Block,
	getDefaultBlockName,
	getFreeformContentHandlerName,
	__unstableSerializeAndClean as serializeAndClean,
} from '@veltrane/blocks';
import { type EntityRecord, type PrivateSelect, store as coreStore } from '@veltrane/core-data';
import {
	EMPTY_ARRAY,
	EMPTY_OBJECT,
	type Select,
	createRegistrySelector,
	createSelector,
} from '@veltrane/data';
import { cleanForSlug } from '@veltrane/url';
import type { BlockSelection } from '@veltrane/block-editor/store';
import { unlock } from '../../lock-unlock';
import { EDIT_MERGE_PROPERTIES, PERMALINK_POSTNAME_REGEX } from '../constants';
import type { PostId, State } from '../state';

const NO_RECORD = EMPTY_OBJECT as EntityRecord;

/** Returns the `raw` form of a field that has one, or else the field itself. */
export const getPostRawValue = (value: unknown): unknown =>
	typeof value === 'object' && value !== null && 'raw' in value ? value.raw : value;

export const getCurrentPostId = (state: State): PostId | null => state.postId;
export const getCurrentPostType = (state: State): string | null => state.postType;
export const __unstableIsEditorReady = (state: State): boolean => Boolean(state.postId);

type ReadRecord = (kind: string, name: string, id: PostId) => EntityRecord | false | undefined;

/** Calls a selector of the store `core` for the edited post. Returns undefined if no post is open. */
function askForPost(
	select: Select,
	state: State,
	name: 'getRawEntityRecord' | 'getEntityRecordEdits' | 'getEditedEntityRecord',
): EntityRecord | undefined {
	const read = select(coreStore)[name] as ReadRecord;
	return state.postType && state.postId
		? read('postType', state.postType, state.postId) || undefined
		: undefined;
}

/** Returns the post as it was saved last, without its edits. */
export const getCurrentPost = createRegistrySelector(
	(select) =>
		(state: State): EntityRecord =>
			askForPost(select, state, 'getRawEntityRecord') ?? NO_RECORD,
);

export const getPostEdits = createRegistrySelector(
	(select) =>
		(state: State): EntityRecord =>
			askForPost(select, state, 'getEntityRecordEdits') ?? NO_RECORD,
);

export function getCurrentPostAttribute(state: State, name: string): unknown {
	if (name === 'type') {
		return getCurrentPostType(state);
	}
	if (name === 'id') {
		return getCurrentPostId(state);
	}
	const post = getCurrentPost(state);
	return Object.hasOwn(post, name) ? getPostRawValue(post[name]) : undefined;
}

/** Returns an edited field that is an object. Its members without an edit have their saved values. */
const getMergedAttribute = createSelector(
	(state: State, name: string): unknown => ({
		...(getCurrentPostAttribute(state, name) as object),
		...getPostEdits(state)[name],
	}),
	(state, name) => [getCurrentPostAttribute(state, name), getPostEdits(state)[name]],
);

/** Returns a field of the post with its unsaved edits. */
export function getEditedPostAttribute(state: State, name: string): EntityRecord[string] {
	if (name === 'content') {
		return getEditedPostContent(state);
	}
	const edits = getPostEdits(state);
	if (!Object.hasOwn(edits, name)) {
		return getCurrentPostAttribute(state, name);
	}
	return EDIT_MERGE_PROPERTIES.has(name) ? getMergedAttribute(state, name) : edits[name];
}

/** Returns a post's content as a save would send it. The longer the post, the longer this takes. */
export function writePost(record: EntityRecord): string {
	if (typeof record.content === 'function') {
		return record.content(record);
	}
	return record.blocks ? serializeAndClean(record.blocks) : record.content || '';
}

export const getEditedPostContent = createRegistrySelector((select) => (state: State): string => {
	const record = askForPost(select, state, 'getEditedEntityRecord');
	return record ? writePost(record) : '';
});

/** Returns the post's blocks. This is the same list until one of them changes. */
export const getEditorBlocks = createRegistrySelector(
	(select) =>
		(state: State): readonly Block[] => {
			const { getEntityBlocks } = unlock<PrivateSelect>(select(coreStore));
			return state.postType && state.postId
				? (getEntityBlocks('postType', state.postType, state.postId) ?? EMPTY_ARRAY)
				: EMPTY_ARRAY;
		},
);

export const getEditorSelection = (state: State): BlockSelection | undefined =>
	getEditedPostAttribute(state, 'selection');

const getLinks = (state: State): Readonly<Record<string, readonly EntityRecord[] | undefined>> =>
	getCurrentPost(state)._links ?? {};

export const getCurrentPostRevisionsCount = (state: State): number =>
	getLinks(state)['version-history']?.[0]?.count ?? 0;

export const getCurrentPostLastRevisionId = (state: State): number | null =>
	getLinks(state)['predecessor-version']?.[0]?.id ?? null;

export const canUserUseUnfilteredHTML = (state: State): boolean =>
	Object.hasOwn(getLinks(state), 'vt:action-unfiltered-html');

export const getPostTypeLabel = createRegistrySelector(
	(select) =>
		(state: State): string | undefined =>
			select(coreStore).getPostType(getCurrentPostType(state)!)?.labels?.singular_name,
);

export const getEditedPostSlug = (state: State): string | PostId | null =>
	getEditedPostAttribute(state, 'slug') ||
	cleanForSlug(getEditedPostAttribute(state, 'title')) ||
	getCurrentPostId(state);

export function getEditedPostVisibility(state: State): 'private' | 'password' | 'public' {
	if (getEditedPostAttribute(state, 'status') === 'private') {
		return 'private';
	}
	return getEditedPostAttribute(state, 'password') ? 'password' : 'public';
}

export interface PermalinkParts {
	prefix: string;
	postName?: string;
	suffix?: string;
}

export const getPermalinkParts = createSelector(
	(state: State): PermalinkParts | null => {
		const template: string | undefined = getEditedPostAttribute(state, 'permalink_template');
		if (!template) {
			return null;
		}
		const [prefix = '', suffix] = template.split(PERMALINK_POSTNAME_REGEX);
		const postName =
			getEditedPostAttribute(state, 'slug') || getEditedPostAttribute(state, 'generated_slug');
		return { prefix, postName, suffix };
	},
	(state) =>
		['permalink_template', 'slug', 'generated_slug'].map((name) =>
			getEditedPostAttribute(state, name),
		),
);

export const isPermalinkEditable = (state: State): boolean =>
	PERMALINK_POSTNAME_REGEX.test(getEditedPostAttribute(state, 'permalink_template') ?? '');

export function getPermalink(state: State): string | null {
	const parts = getPermalinkParts(state);
	if (!parts) {
		return null;
	}
	const { prefix, postName = '', suffix = '' } = parts;
	return isPermalinkEditable(state) ? `${prefix}${postName}${suffix}` : prefix;
}

/** Whether there is nothing to read in the post. */
export const isEditedPostEmpty = createRegistrySelector((select) => (state: State): boolean => {
	const record = askForPost(select, state, 'getEditedEntityRecord');
	if (typeof record?.content !== 'function') {
		return !record?.content;
	}
	const [only, ...others] = getEditorBlocks(state);
	if (!only) {
		return true;
	}
	const isText = [getDefaultBlockName(), getFreeformContentHandlerName()].includes(only.name);
	return others.length === 0 && isText && !getEditedPostContent(state);
});
