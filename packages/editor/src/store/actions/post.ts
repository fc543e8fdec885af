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

/** Makes a post the edited one; a new post is filled from its template. */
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

/** Changes fields of the post; undo takes them back. */
export function editPost(edits: EntityRecord, options?: EditOptions): Thunk {
	return ({ select, registry }) => {
		// The site may have it no longer.
		const [type, id] = [select.getCurrentPostType()!, select.getCurrentPostId()!];
		registry.dispatch(coreStore).editEntityRecord('postType', type, id, edits, options);
	};
}

interface ResetOptions extends EditOptions {
	selection?: BlockSelection;
	/** False: the blocks come from outside, and don't make the post one with changes to save. */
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
			// A function of its own each time: it is what tells this edit from the last one.
			edits.content = ({ blocks: current = [] }: EntityRecord) => serializeAndClean(current);
		}
		dispatch.editPost(edits, editOptions);
	};
}

/** Tells the host that the post has changed; what it keeps of it is up to the host. */
export const autosave =
	(_options?: SaveOptions): Thunk<void | Promise<void>> =>
	() =>
		bridge.editorDidAutosave();

/** Goes a step through the history. Blocks bring their selection along; where they stay, the record knows it. */
const go =
	(way: 'undo' | 'redo') =>
	(): Thunk =>
	({ select, dispatch, registry }) => {
		const { hasUndo, hasRedo } = registry.select(coreStore);
		if (!(way === 'undo' ? hasUndo() : hasRedo())) {
			return;
		}
		if (!select.getCurrentPostType()) {
			// A page's scripts may ask this store while another registry's has the post. They share the history.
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

/** Notes how the post is shown; the selection doesn't outlast a change of that. */
export function setRenderingMode(mode: string): Thunk {
	return ({ select, dispatch, registry }) => {
		if (select.__unstableIsEditorReady()) {
			registry.dispatch(blockEditorStore).clearSelectedBlock();
			dispatch.editPost({ selection: undefined }, { undoIgnore: true });
		}
		dispatch<Action>({ type: 'SET_RENDERING_MODE', mode });
	};
}
