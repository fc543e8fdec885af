import type { BlockEditorProvider } from '@veltrane/block-editor';
import { followFilesOfHost } from '@veltrane/block-editor/browser';
import { parse } from '@veltrane/blocks';
import {
	type EntityRecord,
	type PrivateSelect as CoreSelect,
	store as coreStore,
} from '@veltrane/core-data';
import { EntityProvider } from '@veltrane/core-data/react';
import type { Registry } from '@veltrane/data';
import { useSelect } from '@veltrane/data/react';
import { __ } from '@veltrane/i18n';
import { store as noticesStore } from '@veltrane/notices';
import { type ReactNode, useEffect, useLayoutEffect, useMemo, useState } from 'react';
import { unlock } from '../../lock-unlock';
import { EditingArea } from '../../provider/editing-area';
import { setUpEditor } from '../../provider/open-post';
import { useHideBlocksFromInserter } from '../../provider/use-hide-blocks-from-inserter';
import { NAVIGATION_POST_TYPE } from '../../store/constants';
import type { EditorSettings } from '../../store/settings';
import { type PrivateDispatch, store as editorStore } from '../store';
import { followReturns } from './follow-returns';
import { offerFormer } from './offer-former';
import { SideParts } from './side-parts';
import { useBlockEditorSettings } from './use-block-editor-settings';
import { withRegistryProvider } from './with-registry-provider';

export interface EditorProviderProps {
	/** The post's record, which the store `core` has loaded from the site. */
	post: EntityRecord;
	settings: EditorSettings;
	initialEdits?: EntityRecord;
	/** Whether to continue with the post as the stores have it, instead of setting it up. */
	recovery?: boolean;
	/** The template that is shown around the post in every rendering mode except "post-only". */
	__unstableTemplate?: EntityRecord;
	BlockEditorProviderComponent?: typeof BlockEditorProvider;
	children?: ReactNode;
}

function Provider({ registry, ...props }: EditorProviderProps & { registry: Registry }): ReactNode {
	const { post, settings, __unstableTemplate: template } = props;
	const editor = unlock<PrivateDispatch>(registry.dispatch(editorStore));
	const [first] = useState(props);
	const { type, id } = post;
	const isRecovered = first.recovery && type === first.post.type && id === first.post.id;
	useLayoutEffect(() => {
		// The undo history is cleared, as undo would change the previous post without showing it. A preview
		// has no steps of its own, so it leaves the history alone.
		if (isRecovered || first.settings.__unstableIsPreviewMode) return;
		unlock<CoreSelect>(registry.select(coreStore)).getUndoManager().clear();
	}, [registry, first, type, id, isRecovered]);
	useLayoutEffect(() => {
		if (!first.recovery) setUpEditor(registry, first);
	}, [registry, first]);

	const templateId = template?.id;
	const defaultMode = settings.defaultRenderingMode ?? 'post-only';
	useEffect(() => void editor.setEditedPost(type, id), [editor, type, id]);
	const isPreview = settings.__unstableIsPreviewMode;
	useLayoutEffect(
		() => () => {
			if (isPreview || !editor.leavePost({ type, id })) return;
			const text = __('The post was left before all files had arrived.');
			void registry.dispatch(noticesStore).createErrorNotice(text, { type: 'snackbar' });
		},
		[registry, editor, type, id, isPreview],
	);
	useEffect(() => {
		if (isPreview) return undefined;
		return followFilesOfHost(registry, registry.select(editorStore).hasEditorRedo);
	}, [registry, type, id, isPreview]);
	useEffect(
		// When the user comes back to the page, the post is refreshed, as it may have been changed elsewhere
		// meanwhile.
		() => (isPreview ? undefined : followReturns(editor.refreshPost)),
		[editor, isPreview],
	);
	useEffect(
		() => (isPreview ? undefined : offerFormer(registry, { type, id })),
		[registry, type, id, isPreview],
	);
	useEffect(
		// This editor has no text field for the post's HTML. A page that adds one sets `codeEditingEnabled`
		// to true.
		() => void editor.updateEditorSettings({ codeEditingEnabled: false, ...settings }),
		[editor, settings],
	);
	useEffect(() => void editor.setCurrentTemplateId(templateId), [editor, templateId]);
	useEffect(() => editor.setRenderingMode(defaultMode), [editor, defaultMode]);

	const { isReady, mode } = useSelect(
		(select) => ({
			isReady: select(editorStore).__unstableIsEditorReady(),
			mode: select(editorStore).getRenderingMode(),
		}),
		[],
	);
	useHideBlocksFromInserter(type, mode);
	return isReady && <ReadyEditor {...props} mode={mode} />;
}

/**
 * Returns the navigation block through which a menu is edited. If this type of block isn't registered, the
 * menu can't be edited.
 */
const createNavigation = (ref: number) =>
	parse(`<!-- vt:navigation ${JSON.stringify({ ref, templateLock: false })} /-->`);

function ReadyEditor({
	post,
	settings,
	__unstableTemplate,
	mode,
	BlockEditorProviderComponent,
	children,
}: EditorProviderProps & { mode?: string }): ReactNode {
	const template = mode === 'post-only' ? undefined : __unstableTemplate;
	const root = template ?? post;
	const editorSettings = useSelect((select) => select(editorStore).getEditorSettings(), []);
	const blockEditorSettings = useBlockEditorSettings(editorSettings, root.type, root.id, mode);
	const isMenu = post.type === NAVIGATION_POST_TYPE;
	const menu = useMemo(() => (isMenu ? createNavigation(post.id) : undefined), [isMenu, post.id]);
	return (
		<EntityProvider kind="root" type="site">
			<EditingArea
				post={post}
				template={template}
				blocks={menu}
				isLocked={isMenu || (Boolean(template) && mode === 'template-locked')}
				settings={blockEditorSettings}
				BlockEditorProviderComponent={BlockEditorProviderComponent}
			>
				{children}
				{!settings.__unstableIsPreviewMode && <SideParts mode={mode} rootType={root.type} />}
			</EditingArea>
		</EntityProvider>
	);
}

/**
 * Opens a post of the site in an editor. The children are rendered inside a block editor for the blocks of
 * the post, or of its template. If `useSubRegistry` is false, the surrounding registry must contain the
 * browser's store.
 */
export const ExperimentalEditorProvider = withRegistryProvider(Provider);
