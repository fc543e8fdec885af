import { store as blockEditorStore } from '@veltrane/block-editor/store';
import type { EntityRecord } from '@veltrane/core-data';
import { deprecated } from '@veltrane/deprecated';
import type { Action } from '../state';
import { setEditedPost } from './record';
import type { Thunk } from './thunk';

function tell(name: string, options: object): void {
	deprecated(`vt.data.dispatch( 'core/editor' ).${name}`, options);
}

export function setupEditorState(post: EntityRecord): Action {
	tell('setupEditorState', {
		since: '6.5',
		alternative: "vt.data.dispatch( 'core/editor' ).setEditedPost",
	});
	return setEditedPost(post.type, post.id);
}

const idle = (name: string, options: object) => (): Action => {
	tell(name, options);
	return { type: 'DO_NOTHING' };
};

const CORE = { since: '6.0', version: '6.3', alternative: 'Use the core entities store instead' };

export const __experimentalTearDownEditor = idle('__experimentalTearDownEditor', { since: '6.5' });
export const resetPost = idle('resetPost', {
	...CORE,
	alternative: 'Initialize the editor with the setupEditorState action',
});
export const refreshPost = idle('refreshPost', CORE);
export const createUndoLevel = idle('createUndoLevel', CORE);
export const updatePost = idle('updatePost', { since: '5.7', alternative: CORE.alternative });

/**
 * The actions that have moved from this store to that of the block editor. Here, they still work but log a
 * deprecation.
 */
const MOVED = [
	'resetBlocks',
	'receiveBlocks',
	'updateBlock',
	'updateBlockAttributes',
	'selectBlock',
	'startMultiSelect',
	'stopMultiSelect',
	'multiSelect',
	'clearSelectedBlock',
	'toggleSelection',
	'replaceBlocks',
	'replaceBlock',
	'moveBlocksDown',
	'moveBlocksUp',
	'moveBlockToPosition',
	'insertBlock',
	'insertBlocks',
	'showInsertionPoint',
	'hideInsertionPoint',
	'setTemplateValidity',
	'synchronizeTemplate',
	'mergeBlocks',
	'removeBlocks',
	'removeBlock',
	'toggleBlockMode',
	'startTyping',
	'stopTyping',
	'enterFormattedText',
	'exitFormattedText',
	'insertDefaultBlock',
	'updateBlockListSettings',
] as const;

type AnyAction = (...args: unknown[]) => unknown;

const forward =
	(name: (typeof MOVED)[number]) =>
	(...args: unknown[]): Thunk =>
	({ registry }) => {
		deprecated(`\`vt.data.dispatch( 'core/editor' ).${name}\``, {
			since: '5.3',
			alternative: `\`vt.data.dispatch( 'core/block-editor' ).${name}\``,
			version: '6.2',
		});
		(registry.dispatch(blockEditorStore)[name] as AnyAction)(...args);
	};

export const movedActions = Object.fromEntries(MOVED.map((name) => [name, forward(name)]));
