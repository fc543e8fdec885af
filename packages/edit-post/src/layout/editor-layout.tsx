import {
	BottomSheetSettings,
	FloatingToolbar,
	getPageColors,
	getReadableColor,
	getSchemeOn,
	useFloatingToolbarHeight,
} from '@veltrane/block-editor';
import { store as blockEditorStore } from '@veltrane/block-editor/store';
import {
	HTMLTextInput,
	KeyboardAvoidingView,
	NoticeList,
	Tooltip,
	__unstableAutocompletionItemsSlot as AutocompletionItemsSlot,
} from '@veltrane/components';
import { createStyles, useColors } from '@veltrane/components/style';
import { BackgroundScheme } from '@veltrane/compose';
import { useSelect } from '@veltrane/data/react';
import { AutosaveMonitor, OfflineStatus, store as editorStore } from '@veltrane/editor';
import type { PostTitleHandle } from '@veltrane/editor';
import { sendNativeEditorDidLayout } from '@veltrane/host';
import { type ReactNode, useDeferredValue, useRef } from 'react';
import { Platform, View, type LayoutChangeEvent } from 'react-native';
import { SafeAreaView, useSafeAreaInsets } from 'react-native-safe-area-context';
import { Header, SIDES, TOOLBAR_HEIGHT } from '../header/header';
import { HostHistoryButtons } from './host-history-buttons';
import { VisualEditorContent } from './visual-editor-content';

const useStyles = createStyles((colors) => ({
	screen: { flex: 1, backgroundColor: colors.background },
	content: { flex: 1, backgroundColor: colors.background },
	post: { flex: 1 },
	notices: { position: 'absolute', inset: 0, zIndex: 1 },
	toolbarSpace: { flexGrow: 0, flexShrink: 0, backgroundColor: colors.surface },
	bar: {
		position: 'absolute',
		left: 0,
		right: 0,
		minHeight: TOOLBAR_HEIGHT,
		backgroundColor: colors.surface,
	},
}));

const ENDS = ['top', 'bottom'] as const;

/** The editor's only screen: the post, and below it the bar with the tools. */
export function EditorLayout({
	setTitleRef,
}: {
	setTitleRef: (title: PostTitleHandle | null) => void;
}): ReactNode {
	const styles = useStyles();
	const isVisual = useSelect((select) => select(editorStore).getEditorMode() !== 'text', []);
	const { background: page } = useColors();
	const theme = useSelect(
		(select) => select(blockEditorStore).getSettings().__experimentalGlobalStylesBaseStyles,
		[],
	);
	const { text, background } = getPageColors(theme) ?? {};
	const { bottom } = useSafeAreaInsets();

	const height = useRef(0);
	const tellHostOfHeight = ({ nativeEvent: { layout } }: LayoutChangeEvent) => {
		if (layout.height !== height.current) {
			height.current = layout.height;
			sendNativeEditorDidLayout();
		}
	};

	const isAndroid = Platform.OS !== 'ios';
	return (
		<Tooltip.Slot>
			<SafeAreaView edges={ENDS} style={styles.screen} onLayout={tellHostOfHeight}>
				<AutosaveMonitor disableIntervalChecks />
				<OfflineStatus />
				<HostHistoryButtons isVisual={isVisual} />
				<View style={[styles.content, background && { backgroundColor: background }]}>
					<SafeAreaView mode="margin" edges={SIDES} style={styles.post}>
						<BackgroundScheme value={getSchemeOn(background)}>
							{isVisual ? (
								<VisualEditorContent setTitleRef={setTitleRef} />
							) : (
								<HTMLTextInput
									style={{ text: text && getReadableColor(text, background ?? page) }}
								/>
							)}
						</BackgroundScheme>
					</SafeAreaView>
					<Notices isBelowToolbar={isVisual && isAndroid} />
					{isVisual && isAndroid && <FloatingToolbar />}
				</View>
				{isVisual && (
					<>
						<View
							// The bar's colour reaches the lower edge of the screen, beyond the safe area.
							style={[
								styles.toolbarSpace,
								{ height: TOOLBAR_HEIGHT + bottom, marginBottom: -bottom },
							]}
						/>
						<KeyboardAvoidingView style={[styles.bar, { bottom }]}>
							<AutocompletionItemsSlot />
							{!isAndroid && <FloatingToolbar />}
							<Tools />
						</KeyboardAvoidingView>
					</>
				)}
			</SafeAreaView>
		</Tooltip.Slot>
	);
}

/**
 * The list of notices. On Android it begins below the floating toolbar, so that the button that leads out of
 * a container stays usable while a notice is shown.
 */
function Notices({ isBelowToolbar }: { isBelowToolbar: boolean }): ReactNode {
	const styles = useStyles();
	const height = useFloatingToolbarHeight();
	return (
		<View pointerEvents="box-none" style={[styles.notices, isBelowToolbar && { top: height }]}>
			<NoticeList />
		</View>
	);
}

/**
 * The bar and the sheet with a block's settings. They are rendered after the post, because users first read
 * its text.
 */
function Tools(): ReactNode {
	const isTextDrawn = useDeferredValue(true, false);
	return (
		isTextDrawn && (
			<>
				<Header />
				<BottomSheetSettings />
			</>
		)
	);
}
