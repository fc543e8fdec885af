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
 * Without initial metrics, `SafeAreaProvider` draws nothing until its native view reports, a frame after the host has
 * heard that the editor is there. Before its first window shows, a phone has none, and these take their place.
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
	/** Goes on with the post as the stores have it, instead of opening it anew. */
	recovery?: boolean;
	children?: ReactNode;
}

/**
 * Opens a post for editing, and stands between it and the host for as long as it is shown: gives the post
 * back when it is asked for, and does to it what the host wants. Shows its children once the post is open.
 */
export function EditorProvider(props: EditorProviderProps): ReactNode {
	const { settings, capabilities, children } = props;
	const registry = useRegistry();
	const [opened] = useState(props);
	const { post } = opened;
	const isReady = useSelect((select) => select(editorStore).__unstableIsEditorReady(), []);

	// Before the screen is drawn, the post is opened, and then the host is answered. Only after both does the host hear
	// that the post is there.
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

	// The post is closed once the views inside are gone: as they go, they hand over the last of what was typed.
	useEffect(() => () => close.current?.(), [registry, opened]);
	useEffect(() => {
		registry.dispatch(editorStore).updateEditorSettings({ ...settings, capabilities });
	}, [registry, settings, capabilities]);
	// The blocks reach their store when the editor is first drawn, and the screen with the drawing after that.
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

/** The names of the blocks that the phone can't show. Blocks inside others aren't looked at. */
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
