import { store as blockEditorStore } from '@veltrane/block-editor/store';
import { shownFilesIn } from '@veltrane/block-editor/uploads';
import { parse } from '@veltrane/blocks';
import {
	type EntityRecord,
	type PrivateSelect,
	hasReaders,
	store as coreStore,
} from '@veltrane/core-data';
import { EMPTY_OBJECT, createRegistrySelector, createSelector } from '@veltrane/data';
import { unlock } from '../../lock-unlock';
import type { InsertionPoint, PendingWork, Save, State } from '../state';

/** Without a post, these tell of the open one. */
const getOpenPost = ({ postType, postId }: State): EntityRecord => ({ type: postType, id: postId });

const isOf =
	({ type, id }: EntityRecord) =>
	({ post }: { post: EntityRecord }): boolean =>
		post.type === type && post.id === id;

export const getPendingSaves = (state: State, post = getOpenPost(state)): readonly Save[] =>
	state.saves.filter(isOf(post)).filter(({ stage }) => stage !== 'failed');
/** The last press that failed, if it was one of this post. */
export const getFailedSave = (state: State, post = getOpenPost(state)): Save | undefined =>
	state.saves.filter(isOf(post)).find(({ stage }) => stage === 'failed');
export const getPendingWork = (state: State, post = getOpenPost(state)): readonly PendingWork[] =>
	state.pendingWork.filter(isOf(post));

/**
 * Whether the post shows files that only the phone has: its readers would see none of them. What they miss already
 * doesn't count.
 */
export const hasFilesOfPhone = createRegistrySelector(
	(select) =>
		(state: State, { type, id }: EntityRecord = getOpenPost(state)): boolean => {
			const { getEntityBlocks, getRawEntityRecord } = unlock<PrivateSelect>(select(coreStore));
			const files = shownFilesIn(getEntityBlocks('postType', type, id));
			if (files.length === 0) return false;
			const stored = getRawEntityRecord('postType', type, id);
			const missed = hasReaders(stored) ? shownFilesIn(parse(stored!.content)) : [];
			return files.some(({ url }) => missed.every((file) => file.url !== url));
		},
);

/** Whether the site has been asked to save the post. Until then, what is written can be saved before. */
export const isSaveSent = (state: State, post?: EntityRecord): boolean =>
	getPendingSaves(state, post).some(({ stage }) => stage === 'sent');

/** Whether the publish button was pressed, and that hasn't ended. */
export const isPressed = (state: State, post?: EntityRecord): boolean =>
	getPendingSaves(state, post).some(({ status }) => status);

/** Whether the site has been asked for what that press stands for. */
export const isPressSent = (state: State, post?: EntityRecord): boolean =>
	getPendingSaves(state, post).some(({ status, stage }) => stage === 'sent' && status);

/** The block that stands for the post, while the template around it can't be changed. */
export const getLockedContentClientId = createRegistrySelector(
	(select) =>
		(state: State): string | undefined =>
			state.renderingMode === 'template-locked'
				? select(blockEditorStore).getBlocksByName('core/post-content')[0]
				: undefined,
);

/** Where the inserter puts blocks: where it was opened for, or else into the post. */
export const getInsertionPoint = createSelector(
	(state: State): InsertionPoint => {
		if (typeof state.blockInserterPanel === 'object') {
			return state.blockInserterPanel;
		}
		const rootClientId = getLockedContentClientId(state);
		return rootClientId ? { rootClientId } : EMPTY_OBJECT;
	},
	(state) => [state.blockInserterPanel, getLockedContentClientId(state)],
);
