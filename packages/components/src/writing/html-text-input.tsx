import { parseAgain } from '@veltrane/blocks';
import { useEvent } from '@veltrane/compose';
import { useDispatch, useRegistry, useSelect } from '@veltrane/data/react';
import { addAction, addFilter, removeAction, removeFilter } from '@veltrane/hooks';
import { gain, leave } from '@veltrane/host/marquet';
import { __ } from '@veltrane/i18n';
import { useLayoutEffect, useRef, useState } from 'react';
import { type NativeSyntheticEvent, ScrollView, StyleSheet, TextInput } from 'react-native';

import { KeyboardAvoidingView, useCaretInView } from './keyboard-aware-list';
import type { NativeView } from './keyboard-aware-list';
import { createStyles, spacing, useColors, MONOSPACE } from '../style';

interface HTMLTextInputProps {
	/** The theme's colours, of which the text's is used. */
	style?: { text?: string };
}

/** The store of the edited post, which builds on this kit and so can only be named. */
const EDITOR = 'core/editor';

/** The post as text: a field for its title, and one for its content as it is stored. */
export function HTMLTextInput({ style }: HTMLTextInputProps) {
	const styles = useStyles();
	const colors = useColors();
	const scrollView = useRef<ScrollView>(null);
	const { title, content } = useSelect((select) => {
		const { getEditedPostAttribute, getEditedPostContent } = select(EDITOR)!;
		return {
			title: getEditedPostAttribute('title') as string,
			content: getEditedPostContent(),
		};
	}, []);
	const registry = useRegistry();
	const { editPost, resetEditorBlocks } = useDispatch(EDITOR)!;

	// What was typed and isn't in the blocks yet. The field may go before it is drawn again.
	const draft = useRef<string>(undefined);
	const [shownDraft, setShownDraft] = useState<string>();
	const setDraft = (text?: string) => {
		draft.current = text;
		setShownDraft(text);
	};

	/** The field that is being typed into: all that goes into it in one go is one step for undo. */
	const typedInto = useRef<string>(undefined);
	const type = (field: 'title' | 'content', text: string) => {
		editPost({ [field]: text }, { isCached: typedInto.current === field });
		typedInto.current = field;
	};

	const getHTML = useEvent(
		(): string => draft.current ?? registry.select(EDITOR)!.getEditedPostContent(),
	);
	const resetBlocks = (html: string, options: object) =>
		resetEditorBlocks(parseAgain(html, registry.select(EDITOR)!.getEditorBlocks()), options);
	const commit = useEvent(() => {
		if (draft.current !== undefined) {
			resetBlocks(draft.current, { isCached: typedInto.current === 'content' });
			setDraft();
		}
		typedInto.current = undefined;
	});
	/** Changes the text by what has happened meanwhile, such as a finished upload. Undo stops only at a step. */
	const amend = useEvent((change: (html: string) => string, { isStep = false } = {}) => {
		// What comes now isn't typed, and stays as it came until somebody does.
		if (isStep) commit();
		const html = getHTML();
		const amended = change(html);
		if (amended === html) {
			return;
		}
		if (draft.current === undefined) {
			resetBlocks(amended, { undoIgnore: !isStep });
		} else {
			editPost({ content: amended }, { undoIgnore: true });
			setDraft(amended);
		}
	});
	useLayoutEffect(() => {
		const hook = ['native.amend-html', 'html-text-input'] as const;
		addAction(...hook, amend);
		return () => void removeAction(...hook);
	}, [amend]);
	useLayoutEffect(() => {
		const hook = ['native.persist-html', 'html-text-input'] as const;
		addFilter(...hook, getHTML);
		return () => {
			removeFilter(...hook);
			commit();
		};
	}, [commit, getHTML]);

	const typeContent = (text: string) => {
		type('content', text);
		setDraft(text);
	};
	const input = useRef<TextInput>(null);
	const typeLate = useEvent(({ nativeEvent }: NativeSyntheticEvent<{ text: string }>) => {
		typeContent(nativeEvent.text);
		commit();
	});
	useLayoutEffect(
		() => () => {
			const view = input.current;
			if (view?.isFocused()) {
				gain(view);
				leave(view, view, { onChange: typeLate });
			}
		},
		[typeLate],
	);

	const caret = useCaretInView({
		getView: () => scrollView.current?.getNativeScrollRef() as unknown as NativeView | undefined,
		scrollTo: (y) => scrollView.current?.scrollTo({ y }),
	});

	const color = style?.text;
	const shared = {
		autoCorrect: false,
		placeholderTextColor: color ?? colors.secondaryText,
	};
	return (
		<KeyboardAvoidingView style={StyleSheet.absoluteFill} {...caret.container}>
			<ScrollView ref={scrollView} style={styles.scrollView} {...caret.scrollView}>
				<TextInput
					{...shared}
					accessibilityLabel="html-view-title"
					style={[styles.text, styles.title, color && { color }]}
					textAlignVertical="center"
					placeholder={__('Add title')}
					value={title}
					onChangeText={(text) => type('title', text)}
					onBlur={commit}
				/>
				<TextInput
					{...shared}
					accessibilityLabel="html-view-content"
					style={[styles.text, styles.markup, color && { color }]}
					textAlignVertical="top"
					placeholder={__('Start writing…')}
					multiline
					scrollEnabled={false}
					// A touch that turns into a scroll is the surrounding view's.
					rejectResponderTermination={false}
					ref={input}
					value={shownDraft ?? content}
					onChangeText={typeContent}
					onBlur={commit}
				/>
			</ScrollView>
		</KeyboardAvoidingView>
	);
}

const useStyles = createStyles((colors) => ({
	scrollView: { flex: 1 },
	text: {
		padding: spacing.large,
		color: colors.text,
		fontFamily: MONOSPACE,
	},
	title: { fontWeight: '700' },
	// Whatever the language, or its brackets would point away from what they hold.
	markup: { textAlign: 'left', writingDirection: 'ltr' },
}));
