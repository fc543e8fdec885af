import {
	type MarquetBlurEvent,
	type MarquetChangeEvent,
	type MarquetFormat,
	type MarquetKeyEvent,
	type MarquetPasteEvent,
	type MarquetSelectionEvent,
	type MarquetSize,
	MarquetView,
} from '@veltrane/host/marquet';
import { decodeEntities } from '@veltrane/html';
import { BACKSPACE, DELETE, ENTER } from '@veltrane/keycodes';
import {
	type FormatList,
	type RichTextValue,
	applyFormat,
	create,
	getActiveFormat,
	getActiveFormats,
	insert,
	isCollapsed,
	isEmpty,
	remove,
	toHTMLString,
} from '@veltrane/rich-text';
import { isURL } from '@veltrane/url';
import { isValidHref } from '@veltrane/url/link';
import { debounce } from '@veltrane/compose/plain';
import { Component, type ReactNode, useEffect } from 'react';
import { Platform, View } from 'react-native';
import { getFormatColors } from '../formats/format-colors';
import { FormatEdit } from '../formats/format-edit';
import {
	type AppearanceProps,
	flattenStyle,
	getFontSize,
	getLineHeight,
	getLinkColor,
	getPlaceholderColor,
	getSelectionColor,
	getTextColor,
	getViewStyle,
	parseFontSize,
	schemeStyles,
	usesDefaultFont,
} from './appearance';
import { EventCounter } from './event-counter';
import { cleanHTML, countClosingBreaks, wrapInRootTag } from './html';
import {
	type Suggestion,
	getSuggestions,
	getTriggerCharacters,
	isAtWordStart,
} from './suggestions';
import { SuggestionsButton } from './suggestions-button';
import type { FieldChildrenProps, KeyHandler, NativeRichTextProps } from './types';

/** Typed text becomes a step for undo after a pause of this length. */
const UNDO_PAUSE = 1000;

/** Formats that the native view's own menu and keyboard know. */
const NATIVE_FORMATS: Readonly<Record<string, MarquetFormat>> = {
	'core/bold': 'bold',
	'core/italic': 'italic',
	'core/strikethrough': 'strikethrough',
	'core/text-color': 'mark',
};

const NO_FORMATS: FormatList = [];

/** Around texts that name no element of their own. */
const ROOT_TAG = 'div';

interface FieldState {
	activeFormats: FormatList;
	width?: number;
	height: number;
	currentFontSize: number | undefined;
}

function KeyHandling({
	onKeyDown,
	hold,
}: {
	onKeyDown: KeyHandler;
	hold: (handler: KeyHandler | undefined) => void;
}): ReactNode {
	useEffect(() => {
		hold(onKeyDown);
		return () => hold(undefined);
	}, [onKeyDown, hold]);
	return null;
}

/**
 * One text of a block. It stands between the block's HTML and the native view that shows and edits it:
 * what the view reports becomes changes of the block, and what others change is put into the view. The
 * text in the view belongs to whoever is typing, so it is replaced only when it has to be.
 */
export class RichText extends Component<NativeRichTextProps, FieldState> {
	private readonly isIOS = Platform.OS === 'ios';
	/** The last HTML that both sides know. */
	private value: string | undefined = String(this.props.value ?? '');
	private lastHistoryValue = this.value;
	/** What the view was given, and the value that it stands for: others may write the same differently. */
	private shown = { html: '', value: '' };
	private selectionStart = this.props.selectionStart;
	private selectionEnd = this.props.selectionEnd;
	private readonly counter = new EventCounter(this.isIOS);
	/** The drawing to come answers an event of the view. */
	private comesFromMarquet = false;
	/** That event told of a text that the view shows already. */
	private firedAfterTextChanged = false;
	/** A text that appears with the caret in it, as after a move, has it where it was. */
	private needsSelectionUpdate = Boolean(this.props.selectionStart);
	private isTyping = false;
	private customEditableOnKeyDown: KeyHandler | undefined;
	private view: MarquetView | null = null;
	private record: { source: unknown; palette: unknown; value: RichTextValue } | undefined;

	override state: FieldState = {
		activeFormats: NO_FORMATS,
		height: 0,
		currentFontSize: getFontSize(this.getAppearance(this.props)),
	};

	private getAppearance(props: NativeRichTextProps): AppearanceProps {
		return { ...props, isIOS: Platform.OS === 'ios' };
	}

