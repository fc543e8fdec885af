import { store as blockEditorStore, type BlockSelection } from '@veltrane/block-editor/store';
import {
	type Block,
	type BlockTemplate,
	parse,
	__unstableSerializeAndClean as serializeAndClean,
	synchronizeBlocksWithTemplate,
} from '@veltrane/blocks';
import { type EditOptions, type EntityRecord, store as coreStore } from '@veltrane/core-data';
import bridge from '@veltrane/host';
import { getPostRawValue } from '../selectors/post';
import { noteSelection } from '../note-selection';
import type { Action, SaveOptions } from '../state';
import type { Thunk } from './thunk';

/** Makes a post the edited one. A new post gets the blocks of the template. */
export function setupEditor(
	post: EntityRecord,
	edits?: EntityRecord,
	template?: BlockTemplate,
): Thunk {
	return ({ dispatch }) => {
		dispatch.setEditedPost(post.type, post.id);
		if (post.status === 'auto-draft' && template) {
			const content = edits && 'content' in edits ? edits.content : post.content.raw;
			dispatch.resetEditorBlocks(synchronizeBlocksWithTemplate(parse(content), template), {
				__unstableShouldCreateUndoLevel: false,
			});
		}
		const isNew = ([name, value]: [string, unknown]) => value !== getPostRawValue(post[name]);
		if (edits && Object.entries(edits).some(isNew)) {
			dispatch.editPost(edits);
		}
	};
}

/** Edits fields of the open post. */
export function editPost(edits: EntityRecord, options?: EditOptions): Thunk {
	return ({ select, registry }) => {
		// The type and the id come from this store, as the post has no record any more if the site has
		// deleted it.
		const [type, id] = [select.getCurrentPostType()!, select.getCurrentPostId()!];
		registry.dispatch(coreStore).editEntityRecord('postType', type, id, edits, options);
	};
}

interface ResetOptions extends EditOptions {
	selection?: BlockSelection;
	/**
	 * Whether the blocks are a change that has to be saved, which is the default. It is false for blocks that
	 * come from elsewhere, such as from the host.
	 */
	__unstableShouldCreateUndoLevel?: boolean;
}

/** Replaces the post's blocks. */
export function resetEditorBlocks(blocks: readonly Block[], options: ResetOptions = {}): Thunk {
	return ({ select, dispatch, registry }) => {
		const { selection, __unstableShouldCreateUndoLevel: isChange = true, ...editOptions } = options;
		const edits: EntityRecord = { blocks, selection };
		if (isChange) {
			const { type, id } = select.getCurrentPost();
			if (select.getEditorBlocks() === blocks) {
				registry.dispatch(coreStore).__unstableCreateUndoLevel('postType', type, id);
				return;
			}
			// Each edit gets a new function, so that the content counts as changed.
			edits.content = ({ blocks: current = [] }: EntityRecord) => serializeAndClean(current);
		}
		dispatch.editPost(edits, editOptions);
	};
}

/** Tells the host that the post has changed. The host decides what it saves. */
export const autosave =
	(_options?: SaveOptions): Thunk<void | Promise<void>> =>
	() =>
		bridge.editorDidAutosave();

/**
 * Creates the action for undo or redo. If the step changes the blocks, the selection is restored together
 * with them. Otherwise, it is restored from the post's record.
 */
const go =
	(way: 'undo' | 'redo') =>
	(): Thunk =>
	({ select, dispatch, registry }) => {
		const { hasUndo, hasRedo } = registry.select(coreStore);
		if (!(way === 'undo' ? hasUndo() : hasRedo())) {
			return;
		}
		if (!select.getCurrentPostType()) {
			// Scripts on the page may call this store while the post is open in the store of another
			// registry. Both use the same undo history, so the step is made there.
			registry.dispatch(coreStore)[way]();
			return;
		}
		registry.batch(() => {
			noteSelection(registry, dispatch.editPost);
			const blocks = select.getEditorBlocks();
			registry.dispatch(coreStore)[way]();
			const selection = select.getEditorSelection();
			if (selection && select.getEditorBlocks() === blocks) {
				const { selectionStart, selectionEnd } = selection;
				registry.dispatch(blockEditorStore).resetSelection(selectionStart, selectionEnd);
			}
		});
	};

export const undo = go('undo');
export const redo = go('redo');

/** Sets whether the post is shown alone or inside its template. This clears the selection. */
export function setRenderingMode(mode: string): Thunk {
	return ({ select, dispatch, registry }) => {
		if (select.__unstableIsEditorReady()) {
			registry.dispatch(blockEditorStore).clearSelectedBlock();
			dispatch.editPost({ selection: undefined }, { undoIgnore: true });
		}
		dispatch<Action>({ type: 'SET_RENDERING_MODE', mode });
	};
}
