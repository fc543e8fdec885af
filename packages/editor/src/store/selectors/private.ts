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

/** Returns the open post. The selectors below use it if they are called without a post. */
const getOpenPost = ({ postType, postId }: State): EntityRecord => ({ type: postType, id: postId });

/** Whether the editor shows the post. The edited post isn't shown any more once its editor was left. */
export const isPostOpen = ({ postType, postId, leftPostId }: State, post: EntityRecord): boolean =>
	post.type === postType && post.id === postId && post.id !== leftPostId;

const isOf =
	({ type, id }: EntityRecord) =>
	({ post }: { post: EntityRecord }): boolean =>
		post.type === type && post.id === id;

export const getPendingSaves = (state: State, post = getOpenPost(state)): readonly Save[] =>
	state.saves.filter(isOf(post)).filter(({ stage }) => stage !== 'failed');
/** Returns the last save that failed, if it was a save of this post. */
export const getFailedSave = (state: State, post = getOpenPost(state)): Save | undefined =>
	state.saves.filter(isOf(post)).find(({ stage }) => stage === 'failed');
export const getPendingWork = (state: State, post = getOpenPost(state)): readonly PendingWork[] =>
	state.pendingWork.filter(isOf(post));
/** Whether files are being uploaded into the post. */
export const hasUploads = (state: State, post?: EntityRecord): boolean =>
	getPendingWork(state, post).some(({ isUpload }) => isUpload);

/**
 * Whether the post shows files that are only on the phone, so that its readers couldn't see them. Files that
 * the published post shows already don't count, as its readers miss them anyway.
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

/**
 * Whether a save of the post was sent to the site and hasn't ended yet. As long as a save is only waiting, an
 * autosave can go first.
 */
export const isSaveSent = (state: State, post?: EntityRecord): boolean =>
	getPendingSaves(state, post).some(({ stage }) => stage === 'sent');

/** Whether a save is waiting or running that sets the post's status, as the publish button does. */
export const isPressed = (state: State, post?: EntityRecord): boolean =>
	getPendingSaves(state, post).some(({ status }) => status);

/** Whether a save that sets the post's status was sent to the site, so that it can't be cancelled any more. */
export const isPressSent = (state: State, post?: EntityRecord): boolean =>
	getPendingSaves(state, post).some(({ status, stage }) => stage === 'sent' && status);

/** Returns the id of the block that contains the post, if the template around the post is locked. */
export const getLockedContentClientId = createRegistrySelector(
	(select) =>
		(state: State): string | undefined =>
			state.renderingMode === 'template-locked'
				? select(blockEditorStore).getBlocksByName('core/post-content')[0]
				: undefined,
);

/** Returns where the inserter adds blocks: at the position for which it was opened, or else inside the post. */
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