	// What the text is now.

	/** The value as it was given, for everything that is drawn. */
	private getRecord(): RichTextValue {
		const {
			value = '',
			preserveWhiteSpace,
			colorPalette,
			selectionStart,
			selectionEnd,
		} = this.props;
		if (this.record?.source !== value || this.record.palette !== colorPalette) {
			const { text, formats, replacements } = create({ html: value, preserveWhiteSpace });
			this.record = {
				source: value,
				palette: colorPalette,
				value: { text, replacements, formats: getFormatColors(formats, colorPalette) },
			};
		}
		return {
			...this.record.value,
			start: selectionStart,
			end: selectionEnd,
			activeFormats: this.state.activeFormats,
		};
	}

	/** The value as the view has it, for everything that changes it. */
	private createRecord(): RichTextValue {
		const value = create({
			html: this.value ?? '',
			preserveWhiteSpace: this.props.preserveWhiteSpace,
		});
		const within = (offset: number | undefined) =>
			offset === undefined ? undefined : Math.min(offset, value.text.length);
		return { ...value, start: within(this.selectionStart), end: within(this.selectionEnd) };
	}

	isEmpty(): boolean {
		return isEmpty(this.getRecord());
	}

	/** The text as the block has it, for what the view or this side says of it. */
	private clean(html: string): string {
		const { tagName = ROOT_TAG, tagsToEliminate, preserveWhiteSpace } = this.props;
		const own = cleanHTML(html, tagName, tagsToEliminate);
		if (own === this.shown.html) {
			return this.shown.value;
		}
		return preserveWhiteSpace ? own.replace(/<br ?\/?>/gi, '\n') : own;
	}

	// Changes.

	private readonly createUndoLevel = () => {
		if (this.value !== this.lastHistoryValue) {
			this.props.__unstableOnCreateUndoLevel();
			this.lastHistoryValue = this.value;
		}
	};

	private readonly createUndoLevelAfterPause = debounce(this.createUndoLevel, UNDO_PAUSE);

	private updateText(html: string): void {
		const isNew = html !== this.value;
		this.createUndoLevelAfterPause();
		this.value = html;
		if (isNew) {
			this.props.onChange(html);
		}
	}

	/** Takes a change made on this side: a format, a pasted or an inserted text. */
	private readonly changeValue = (value: RichTextValue, isPassing = false) => {
		const { start = 0, end = 0, activeFormats = NO_FORMATS } = value;
		this.value = this.clean(toHTMLString({ value }));
		this.props.onChange(this.value);
		this.setState({ activeFormats });
		this.props.onSelectionChange(start, end);
		this.selectionStart = start;
		this.selectionEnd = end;
		if (isPassing) {
			this.createUndoLevelAfterPause();
		} else {
			this.createUndoLevel();
		}
		this.isTyping = false;
	};

	private insertString(value: RichTextValue, text: string): void {
		if (text) {
			this.counter.force();
			this.changeValue(insert(value, text));
		}
	}

	private changeSelection(start: number, end: number): void {
		const hasMoved = start !== this.selectionStart || end !== this.selectionEnd;
		this.selectionStart = start;
		this.selectionEnd = end;
		const isSettled = !this.isTyping && String(this.props.value ?? '') === this.value;
		if (hasMoved && isSettled) {
			this.setState({ activeFormats: getActiveFormats(this.createRecord()) });
		}
		this.props.onSelectionChange(start, end);
	}

	// Events of the view.

	private readonly handleChange = ({ nativeEvent }: MarquetChangeEvent) => {
		const { text, eventCount } = nativeEvent;
		if (this.counter.isStale(eventCount, 'onChange')) {
			return;
		}
		const html = this.clean(text);
		if (html === this.value) {
			return;
		}
		this.counter.accept(eventCount);
		this.comesFromMarquet = true;
		this.firedAfterTextChanged = true;
		this.updateText(html);
		this.isTyping = true;
	};

	private readonly handleSelectionChange = (
		from: number,
		to: number,
		_text: string,
		{ nativeEvent }: MarquetSelectionEvent,
	) => {
		const { text, eventCount } = nativeEvent;
		if (this.counter.isStale(eventCount, 'onSelectionChange')) {
			return;
		}
		const [start, end] = [Math.min(from, to), Math.max(from, to)];
		const html = this.clean(text);
		if (html === this.value && start === this.selectionStart && end === this.selectionEnd) {
			return;
		}
		this.comesFromMarquet = true;
		this.firedAfterTextChanged = true;
		this.updateText(html);
		if (this.props.__unstableIsSelected) {
			this.changeSelection(start, end);
		}
		this.counter.accept(eventCount);
		this.isTyping = false;
	};

