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
 * Without metrics the provider draws nothing until its native view reports, a frame after the host
 * has heard that the editor is there. A phone has none to give before its first window shows.
 */
const INITIAL_METRICS = initialWindowMetrics ?? {
	insets: { top: 0, right: 0, bottom: 0, left: 0 },
	frame: { x: 0, y: 0, ...Dimensions.get('window') },
};

/** The settings that a host gives as properties of the same names. */
const HOST_SETTINGS = ['capabilities', 'locale', 'hostAppNamespace'] as const;

export interface EditorProviderProps
	extends RawTheme, Pick<EditorSettings, (typeof HOST_SETTINGS)[number]> {
	/** Read once: the editor has its own idea of the post from then on. */
	post: EntityRecord;
	/** The post as the host gave it, where its record has it as the editor writes it. */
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

	// Before the screen is drawn, in this order; the host learns that the post is there after both.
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

	// When the views inside are gone: the last of what was typed into them comes as they go.
	useEffect(() => () => close.current?.(), [registry, opened]);
	useEffect(() => {
		registry.dispatch(editorStore).updateEditorSettings({ ...settings, capabilities });
	}, [registry, settings, capabilities]);
	// The blocks reach their store as the editor is first drawn, and the screen with the next drawing.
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

/** Lays how often the host's user has seen new kinds of blocks over the kinds that are new now. */
function requestImpressions(registry: Registry): void {
	requestBlockTypeImpressions((ofHost) => {
		const impressions = { ...NEW_BLOCK_TYPES, ...ofHost };
		registry.dispatch(blockEditorStore).updateSettings({ impressions });
		if (Object.keys(NEW_BLOCK_TYPES).some((name) => !Object.hasOwn(ofHost, name))) {
			setBlockTypeImpressions(impressions);
		}
	});
}

/** What the blocks are called that the phone can't show, of those that don't stand in others. */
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
