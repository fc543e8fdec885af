import { RichText, getPageColors, readOwn, selectLastText } from '@veltrane/block-editor';
import type { PasteEvent } from '@veltrane/block-editor';
import { store as blockEditorStore } from '@veltrane/block-editor/store';
import { type Block, pasteHandler } from '@veltrane/blocks';
import { useFocusOutside } from '@veltrane/components';
import { useEvent } from '@veltrane/compose';
import { useDispatch, useRegistry, useSelect } from '@veltrane/data/react';
import type { MarquetView } from '@veltrane/host/marquet';
import { decodeEntities } from '@veltrane/html';
import { __, sprintf } from '@veltrane/i18n';
import { create } from '@veltrane/rich-text';
import { type ReactNode, useEffect, useLayoutEffect, useRef } from 'react';
import { type StyleProp, View, type ViewStyle } from 'react-native';
import { store as editorStore } from '../store';
import { noteSelection } from '../store/note-selection';
import { insertContentWithTitle } from './insert-content-with-title';

/** The functions with which other parts of the editor control the title. */
export interface PostTitleHandle {
	focus: () => void;
}

export interface PostTitleProps {
	/** Called with the title's handle when it is mounted, and with null when it is unmounted. */
	innerRef?: (title: PostTitleHandle | null) => void;
	placeholder?: string;
	style?: StyleProp<ViewStyle>;
	borderStyle?: StyleProp<ViewStyle>;
	focusedBorderColor?: string;
	onBlur?: () => void;
}

/** The `attributeKey` of a selection in the title. The selection has no block. */
const TITLE = 'title';

function getAccessibilityLabel(title: string, postType: string): string {
	if (postType === 'page') {
		return title
			? /* translators: accessibility text. %s: text content of the page title. */
				sprintf(__('Page title. %s'), title)
			: __('Page title. Empty');
	}
	return title
		? /* translators: accessibility text. %s: text content of the post title. */
			sprintf(__('Post title. %s'), title)
		: __('Post title. Empty');
}