	private readonly handleKeyDown = (event: MarquetKeyEvent) => {
		if (event.defaultPrevented) {
			return;
		}
		let isTaken = false;
		this.customEditableOnKeyDown?.({
			keyCode: event.keyCode,
			shiftKey: event.shiftKey,
			key: MarquetView.KeyCodes[event.keyCode],
			preventDefault() {
				isTaken = true;
				event.preventDefault();
			},
		});
		if (isTaken) {
			return;
		}
		const isStale = this.counter.isStale(event.nativeEvent.eventCount, 'handleDelete');
		switch (event.keyCode) {
			case BACKSPACE:
			case DELETE:
				if (!isStale) {
					this.handleDelete(event);
				}
				break;
			case ENTER:
				this.props.onEnter?.({
					value: this.createRecord(),
					onChange: this.changeValue,
					shiftKey: Boolean(event.shiftKey),
				});
				this.isTyping = true;
				break;
			default:
				this.handleTriggerKey(event);
		}
	};

	private handleDelete(event: MarquetKeyEvent): void {
		const isReverse = event.keyCode === BACKSPACE;
		this.counter.accept(event.nativeEvent.eventCount);
		this.comesFromMarquet = true;
		this.firedAfterTextChanged = event.nativeEvent.firedAfterTextChanged;
		const value = this.createRecord();
		const { start, end = 0, text, activeFormats = NO_FORMATS } = value;
		if (start === 0 && end !== 0 && end >= text.length) {
			this.changeValue(remove(value));
			event.preventDefault();
			return;
		}
		const isAtEdge = isReverse ? start === 0 : end === text.length;
		if (isCollapsed(value) && activeFormats.length === 0 && isAtEdge) {
			this.props.onDelete?.({ isReverse, value });
			event.preventDefault();
			this.isTyping = true;
		}
	}

	private handleTriggerKey({ keyCode }: MarquetKeyEvent): void {
		const suggestion = getSuggestions(this.props).find(
			({ triggerChar }) => triggerChar.charCodeAt(0) === keyCode,
		);
		if (!suggestion) {
			return;
		}
		const value = this.createRecord();
		if (isAtWordStart(value)) {
			void this.suggest(suggestion);
		} else {
			this.insertString(value, suggestion.triggerChar);
		}
	}

	private readonly suggest = async ({ triggerChar, pick }: Suggestion): Promise<void> => {
		try {
			const picked = await pick();
			// Into the text as it is by now: picking takes its time.
			this.insertString(this.createRecord(), `${triggerChar}${picked} `);
		} catch {
			// Nothing was picked.
		}
	};

	private readonly handlePaste = (event: MarquetPasteEvent) => {
		const { pastedText, pastedHtml, files } = event.nativeEvent;
		const value = this.createRecord();
		event.preventDefault();
		if (!isCollapsed(value)) {
			// Plain text holds no character references; what looks like one belongs to the address.
			const text = pastedHtml
				? decodeEntities(pastedHtml.replace(/<[^>]*>/g, '')).trim()
				: pastedText.trim();
			if (isURL(text) && isValidHref(text)) {
				const linked = applyFormat(value, { type: 'a', attributes: { href: text } });
				this.value = this.clean(toHTMLString({ value: linked }));
				this.props.onChange(this.value);
				return;
			}
		}
		this.props.onPaste?.({
			value,
			onChange: this.changeValue,
			html: pastedHtml,
			plainText: pastedText,
			files,
			activeFormats: this.state.activeFormats,
		});
	};

	private readonly handleFocus = () => {
		this.props.unstableOnFocus?.();
		this.props.onSelectionChange(this.selectionStart ?? 0, this.selectionEnd ?? 0);
		this.isTyping = false;
	};

	private readonly handleBlur = (event: MarquetBlurEvent) => {
		const { text } = event.nativeEvent;
		if (text && this.clean(text) !== String(this.props.value ?? '')) {
			this.updateText(this.clean(text));
		}
		this.props.onBlur?.(event);
		this.isTyping = false;
	};

