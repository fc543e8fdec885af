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
import type { EditorSettings } from '../store/settings';
import { getPostTypeEntities } from './post-types';

interface Opening {
	post: EntityRecord;
	settings: EditorSettings;
	initialEdits?: EntityRecord;
	recovery?: boolean;
}

const AUTOSAVE_NOTICE_ID = 'autosave-exists';

/** What was opened last. */
const latest = new WeakMap<Registry, Opening>();

/**
 * Makes a post the edited one, with nothing left of what was edited before. Returns a function that closes
 * it: an editor that is mounted again in the same runtime has to open its own.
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
		// A host may show the next post before it takes this one away.
		if (latest.get(registry) === opening) {
			editor.setEditedPost(null, null);
		}
	};
}

function forgetLastPost(registry: Registry): void {
	// It may have been another site's, and its own has changed since.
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

/** Sets the editor up for a post whose record is there, and tells of a newer version that the site has. */
export function setUpEditor(registry: Registry, { post, settings, initialEdits }: Opening): void {
	const { updatePostLock, setupEditor } = registry.dispatch(editorStore);
	updatePostLock(settings.postLock);
	setupEditor(post, initialEdits, settings.template);
	const { createWarningNotice, removeNotice } = registry.dispatch(noticesStore);
	// Notices outlive an editor: this one may be there still, and lead to another post's autosave.
	removeNotice(AUTOSAVE_NOTICE_ID);
	if (settings.autosave) {
		createWarningNotice(
			__('There is an autosave of this post that is more recent than the version below.'),
			{
				id: AUTOSAVE_NOTICE_ID,
				actions: [{ label: __('View the autosave'), url: settings.autosave.editLink }],
			},
		);
	}
}