/** The field for the post's title. Blocks that the user pastes there are inserted into the post. */
export function PostTitle({
	innerRef,
	placeholder = '',
	style,
	borderStyle,
	focusedBorderColor,
	onBlur,
}: PostTitleProps): ReactNode {
	const { title, postType, isSelected, theme, ...caret } = useSelect((select) => {
		const { getEditedPostAttribute, isPostTitleSelected } = select(editorStore);
		const { getSettings, getSelectionStart, getSelectionEnd } = select(blockEditorStore);
		const hasCaret = !getSelectionStart().clientId && getSelectionStart().attributeKey === TITLE;
		return {
			selectionStart: hasCaret ? getSelectionStart().offset : undefined,
			selectionEnd: hasCaret ? getSelectionEnd().offset : undefined,
			title: (getEditedPostAttribute('title') ?? '') as string,
			postType: getEditedPostAttribute('type') as string,
			isSelected: isPostTitleSelected(),
			theme: getSettings().__experimentalGlobalStylesBaseStyles,
		};
	}, []);
	const { editPost, togglePostTitleSelection } = useDispatch(editorStore);
	const { clearSelectedBlock, insertBlocks, insertDefaultBlock, selectBlock, selectionChange } =
		useDispatch(blockEditorStore);
	const registry = useRegistry();
	const view = useRef<MarquetView>(null);

	/** The title as it was typed last. Further letters belong to the same undo step, until the user pauses. */
	const typed = useRef<string>(undefined);
	const endStep = useEvent(() => {
		typed.current = undefined;
	});

	const select = useEvent(() => {
		endStep();
		togglePostTitleSelection(true);
		clearSelectedBlock();
	});
	const focus = useEvent(() => {
		select();
		// In a browser, the store doesn't record whether the title is selected, so `select` alone wouldn't
		// focus it.
		view.current?.focus();
	});
	const unselect = useEvent(() => togglePostTitleSelection(false));
	const update = useEvent((newTitle: string) =>
		registry.batch(() => {
			const selection = noteSelection(registry, editPost);
			// Reads the title from the store, as several letters may be typed before this component renders
			// again.
			const last = registry.select(editorStore).getEditedPostAttribute('title') ?? '';
			editPost({ title: newTitle, selection }, { isCached: typed.current === last });
			typed.current = newTitle;
		}),
	);
	const moveCaret = useEvent((start: number, end: number) => {
		const at = (offset: number) => ({ attributeKey: TITLE, offset });
		registry.batch(() => {
			selectionChange({ start: at(start), end: at(end) });
			// The view reports the caret after each typed letter. The letter's undo step gets that caret,
			// which is after the letter.
			if (typed.current !== undefined) noteSelection(registry, editPost);
		});
	});
	const hasCaret = caret.selectionStart !== undefined;
	useEffect(() => {
		if (!hasCaret) return;
		// An undo may restore a caret in the title, which then needs the focus.
		togglePostTitleSelection(true);
		view.current?.focus();
	}, [hasCaret, togglePostTitleSelection]);

	const paste = ({ value, onChange, html, plainText }: PasteEvent) => {
		const { length } = value.text;
		const lengthAfterCaret = length - (value.end ?? length);
		const write = (newTitle: string) => {
			const pasted = create({ html: newTitle });
			const caret = pasted.text.length - lengthAfterCaret;
			endStep();
			onChange({ ...pasted, start: caret, end: caret });
		};
		const content = readOwn(html) ?? pasteHandler({ HTML: html, plainText });
		const insertBelow = (blocks: readonly Block[]) =>
			registry.batch(() => {
				insertBlocks(blocks, 0);
				const { getBlockName } = registry.select(blockEditorStore);
				// Finds the last block that was really inserted: the post may not accept all of them.
				const last = blocks.findLast(({ clientId }) => getBlockName(clientId));
				if (!last) return;
				selectBlock(last.clientId, -1);
				selectLastText(registry);
			});
		const { getEditorBlocks } = registry.select(editorStore);
		const before = getEditorBlocks();
		/** Changes the title in the same undo step in which the blocks below it were inserted. */
		const writeAbove = (newTitle: string) => {
			const blocks = getEditorBlocks();
			editPost({ title: newTitle, blocks }, { isCached: blocks !== before });
		};
		const hasMore = typeof content !== 'string' && content.length > 1;
		insertContentWithTitle(title, content, hasMore ? writeAbove : write, insertBelow, value);
	};

	useLayoutEffect(() => {
		innerRef?.({ focus });
		return () => innerRef?.(null);
	}, [innerRef, focus]);
	const leave = useEvent(() => {
		view.current?.blur();
		unselect();
	});

	const color = getPageColors(theme)?.text;
	const label = getAccessibilityLabel(decodeEntities(title), postType);
	return (
		<View
			{...useFocusOutside(unselect)}
			testID="post-title"
			// Otherwise, React Native would take the text off the screen when `accessible` changes, and the text
			// would lose the keyboard as soon as it is tapped.
			collapsable={false}
			style={[borderStyle, { borderColor: isSelected ? focusedBorderColor : 'transparent' }]}
			accessible={!isSelected}
			accessibilityLabel={label}
			accessibilityHint={__('Updates the title.')}
		>
			<BlockSelection onBegin={leave} />
			{/* Android would read out the text a second time, after the label of the view around it. */}
			<View
				collapsable={false}
				importantForAccessibility={isSelected ? 'auto' : 'no-hide-descendants'}
			>
				<RichText.Raw
					ref={(native) => {
						view.current = native;
					}}
					accessibilityLabel={label}
					tagName="p"
					tagsToEliminate={['strong']}
					style={[style, color && { color }]}
					fontSize={24}
					lineHeight={1}
					fontWeight="bold"
					deleteEnter
					disableEditingMenu
					value={title}
					{...caret}
					onSelectionChange={moveCaret}
					placeholder={decodeEntities(placeholder)}
					__unstableIsSelected={isSelected}
					blockIsSelected={isSelected}
					unstableOnFocus={select}
					onBlur={onBlur}
					onChange={update}
					onEnter={() => insertDefaultBlock(undefined, undefined, 0)}
					onPaste={paste}
					__unstableOnCreateUndoLevel={endStep}
				/>
			</View>
		</View>
	);
}

/**
 * Calls `onBegin` when a block is selected after none was. This is a separate component, so that the title
 * doesn't render again for it.
 */
function BlockSelection({ onBegin }: { onBegin: () => void }): ReactNode {
	const isAnySelected = useSelect((select) => select(blockEditorStore).hasSelectedBlock(), []);
	useEffect(() => {
		if (isAnySelected) onBegin();
	}, [isAnySelected, onBegin]);
	return null;
}