	private readonly handleSize = ({ width, height }: MarquetSize) => {
		this.setState({ width, height });
		this.isTyping = false;
	};

	// Life.

	override componentDidMount(): void {
		const { blockIsSelected, __unstableMobileNoFocusOnMount, isCaretWantedAtEnd } = this.props;
		if (!blockIsSelected || __unstableMobileNoFocusOnMount) {
			return;
		}
		if (this.props.selectionStart === undefined && isCaretWantedAtEnd?.()) {
			this.focusAtEnd();
		} else {
			this.focusAtSelection();
		}
	}

	override componentWillUnmount(): void {
		this.createUndoLevelAfterPause.cancel();
		if (this.view?.isFocused()) {
			this.props.clearCurrentSelectionOnUnmount?.();
		}
	}

	private focusAtSelection(): void {
		const { selectionStart = 0, selectionEnd = 0 } = this.props;
		this.view?.focus();
		this.changeSelection(selectionStart, selectionEnd);
	}

	private focusAtEnd(): void {
		const end = this.createRecord().text.length;
		this.view?.focus();
		// The view tells of its focus later, and must not take the caret back to where it was.
		this.selectionStart = end;
		this.selectionEnd = end;
		this.needsSelectionUpdate = true;
		this.counter.force();
		this.props.onSelectionChange(end, end);
	}

	/** Always draws again, but decides first what of it the native view has to take in. */
	override shouldComponentUpdate(next: NativeRichTextProps, nextState: FieldState): boolean {
		const { tagName, reversed, start, value, selectionStart, fontSize, style } = this.props;
		if (next.tagName !== tagName || next.reversed !== reversed || next.start !== start) {
			this.counter.force();
			this.value = undefined;
			return true;
		}
		const hasSelection = next.selectionStart !== undefined && next.selectionEnd !== undefined;
		const hasNewValue =
			next.value !== undefined &&
			value !== undefined &&
			!(this.comesFromMarquet && this.firedAfterTextChanged) &&
			next.value !== value &&
			String(next.value) !== String(value);
		if (hasNewValue) {
			this.needsSelectionUpdate ||= hasSelection;
			this.counter.force();
		}
		if (!this.comesFromMarquet) {
			const isMoved =
				hasSelection &&
				next.selectionStart !== selectionStart &&
				next.selectionStart !== this.selectionStart &&
				Boolean(next.__unstableIsSelected);
			const isResized =
				nextState.currentFontSize !== this.state.currentFontSize ||
				flattenStyle(next.style).lineHeight !== flattenStyle(style).lineHeight;
			if (isMoved || isResized) {
				this.needsSelectionUpdate = true;
			}
			if (isMoved || isResized || next.fontSize !== fontSize) {
				this.counter.force();
			}
		}
		return true;
	}

	override componentDidUpdate(previous: NativeRichTextProps): void {
		const { value = '', __unstableIsSelected: isSelected, blockIsSelected } = this.props;
		if (String(value) !== this.value) {
			this.value = String(value);
		}
		const isAfterMerge =
			!this.props.__unstableMobileNoFocusOnMount &&
			this.props.selectionStart === undefined &&
			this.props.selectionEnd === undefined &&
			!previous.__unstableIsSelected &&
			!isSelected &&
			!previous.blockIsSelected &&
			blockIsSelected;
		if (isSelected && !previous.__unstableIsSelected) {
			this.focusAtSelection();
		} else if (isAfterMerge) {
			this.focusAtEnd();
		} else if (!isSelected && previous.__unstableIsSelected) {
			this.view?.blur();
		}
		this.updateFontSize(previous);
	}

	private updateFontSize(previous: NativeRichTextProps): void {
		const { currentFontSize } = this.state;
		const nextSize = parseFontSize(flattenStyle(this.props.style).fontSize);
		const previousSize = parseFontSize(flattenStyle(previous.style).fontSize);
		const isNewSize = currentFontSize && (nextSize || previousSize) && nextSize !== currentFontSize;
		if (this.props.tagName !== previous.tagName || isNewSize) {
			const fontSize = getFontSize(this.getAppearance(this.props));
			if (fontSize !== currentFontSize) {
				this.setState({ currentFontSize: fontSize });
			}
		}
	}

	// Drawing.

	private readonly attachView = (view: MarquetView | null) => {
		this.view = view;
		this.props.nativeEditorRef?.(view);
	};

	private readonly holdKeyHandler = (handler: KeyHandler | undefined) => {
		this.customEditableOnKeyDown = handler;
	};

