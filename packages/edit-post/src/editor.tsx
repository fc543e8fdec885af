import { SlotFillProvider } from '@veltrane/components';
import { BackgroundScheme, useEvent } from '@veltrane/compose';
import { store as coreStore } from '@veltrane/core-data';
import { notifyWaitingViews } from '@veltrane/data';
import { useRegistry } from '@veltrane/data/react';
import {
	EditorProvider,
	type EditorProviderProps,
	ErrorBoundary,
	type PostTitleHandle,
	setGalleryGeneration,
	store as editorStore,
} from '@veltrane/editor';
import { subscribeFeaturedImageIdNativeUpdated, subscribeSetFocusOnTitle } from '@veltrane/host';
import { isRTL } from '@veltrane/i18n';
import { type ReactNode, useEffect, useLayoutEffect, useMemo, useRef, useState } from 'react';
import { StyleSheet } from 'react-native';
import { GestureHandlerRootView } from 'react-native-gesture-handler';
import { EditorLayout } from './layout/editor-layout';
import { type InitialPost, createPostRecord } from './post-record';

/**
 * The props of the editor. A new setting from the host isn't added here, but to the provider's
 * `HOST_SETTINGS`.
 */
export interface EditorProps extends InitialPost, Partial<EditorProviderProps> {
	/**
	 * Whether the post opens in HTML mode. If absent, the post opens in the mode in which the last one was
	 * closed.
	 */
	initialHtmlModeEnabled?: boolean;
	/** Whether new galleries consist of image blocks. True if absent. */
	galleryWithImageBlocks?: boolean;
}

const styles = StyleSheet.create({ root: { flex: 1 } });

/** The whole editor on the screen, with one post open. */
export function Editor(props: EditorProps): ReactNode {
	const { postId, postType, initialHtml, featuredImageId: _image, ...passedOn } = props;
	const registry = useRegistry();
	const [post] = useState(() => {
		setGalleryGeneration(props.galleryWithImageBlocks ?? true);
		return props.post ?? createPostRecord(props);
	});
	const settings = useMemo(() => ({ ...props.settings, isRTL: isRTL() }), [props.settings]);
	const setTitleRef = useTitleFocus();

	const { initialHtmlModeEnabled } = props;
	useLayoutEffect(() => {
		const mode = initialHtmlModeEnabled ? 'text' : 'visual';
		if (
			initialHtmlModeEnabled !== undefined &&
			registry.select(editorStore).getEditorMode() !== mode
		) {
			registry.dispatch(editorStore).switchEditorMode(mode);
		}
	}, [registry, initialHtmlModeEnabled]);

	useEffect(() => {
		const subscription = subscribeFeaturedImageIdNativeUpdated(({ featuredImageId }) =>
			registry
				.dispatch(coreStore)
				.editEntityRecord(
					'postType',
					postType,
					postId,
					{ featured_media: featuredImageId },
					{ undoIgnore: true },
				),
		);
		return () => subscription.remove();
	}, [registry, postType, postId]);

	return (
		<GestureHandlerRootView style={styles.root} onTouchStart={notifyWaitingViews}>
			<BackgroundScheme value={undefined}>
				<SlotFillProvider>
					<EditorProvider
						{...passedOn}
						settings={settings}
						post={post}
						initialHtml={props.post ? undefined : initialHtml}
					>
						<ErrorBoundary>
							<EditorLayout setTitleRef={setTitleRef} />
						</ErrorBoundary>
					</EditorProvider>
				</SlotFillProvider>
			</BackgroundScheme>
		</GestureHandlerRootView>
	);
}

/** Focuses the title when the host asks for it: at once, or as soon as the title is mounted. */
function useTitleFocus() {
	const title = useRef<PostTitleHandle | null>(null);
	const isAwaited = useRef(false);
	useEffect(() => {
		const subscription = subscribeSetFocusOnTitle(() => {
			title.current?.focus();
			isAwaited.current = !title.current;
		});
		return () => subscription.remove();
	}, []);
	return useEvent((newTitle: PostTitleHandle | null) => {
		title.current = newTitle;
		if (newTitle && isAwaited.current) {
			isAwaited.current = false;
			newTitle.focus();
		}
	});
}
