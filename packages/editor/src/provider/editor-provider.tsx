import { NEW_BLOCK_TYPES, store as blockEditorStore } from '@veltrane/block-editor/store';
import { getUnregisteredTypeHandlerName } from '@veltrane/blocks';
import type { EntityRecord } from '@veltrane/core-data';
import type { Registry } from '@veltrane/data';
import { useRegistry, useSelect } from '@veltrane/data/react';
import bridge, { requestBlockTypeImpressions, setBlockTypeImpressions } from '@veltrane/host';
import { type ReactNode, useEffect, useLayoutEffect, useRef, useState } from 'react';
import { Dimensions } from 'react-native';
import { SafeAreaProvider, initialWindowMetrics } from 'react-native-safe-area-context';
import { HelpOnRequest } from '../help/help-on-request';
import { store as editorStore } from '../store';
import type { EditorSettings } from '../store/settings';
import { EditingArea } from './editing-area';
import { type RawTheme, answerHost, getThemeColors } from './host-requests';
import { openPost } from './open-post';
import { usePhoneSettings } from './use-block-editor-settings';
import { useHideBlocksFromInserter } from './use-hide-blocks-from-inserter';

/**
 * The size of the window and its margins for the first rendering. Without them, `SafeAreaProvider` renders
 * nothing until its native view reports them, which is a frame after the host was told that the editor is
 * there. A phone doesn't know the margins before it has shown its first window, so there are none then.
 */
const INITIAL_METRICS = initialWindowMetrics ?? {
	insets: { top: 0, right: 0, bottom: 0, left: 0 },
	frame: { x: 0, y: 0, ...Dimensions.get('window') },
};

/** The settings that a host gives as properties of the same names. */
const HOST_SETTINGS = ['capabilities', 'locale', 'hostAppNamespace'] as const;

export interface EditorProviderProps
	extends RawTheme, Pick<EditorSettings, (typeof HOST_SETTINGS)[number]> {
	/** The post to open. Later changes of this property have no effect, since the stores have the post then. */
	post: EntityRecord;
	/** The post's HTML as the host gave it, if `post` has it as the editor writes it. */
	initialHtml?: string;
	settings: EditorSettings;
	initialEdits?: EntityRecord;
	/** Whether to continue with the post as the stores have it, instead of opening it anew. */
	recovery?: boolean;
	children?: ReactNode;
}

/**
 * Opens a post for editing, and connects it to the host for as long as it is mounted: returns the post when
 * the host requests it, and makes the changes that the host sends. The children are rendered once the post is
 * open.
 */
export function EditorProvider(props: EditorProviderProps): ReactNode {
	const { settings, capabilities, children } = props;
	const registry = useRegistry();
	const [opened] = useState(props);
	const { post } = opened;
	const isReady = useSelect((select) => select(editorStore).__unstableIsEditorReady(), []);

	// The order matters: before the screen is drawn, first the post is opened, and then the requests of the
	// host are answered. Only after both is the host told that the editor is there.
	const close = useRef<() => void>(undefined);
	useLayoutEffect(() => {
		close.current = openPost(registry, opened);
	}, [registry, opened]);
	useLayoutEffect(() => {
		registry.dispatch(editorStore).updateEditorSettings({
			...Object.fromEntries(HOST_SETTINGS.map((name) => [name, opened[name]])),
			...getThemeColors(registry, opened),
		});
		const stopAnswering = answerHost(registry, post.title.raw, {
			html: opened.initialHtml ?? post.content.raw,
			written: post.content.raw,
		});
		requestImpressions(registry);
		return stopAnswering;
	}, [registry, opened, post]);

	// The post is closed after the views inside were unmounted, because these pass on the text that was typed
	// last when they unmount.
	useEffect(() => () => close.current?.(), [registry, opened]);
	useEffect(() => {
		registry.dispatch(editorStore).updateEditorSettings({ ...settings, capabilities });
	}, [registry, settings, capabilities]);
	// The blocks reach their store during the editor's first rendering, and the screen with the next one.
	// Only then is the host told that the editor is there.
	const [isDrawn, setIsDrawn] = useState(false);
	useLayoutEffect(() => setIsDrawn(isReady), [isReady]);
	useEffect(() => {
		if (isDrawn) {
			bridge.editorDidMount(getUnsupportedBlockNames(registry));
		}
	}, [registry, isDrawn]);
	useHideBlocksFromInserter(post.type);

	return (
		isReady && (
			<PostEditor post={post}>
				<SafeAreaProvider initialMetrics={INITIAL_METRICS}>{children}</SafeAreaProvider>
				<HelpOnRequest showSupport={opened.capabilities?.supportSection === true} />
			</PostEditor>
		)
	);
}

/** Asks the host how long each new block type still counts as new for its user. */
function requestImpressions(registry: Registry): void {
	requestBlockTypeImpressions((ofHost) => {
		const impressions = { ...NEW_BLOCK_TYPES, ...ofHost };
		registry.dispatch(blockEditorStore).updateSettings({ impressions });
		if (Object.keys(NEW_BLOCK_TYPES).some((name) => !Object.hasOwn(ofHost, name))) {
			setBlockTypeImpressions(impressions);
		}
	});
}

/** Returns the names of the top-level blocks that the phone can't show. */
function getUnsupportedBlockNames(registry: Registry): string[] {
	return registry
		.select(editorStore)
		.getEditorBlocks()
		.filter(({ name }) => name === getUnregisteredTypeHandlerName())
		.map(({ attributes }) => attributes.originalName);
}

/** The block editor over the open post's blocks. */
function PostEditor({ post, children }: { post: EntityRecord; children: ReactNode }): ReactNode {
	const editorSettings = useSelect((select) => select(editorStore).getEditorSettings(), []);
	const isText = useSelect((select) => select(editorStore).getEditorMode() === 'text', []);
	const settings = usePhoneSettings(editorSettings, post.type, post.id);
	return (
		<EditingArea post={post} settings={settings} isHeld={isText}>
			{children}
		</EditingArea>
	);
}