	private readonly EditableArea: FieldChildrenProps['editableTagName'] = ({ onKeyDown }) => (
		<KeyHandling onKeyDown={onKeyDown} hold={this.holdKeyHandler} />
	);

	/** The caret that this drawing puts into the view; null leaves the view's own. */
	private takeSelection(html: string) {
		if (!this.needsSelectionUpdate) {
			return null;
		}
		this.needsSelectionUpdate = false;
		const { selectionStart = 0, selectionEnd = 0 } = this.props;
		const uncounted = this.isIOS ? 0 : countClosingBreaks(html);
		return {
			start: Math.max(0, selectionStart - uncounted),
			end: Math.max(0, selectionEnd - uncounted),
		};
	}

	private getActiveFormatNames(value: RichTextValue): MarquetFormat[] {
		return this.props.formatTypes
			.filter(({ name }) => NATIVE_FORMATS[name] && getActiveFormat(value, name))
			.map(({ name }) => NATIVE_FORMATS[name]!);
	}

	override render(): ReactNode {
		const { props, state } = this;
		const { tagName = ROOT_TAG, children, formatTypes, disableEditingMenu = false } = props;
		const { __unstableIsSelected: isSelected = false } = props;
		const record = this.getRecord();
		const shown = cleanHTML(toHTMLString({ value: record }), tagName, props.tagsToEliminate);
		this.shown = { html: shown, value: String(props.value ?? '') };
		const html = wrapInRootTag(shown, { ...props, tagName }, this.isIOS);
		const selection = this.takeSelection(html);
		const appearance = this.getAppearance(props);
		const { padding, backgroundColor } = flattenStyle(props.style);
		if (this.comesFromMarquet) {
			this.comesFromMarquet = false;
			this.firedAfterTextChanged = false;
		}
		return (
			<View
				style={[
					padding && backgroundColor ? { padding, backgroundColor } : undefined,
					props.containerWidth ? { width: props.containerWidth } : undefined,
				]}
			>
				{children?.({
					isSelected,
					value: record,
					onChange: this.changeValue,
					onFocus: () => {},
					editableTagName: this.EditableArea,
				})}
				<MarquetView
					ref={this.attachView}
					text={{
						text: html,
						eventCount: this.counter.last,
						selection,
						linkTextColor: getLinkColor(appearance),
						tag: tagName,
					}}
					placeholder={props.placeholder}
					placeholderTextColor={getPlaceholderColor(appearance)}
					deleteEnter={props.deleteEnter}
					triggerKeyCodes={disableEditingMenu ? [] : getTriggerCharacters(props)}
					activeFormats={this.getActiveFormatNames(record)}
					blockType={{ tag: tagName }}
					color={getTextColor(appearance)}
					maxImagesWidth={200}
					fontFamily={props.fontFamily || schemeStyles[props.colorScheme].fontFamily}
					fontSize={state.currentFontSize}
					lineHeight={getLineHeight(appearance)}
					fontWeight={props.fontWeight}
					fontStyle={props.fontStyle}
					textAlign={props.textAlign}
					minWidth={props.minWidth}
					maxWidth={this.isIOS ? props.maxWidth : undefined}
					id={props.id}
					disableAutocorrection={props.disableAutocorrection}
					accessibilityLabel={props.accessibilityLabel}
					disableEditingMenu={disableEditingMenu}
					isMultiline={false}
					selectionColor={getSelectionColor(appearance)}
					blockUseDefaultFont={usesDefaultFont(appearance)}
					style={getViewStyle(appearance, state)}
					onChange={this.handleChange}
					onFocus={this.handleFocus}
					onBlur={this.handleBlur}
					onKeyDown={this.handleKeyDown}
					onPaste={this.handlePaste}
					onContentSizeChange={this.handleSize}
					onSelectionChange={this.handleSelectionChange}
				/>
				{isSelected && (
					<FormatEdit
						formatTypes={formatTypes}
						value={record}
						onChange={this.changeValue}
						onFocus={() => {}}
						forwardedRef={this.view}
					/>
				)}
				{isSelected && !props.disableSuggestions && (
					<SuggestionsButton
						areMentionsSupported={props.areMentionsSupported}
						areXPostsSupported={props.areXPostsSupported}
						onSuggest={this.suggest}
					/>
				)}
			</View>
		);
	}
}
