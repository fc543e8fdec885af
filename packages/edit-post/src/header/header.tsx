import { BlockToolbar, Inserter, useEnteredTools } from '@veltrane/block-editor';
import { store as blockEditorStore } from '@veltrane/block-editor/store';
import { createBlock, getBlockTypeNames } from '@veltrane/blocks';
import { ToolbarButton, ToolbarGroup, scrollRow } from '@veltrane/components';
import { HAIRLINE, TOUCH_TARGET, createStyles } from '@veltrane/components/style';
import { useDispatch, useSelect } from '@veltrane/data/react';
import { store as editorStore } from '@veltrane/editor';
import { __, perLocale } from '@veltrane/i18n';
import { audio, gallery, keyboardClose, media, video } from '@veltrane/icons';
import { type ReactNode, useRef, useSyncExternalStore } from 'react';
import { Keyboard, ScrollView, View } from 'react-native';
import { SafeAreaView } from 'react-native-safe-area-context';

export const TOOLBAR_HEIGHT = TOUCH_TARGET;

/** The bars reach the sides of the screen. Only what is in them keeps away from a notch there. */
export const SIDES = ['left', 'right'] as const;

const useStyles = createStyles((colors) => ({
	toolbar: {
		height: TOOLBAR_HEIGHT,
		overflow: 'hidden',
		borderTopWidth: HAIRLINE,
		borderTopColor: colors.separator,
		backgroundColor: colors.surface,
	},
	tools: { flex: 1, flexDirection: 'row' },
	scrolled: { flexGrow: 1 },
	keyboardHide: {
		width: TOUCH_TARGET,
		justifyContent: 'center',
		backgroundColor: colors.surface,
		shadowColor: colors.outline,
		shadowOffset: { width: 2, height: 2 },
		shadowOpacity: 1,
		shadowRadius: 6,
		elevation: 18,
	},
}));

const getQuickButtons = perLocale(() => [
	{
		name: 'core/image',
		title: __('Image'),
		icon: media,
		testID: 'insert-image-button',
		hint: __('Insert Image Block'),
	},
	{
		name: 'core/video',
		title: __('Video'),
		icon: video,
		testID: 'insert-video-button',
		hint: __('Insert Video Block'),
	},
	{
		name: 'core/gallery',
		title: __('Gallery'),
		icon: gallery,
		testID: 'insert-gallery-button',
		hint: __('Insert Gallery Block'),
	},
	{
		name: 'core/audio',
		title: __('Audio'),
		icon: audio,
		testID: 'insert-audio-button',
		hint: __('Insert Audio Block'),
	},
]);

/** The bar above the keyboard, with buttons that add blocks and change the selected one. */
export function Header(): ReactNode {
	const styles = useStyles();
	const scroller = useRef<ScrollView>(null);

	const label = __('Document tools');
	return (
		<View testID={label} accessibilityLabel={label} style={styles.toolbar} {...useEnteredTools()}>
			<SafeAreaView edges={SIDES} style={styles.tools}>
				<ScrollView
					ref={scroller}
					horizontal
					showsHorizontalScrollIndicator={false}
					keyboardShouldPersistTaps="always"
					alwaysBounceHorizontal={false}
					contentContainerStyle={styles.scrolled}
					onContentSizeChange={() => scrollRow(scroller.current, 'start')}
				>
					<AddBlock />
					<QuickButtons />
					<BlockToolbar />
				</ScrollView>
				<HideKeyboard />
			</SafeAreaView>
		</View>
	);
}

function AddBlock(): ReactNode {
	const canInsert = useSelect((select) => {
		const { getBlockRootClientId, getBlockSelectionEnd, hasInserterItems } =
			select(blockEditorStore);
		const { getEditorMode, getEditorSettings } = select(editorStore);
		return (
			getEditorMode() === 'visual' &&
			Boolean(getEditorSettings().richEditingEnabled) &&
			hasInserterItems(getBlockRootClientId(getBlockSelectionEnd()))
		);
	}, []);
	return <Inserter disabled={!canInsert} />;
}

function HideKeyboard(): ReactNode {
	const styles = useStyles();
	const isKeyboardVisible = useKeyboardVisible();
	const { clearSelectedBlock } = useDispatch(blockEditorStore);
	const { togglePostTitleSelection } = useDispatch(editorStore);
	const hide = () => {
		clearSelectedBlock();
		togglePostTitleSelection(false);
	};
	return (
		isKeyboardVisible && (
			<ToolbarGroup passedStyle={styles.keyboardHide}>
				<ToolbarButton
					title={__('Hide keyboard')}
					icon={keyboardClose}
					onClick={hide}
					extraProps={{ hint: __('Tap to hide the keyboard') }}
				/>
			</ToolbarGroup>
		)
	);
}

/**
 * Buttons that add the most frequent media blocks with one tap, if this editor has these blocks. They are
 * hidden while a block is selected, because the block's own buttons need the space.
 */
function QuickButtons(): ReactNode {
	const hasSelection = useSelect((select) => select(blockEditorStore).hasSelectedBlock(), []);
	const { insertBlock } = useDispatch(blockEditorStore);
	const registered = getBlockTypeNames();
	const buttons = getQuickButtons().filter(({ name }) => registered.includes(name));
	if (hasSelection || buttons.length === 0) {
		return null;
	}
	return (
		<ToolbarGroup>
			{buttons.map(({ name, title, icon, testID, hint }) => (
				<ToolbarButton
					key={name}
					title={title}
					icon={icon}
					testID={testID}
					extraProps={{ hint }}
					onClick={() =>
						insertBlock(createBlock(name), undefined, undefined, true, {
							source: 'inserter_menu',
							inserterMethod: 'quick-inserter',
						})
					}
				/>
			))}
		</ToolbarGroup>
	);
}

function watchKeyboard(onChange: () => void): () => void {
	const subscriptions = [
		Keyboard.addListener('keyboardDidShow', onChange),
		Keyboard.addListener('keyboardDidHide', onChange),
	];
	return () => subscriptions.forEach((subscription) => subscription.remove());
}

/**
 * Returns whether the keyboard is visible. The keyboard may appear or disappear between the first rendering
 * of the bar and its effects, which `useSyncExternalStore` notices.
 */
const useKeyboardVisible = (): boolean =>
	useSyncExternalStore(watchKeyboard, () => Keyboard.isVisible());
