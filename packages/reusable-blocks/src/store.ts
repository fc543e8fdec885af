import { store as blockEditorStore } from '@veltrane/block-editor/store';
import { createBlock, isReusableBlock, parse, serialize } from '@veltrane/blocks';
import { store as coreStore } from '@veltrane/core-data';
import { type ThunkArgs, createStore, register } from '@veltrane/data';
import { __ } from '@veltrane/i18n';
import { type Overrides, copyWithOverrides } from '@veltrane/patterns/overrides';

const PATTERN = ['postType', 'vt_block'] as const;

interface State {
	/** Whether a pattern is being edited, by the client id of the block that shows it. */
	isEditingReusableBlock: Readonly<Record<string, boolean>>;
}

interface Action {
	type: 'SET_EDITING_REUSABLE_BLOCK';
	clientId: string;
	isEditing: boolean;
}

function reducer(state: State = { isEditingReusableBlock: {} }, action: Action): State {
	if (action.type !== 'SET_EDITING_REUSABLE_BLOCK') {
		return state;
	}
	const { clientId, isEditing } = action;
	return {
		isEditingReusableBlock: { ...state.isEditingReusableBlock, [clientId]: isEditing },
	};
}

const selectors = {
	__experimentalIsEditingReusableBlock: (state: State, clientId: string): boolean | undefined =>
		state.isEditingReusableBlock[clientId],
};

type Args = ThunkArgs<typeof selectors, object>;

const setEditing = (clientId: string, isEditing: boolean): Action => ({
	type: 'SET_EDITING_REUSABLE_BLOCK',
	clientId,
	isEditing,
});

const actions = {
	/** Sets whether the pattern that a block shows can be edited. */
	__experimentalSetEditingReusableBlock: setEditing,

	/**
	 * Replaces the block that shows a pattern with the pattern's blocks, including unsaved edits. Content
	 * that was changed in this block alone is kept.
	 */
	__experimentalConvertBlockToStatic:
		(clientId: string) =>
		({ registry }: Args): void => {
			const { ref, content: overrides } =
				registry.select(blockEditorStore).getBlockAttributes(clientId) ?? {};
			const pattern = registry.select(coreStore).getEditedEntityRecord(...PATTERN, ref as number);
			if (pattern) {
				const { content } = pattern;
				const text: string = typeof content === 'function' ? content(pattern) : content;
				const blocks = copyWithOverrides(parse(text), (overrides ?? {}) as Overrides);
				registry.dispatch(blockEditorStore).replaceBlocks(clientId, blocks);
			}
		},

	/**
	 * Saves blocks as a pattern. A synced pattern then replaces the blocks, unless they have changed in the
	 * meantime.
	 */
	__experimentalConvertBlocksToReusable:
		(clientIds: readonly string[], title?: string, syncStatus?: string) =>
		async ({ registry, dispatch }: Args): Promise<void> => {
			const isSynced = syncStatus !== 'unsynced';
			const { getBlocksByClientId } = registry.select(blockEditorStore);
			const write = () =>
				serialize(getBlocksByClientId(clientIds).filter((block) => block !== null));
			const content = write();
			const pattern = await registry.dispatch(coreStore).saveEntityRecord(...PATTERN, {
				title: title || __('Untitled pattern block'),
				content,
				status: 'publish',
				...(!isSynced && { meta: { vt_pattern_sync_status: syncStatus } }),
			});
			if (pattern && isSynced && write() === content) {
				const block = createBlock('core/block', { ref: pattern.id });
				registry.dispatch(blockEditorStore).replaceBlocks(clientIds, block);
				dispatch(setEditing(block.clientId, true));
			}
		},

	/** Deletes a pattern and, if that succeeds, the blocks of the post that show it. */
	__experimentalDeleteReusableBlock:
		(id: number) =>
		async ({ registry }: Args): Promise<void> => {
			if (!registry.select(coreStore).getEditedEntityRecord(...PATTERN, id)) {
				return;
			}
			const deleted = await registry.dispatch(coreStore).deleteEntityRecord(...PATTERN, id);
			if (deleted === false) {
				return;
			}
			const shown = registry
				.select(blockEditorStore)
				.getBlocks()
				.filter((block) => isReusableBlock(block) && block.attributes.ref === id);
			if (shown.length > 0) {
				registry.dispatch(blockEditorStore).removeBlocks(shown.map(({ clientId }) => clientId));
			}
		},
};

/** Converts blocks of a post to patterns and back, and deletes patterns. */
export const store = createStore('core/reusable-blocks', { reducer, actions, selectors });

register(store);

declare module '@veltrane/data' {
	interface StoresByName {
		'core/reusable-blocks': typeof store;
	}
}
