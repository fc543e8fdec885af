import {
	type PrivateDispatch as BlockEditorDispatch,
	store as blockEditorStore,
} from '@veltrane/block-editor/store';
import {
	type PrivateDispatch as CoreDispatch,
	type EntityRecord,
	store as coreStore,
} from '@veltrane/core-data';
import type { Registry } from '@veltrane/data';
import { __ } from '@veltrane/i18n';
import { store as noticesStore } from '@veltrane/notices';
import { unlock } from '../lock-unlock';
import { store as editorStore } from '../store';
import { AUTOSAVE_NOTICE_ID } from '../store/constants';
import type { EditorSettings } from '../store/settings';
import { getPostTypeEntities } from './post-types';

interface Opening {
	post: EntityRecord;
	settings: EditorSettings;
	initialEdits?: EntityRecord;
	recovery?: boolean;
}

/** The post that was opened last in a registry. */
const latest = new WeakMap<Registry, Opening>();

/**
 * Opens a post for editing, and removes everything that belongs to the previous one. Returns a function that
 * closes the post. It has to be called when the editor is unmounted, so that an editor which is mounted later
 * in the same runtime waits for its own post.
 */
export function openPost(registry: Registry, opening: Opening): () => void {
	const { post, recovery } = opening;
	latest.set(registry, opening);
	const core = unlock<CoreDispatch>(registry.dispatch(coreStore));
	const editor = registry.dispatch(editorStore);
	const { getEntityConfig } = registry.select(coreStore);
	registry.batch(() => {
		core.addEntities(
			getPostTypeEntities(post.type).filter(({ kind, name }) => !getEntityConfig(kind, name)),
		);
		if (recovery) {
			editor.setEditedPost(post.type, post.id);
			return;
		}
		forgetLastPost(registry);
		core.openEntityRecord('postType', post.type, post);
		setUpEditor(registry, opening);
	});
	return () => {
		// The host may open the next post before it unmounts the editor of this one.
		if (latest.get(registry) === opening) {
			editor.setEditedPost(null, null);
		}
	};
}

function forgetLastPost(registry: Registry): void {
	// The previous post may have been another site's. Even the records of the same site may have changed
	// since.
	unlock<CoreDispatch>(registry.dispatch(coreStore)).forgetSite();
	const blockEditor = unlock<BlockEditorDispatch>(registry.dispatch(blockEditorStore));
	blockEditor.clearSelectedBlock();
	blockEditor.forgetBlockListSettings();
	registry.dispatch(editorStore).togglePostTitleSelection(false);
	const { removeNotices } = registry.dispatch(noticesStore);
	removeNotices(
		registry
			.select(noticesStore)
			.getNotices()
			.map(({ id }) => id),
	);
}

/**
 * Sets up the editor for a post whose record is in the store. Shows a notice if the site has a newer autosave
 * of the post.
 */
export function setUpEditor(registry: Registry, { post, settings, initialEdits }: Opening): void {
	const { updatePostLock, setupEditor } = registry.dispatch(editorStore);
	updatePostLock(settings.postLock);
	setupEditor(post, initialEdits, settings.template);
	if (settings.autosave) {
		registry
			.dispatch(noticesStore)
			.createWarningNotice(
				__('There is an autosave of this post that is more recent than the version below.'),
				{
					id: AUTOSAVE_NOTICE_ID,
					actions: [{ label: __('View the autosave'), url: settings.autosave.editLink }],
				},
			);
	}
}
