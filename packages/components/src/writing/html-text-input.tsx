import { parseAgain } from '@veltrane/blocks';
import { useEvent } from '@veltrane/compose';
import { useDispatch, useRegistry, useSelect } from '@veltrane/data/react';
import { addAction, addFilter, removeAction, removeFilter } from '@veltrane/hooks';
import { gain, leave } from '@veltrane/host/marquet';
import { __ } from '@veltrane/i18n';
import { useLayoutEffect, useRef, useState } from 'react';
import {
	type NativeSyntheticEvent,
	Platform,
	ScrollView,
	StyleSheet,
	TextInput,
} from 'react-native';

import { KeyboardAvoidingView, useCaretInView } from './keyboard-aware-list';
import type { NativeView } from './keyboard-aware-list';
import { createStyles, spacing, useColors, MONOSPACE } from '../style';
import { straighten } from './typed-markup';

interface HTMLTextInputProps {
	/** The theme's colours. Only the text colour is used. */
	style?: { text?: string };
}

/** The event of a changed text. Phones tell where the caret is then, browsers don't. */
type Typed = NativeSyntheticEvent<{ text: string; selection?: { end: number } }>;

/** The store of the edited post. It can't be imported, because its package depends on this one. */
const EDITOR = 'core/editor';

/** Edits the post as text: a field for the title, and one for the content as it is stored. */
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

	// The typed text that hasn't become blocks yet. The ref has the latest text, because the field may be
	// unmounted before it renders again.
	const draft = useRef<string>(undefined);
	const [shownDraft, setShownDraft] = useState<string>();
	const setDraft = (text?: string) => {
		draft.current = text;
		setShownDraft(text);
	};

	/**
	 * The field into which the user is typing. All text that is typed into a field without a break is one
	 * undo step.
	 */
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
	/**
	 * Changes the text because of an event such as a finished upload. The change makes an undo step only with
	 * `isStep`.
	 */
	const amend = useEvent((change: (html: string) => string, { isStep = false } = {}) => {
		// The typed text becomes blocks first, so that the changed text doesn't count as typed.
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

	const typeContent = ({ nativeEvent: { text, selection } }: Typed) => {
		const isCurled = Platform.OS === 'ios' && selection;
		const html = isCurled ? straighten(getHTML(), text, selection.end) : text;
		type('content', html);
		setDraft(html);
	};
	const input = useRef<TextInput>(null);
	const typeLate = useEvent((event: Typed) => {
		typeContent(event);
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
		// Lets the surrounding view take over a touch that turns into a scroll. It would open an iPhone's keyboard.
		rejectResponderTermination: false,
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
					ref={input}
					value={shownDraft ?? content}
					onChange={typeContent}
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
	// Markup runs from left to right in every language. Otherwise its brackets would point away from their
	// content.
	markup: { textAlign: 'left', writingDirection: 'ltr' },
}));
