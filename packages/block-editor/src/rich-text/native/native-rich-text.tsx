import {
	type MarquetBlurEvent,
	type MarquetChangeEvent,
	type MarquetKeyEvent,
	type MarquetPasteEvent,
	type MarquetSelectionEvent,
	type MarquetSize,
	MarquetView,
	drawFirst,
	isAwaited,
	type Stroke,
	type Writer,
	onceDrawn,
	receiverOf,
} from '@veltrane/host/marquet';
import { BACKSPACE, DELETE, ENTER } from '@veltrane/keycodes';
import {
	type RichTextValue,
	insert,
	isCollapsed,
	isEmpty,
	toHTMLString,
} from '@veltrane/rich-text';
import { Component, type ReactNode, useEffect } from 'react';
import { Platform, View } from 'react-native';
import { FormatEdit } from '../formats/format-edit';
import { getAppearance } from './appearance';
import { type Content, followValue, getNativeFormats, readContent } from './content';
import * as Exchange from './exchange';
import { ROOT_TAG, cleanHTML, wrapInRootTag } from './html';
import { pasteLink } from './paste-link';
import { countAsValue, countAsView, countSeen } from './positions';
import {
	type Suggestion,
	getSuggestions,
	getTriggerCharacters,
	isAtWordStart,
} from './suggestions';
import { OptionsToolbarButton } from './options-toolbar-button';
import * as Reports from './reports';
import { type Switched, formatTyped, noteSwitch } from './switched-formats';
import type { FieldChildrenProps, Follower, NativeRichTextProps } from './types';
import { TypingSteps } from './typing-steps';
import { WhichText } from './which-text';

function Following({
	onKeyDown,
	reactsTo,
	hold,
}: Follower & { hold: (follower: Follower | undefined) => void }): ReactNode {
	useEffect(() => {
		hold({ onKeyDown, reactsTo });
		return () => hold(undefined);
	}, [onKeyDown, reactsTo, hold]);
	return null;
}

/**
 * One text of a block. It stands between the block's HTML and the native view that shows and edits it:
 * what the view reports becomes changes of the block, and what others change is put into the view.
 * Which of the two happens is decided in `exchange.ts` and `reports.ts`.
 */
export class RichText extends Component<NativeRichTextProps, MarquetSize> implements Writer {
	override state = { width: 0, height: 0 };
	/** Beside React's state, since several events can come before a drawing. The first drawing sets both. */
	private exchange!: Exchange.Exchange;
	private content!: Content;
	/** The text that its latest readers got, and the state that it was made of. */
	private record!: { of: Exchange.Exchange; value: RichTextValue };
	private readonly steps = new TypingSteps(
		() => this.exchange.value,
		() => this.props.__unstableOnCreateUndoLevel(),
	);
	private switched: Switched | undefined;
	private follower: Follower | undefined;
	private readonly texts = new WhichText(Platform.OS === 'ios');
	private reported: { text: string; html: string } | undefined;
	/** Null once the field is gone. */
	private view: MarquetView | null = null;

	isEmpty(): boolean {
		return isEmpty(this.getRecord());
	}

	/** The text by now, with its selection and the formats of the next letter. */
	private readonly getRecord = (): RichTextValue => {
		if (this.record.of !== this.exchange) {
			const { formats: activeFormats } = this.exchange;
			const value = { ...Exchange.getWorkingValue(this.exchange), activeFormats };
			this.record = { of: this.exchange, value };
		}
		return this.record.value;
	};

	// Changes.

	/** The text of an event, and which one it edits. After a key, two of them tell the same. */
	private readEvent(
		event: { text: string; number?: number; eventCount?: number },
		isCaret = false,
	): [html: string, number: number] {
		const { text } = event;
		if (this.reported?.text !== text) {
			this.reported = { text, html: cleanHTML(text, this.props) };
		}
		const { html } = this.reported;
		const number = this.texts.find(this.exchange, event, html, isCaret);
		const completed = Reports.complete(this.exchange, html, number);
		this.exchange = completed.state;
		return [completed.html, number];
	}

	/** Goes on to the next state, and tells the owner of a new text in it. */
	private advance(next: Exchange.Exchange): void {
		const last = this.exchange;
		this.exchange = next;
		if (Exchange.looksSame(next, last)) {
			return;
		}
		this.forceUpdate();
		if (next.value !== last.value) {
			this.steps.add(last.value);
			this.props.onChange(next.value);
		}
	}

	/** Tells the owner of what was typed. The view shows that, so it is drawn only for an owner who makes more of it. */
	private tellTyped(next: Exchange.Exchange, tell: () => void): void {
		this.exchange = next;
		if (this.props.typing?.pass(tell, next.value) ?? tell()) {
			this.exchange = Exchange.kept(this.exchange);
		} else {
			this.forceUpdate();
		}
	}

	/** The caret of a view from which it was sent elsewhere is no news. */
	private tellCaret(): void {
		const { start = 0, end = 0 } = this.exchange.caret ?? {};
		if (this.getWriter() === this) this.props.onSelectionChange(start, end);
	}

	/** Takes a change made on this side: a format, a pasted or an inserted text. */
	private readonly changeValue = (value: RichTextValue, isPassing = false) => {
		const { start = 0, end = 0, activeFormats } = value;
		const html = cleanHTML(toHTMLString({ value }), this.props);
		const last = this.exchange;
		this.steps.endTyping();
		this.steps.isPassing = isPassing;
		this.advance(Exchange.edit(this.exchange, html, { start, end }, activeFormats));
		if (activeFormats && this.exchange.value === last.value) {
			this.switched = noteSwitch(this.switched, last.formats, activeFormats);
		}
		this.tellCaret();
		if (!isPassing) this.steps.end();
	};

	private readonly suggest = async ({ triggerChar, pick }: Suggestion): Promise<void> => {
		// Hosts tell in several ways that nothing was picked.
		const picked = await pick().catch(() => undefined);
		// Picking takes its time: only a field that is still there knows the text as it is by now.
		if (picked && this.view) {
			this.changeValue(insert(Exchange.getWorkingValue(this.exchange), `${triggerChar}${picked} `));
		}
	};

	// Events of the view.

	private isDropped(number: number, eventCount: number, handler: string): boolean {
		const isStale = Reports.isStale(this.exchange, number);
		if (isStale) {
			console.log(
				`Dropping ${handler} from Marquet as its event counter is older than latest sent to the native side. Got ${eventCount} but lastEventCount is ${this.texts.eventCount}.`,
			);
		}
		return isStale;
	}

	/**
	 * Who writes what this view tells of. It may be the field of a view that has gone, where no other has the caret and
	 * nobody has changed the text since.
	 */
	private getWriter(): Writer | undefined {
		const isThere = this.view || (this.props.typing?.holds(this.exchange.value) ?? true);
		return receiverOf(this.view) ?? (isThere ? this : undefined);
	}

	private readonly handleChange = (event: MarquetChangeEvent) => {
		const [html, number] = this.readEvent(event.nativeEvent);
		const writer = this.getWriter();
		const isHere = writer === this && !Reports.isLate(this.exchange, number);
		const handedOver = isHere ? undefined : Reports.handOver(this.exchange, html, number);
		if (!handedOver) {
			if (writer === this || this.view) this.handleTyped(html, number);
			return;
		}
		this.advance(handedOver.state);
		if (!writer && handedOver.stroke.typed) {
			// No text is left for these letters: they begin one.
			this.props.onStray?.();
			drawFirst();
		}
		onceDrawn(() => (writer ?? receiverOf(this.view))?.write(handedOver.stroke));
	};

	private handleTyped(html: string, number: number): void {
		const { start = 0, end = 0 } = this.exchange.caret ?? {};
		if (start !== end) {
			// The selected words are gone, and undo has to bring them back.
			this.steps.endTyping();
		}
		let next = Reports.textChanged(this.exchange, html, number);
		if (this.switched?.formats === this.exchange.formats) {
			[next, this.switched] = formatTyped(this.exchange, next, this.switched);
		}
		const { value, caret } = this.exchange;
		if (next.value === value || !Exchange.isShown(next)) {
			this.advance(next);
			if (next.caret !== caret) this.tellCaret();
			return;
		}
		this.steps.add(value);
		this.tellTyped(next, () => this.props.onChange(next.value));
	}

	/** Does at the caret what was meant for it in another field, whose view still has the keyboard. */
	write(stroke: Stroke): void {
		const value = Exchange.getWorkingValue(this.exchange);
		if (!stroke.typed && !stroke.deleted) return;
		if (!stroke.typed && !countSeen(value, value.end ?? 0)) {
			this.props.onDelete?.({ isReverse: true, value });
			drawFirst();
			return;
		}
		this.changeValue(Reports.strike(value, stroke, this.exchange.formats), true);
	}

	private readonly handleSelectionChange = (
		from: number,
		to: number,
		_text: string,
		{ nativeEvent }: MarquetSelectionEvent,
	) => {
		const [html, number] = this.readEvent(nativeEvent, true);
		this.isDropped(number, nativeEvent.eventCount, 'onSelectionChange');
		const { isTyping, value, sent, held } = this.exchange;
		if (sent.selection && !held[1] && isAwaited(this.view)) {
			// Android sends the caret of a text that got the keyboard before it was laid out to its end.
			this.advance(Exchange.force(this.exchange, held[0]!.html, sent.selection));
			return;
		}
		const selection = { start: Math.min(from, to), end: Math.max(from, to) };
		const caret = countAsValue(selection, html, this.props.preserveWhiteSpace);
		const { isGuess } = this.texts;
		const next = Reports.selectionChanged(this.exchange, html, caret, number, isGuess);
		if (next.isMovedByHand && !this.exchange.isMovedByHand && this.getWriter() !== this) {
			// Whoever puts a finger here goes on here, though another text was to have the keyboard.
			this.view?.focus();
		}
		if (isTyping && next.value === value && this.props.__unstableIsSelected) {
			this.tellTyped(next, () => this.tellCaret());
			if (this.follower?.reactsTo?.(next.value, this.getRecord)) {
				this.forceUpdate();
			}
			return;
		}
		this.advance(next);
		if (this.exchange.caret === caret && this.props.__unstableIsSelected) this.tellCaret();
	};

	private readonly handleKeyDown = (event: MarquetKeyEvent) => {
		if (event.defaultPrevented) return;
		const { keyCode } = event;
		const { eventCount } = event.nativeEvent;
		const number = this.texts.find(this.exchange, event.nativeEvent);
		const isDeletion = keyCode === BACKSPACE || keyCode === DELETE;
		const writer = this.getWriter();
		if (!isDeletion || (writer === this && !this.isDropped(number, eventCount, 'handleDelete'))) {
			writer?.press(event);
		} else if (
			keyCode === BACKSPACE &&
			Reports.isAtStart(this.exchange, this.texts.findLikely(number))
		) {
			// Any other letter is deleted by the view, which tells of it.
			writer?.write({ typed: '', deleted: '\n' });
		}
	};

	press(event: MarquetKeyEvent): void {
		let isTaken = false;
		this.follower?.onKeyDown({
			keyCode: event.keyCode,
			shiftKey: event.shiftKey,
			key: MarquetView.KeyCodes[event.keyCode],
			preventDefault() {
				isTaken = true;
				event.preventDefault();
			},
		});
		if (isTaken) return;
		this.exchange = Exchange.commanded(this.exchange);
		switch (event.keyCode) {
			case BACKSPACE:
			case DELETE:
				this.handleDelete(event);
				break;
			case ENTER:
				this.props.onEnter?.({
					value: Exchange.getWorkingValue(this.exchange),
					onChange: this.changeValue,
					shiftKey: Boolean(event.shiftKey),
				});
				break;
			default:
				this.handleTriggerKey(event);
		}
	}

	private handleDelete(event: MarquetKeyEvent): void {
		const { firedAfterTextChanged } = event.nativeEvent;
		const isReverse = event.keyCode === BACKSPACE;
		this.steps.endLongTyping();
		const value = Exchange.getWorkingValue(this.exchange);
		const { start = 0, end = 0, text } = value;
		const isAtStart = countSeen(value, start) === 0;
		const isAtEnd = countSeen(value, end) === countSeen(value, text.length);
		if (isAtStart && isAtEnd && start !== end) {
			this.steps.endTyping();
			this.advance(Exchange.cleared(this.exchange, firedAfterTextChanged));
			this.tellCaret();
			this.steps.end();
			event.preventDefault();
		} else if (isCollapsed(value) && (isReverse ? isAtStart : isAtEnd)) {
			// Another block may have been selected since the key was pressed.
			this.tellCaret();
			this.props.onDelete?.({ isReverse, value });
			event.preventDefault();
		}
	}

	private handleTriggerKey({ keyCode }: MarquetKeyEvent): void {
		const suggestion = getSuggestions(this.props).find(
			({ triggerChar }) => triggerChar.charCodeAt(0) === keyCode,
		);
		if (!suggestion) return;
		const value = Exchange.getWorkingValue(this.exchange);
		if (isAtWordStart(value)) {
			void this.suggest(suggestion);
		} else {
			this.changeValue(insert(value, suggestion.triggerChar));
		}
	}

	private readonly handlePaste = (event: MarquetPasteEvent) =>
		(receiverOf(this.view) ?? this).paste(event);

	paste(event: MarquetPasteEvent): void {
		const { pastedText: plainText, pastedHtml: html, files } = event.nativeEvent;
		event.preventDefault();
		this.exchange = Exchange.commanded(this.exchange);
		const value = Exchange.getWorkingValue(this.exchange);
		const linked = !this.props.withoutInteractiveFormatting && pasteLink(value, html, plainText);
		if (linked) {
			this.changeValue(linked);
			return;
		}
		const { formats: activeFormats } = this.exchange;
		const onChange = this.changeValue;
		this.props.onPaste?.({ value, onChange, html, plainText, files, activeFormats });
	}

	private readonly handleFocus = () => {
		this.props.unstableOnFocus?.();
		this.advance(Exchange.focused(this.exchange));
		this.tellCaret();
		drawFirst();
	};

	private readonly handleBlur = (event: MarquetBlurEvent) => {
		if (event.nativeEvent.text) {
			this.advance(Reports.blurred(this.exchange, ...this.readEvent(event.nativeEvent)));
		}
		this.exchange = { ...this.exchange, isMovedByHand: false };
		this.props.onBlur?.(event);
	};

	private readonly handleSize = ({ width, height }: MarquetSize) =>
		this.setState({ width, height });

	// Life.

	override componentDidMount(): void {
		const { blockIsSelected, __unstableMobileNoFocusOnMount, isCaretWantedAtEnd } = this.props;
		if (!blockIsSelected || __unstableMobileNoFocusOnMount) {
			return;
		}
		if (this.props.selectionStart === undefined && isCaretWantedAtEnd?.()) {
			this.focusAtEnd();
		} else {
			this.focus();
		}
	}

	override componentDidUpdate(previous: NativeRichTextProps): void {
		const { __unstableIsSelected: isSelected = false, blockIsSelected } = this.props;
		const { __unstableIsSelected: wasSelected = false } = previous;
		if (isSelected && !wasSelected) {
			this.focus();
		} else if (wasSelected && !isSelected) {
			this.view?.blur();
		} else if (!isSelected && blockIsSelected && !previous.blockIsSelected) {
			// A block that was selected as a whole, as after a merge, is written on at its end.
			if (!this.props.__unstableMobileNoFocusOnMount && !this.props.isCaretInBlock?.()) {
				this.focusAtEnd();
			}
		}
		const { given, caret } = this.exchange;
		const isFollowing = given.keepsCaret && given.caret !== undefined;
		if (isFollowing && !Exchange.isSameCaret(caret, given.caret)) this.tellCaret();
	}

	override componentWillUnmount(): void {
		this.steps.cancel();
		if (this.view?.isFocused()) {
			this.props.clearCurrentSelectionOnUnmount?.();
		}
	}

	private focus(): void {
		this.view?.focus();
		this.exchange = Exchange.withCaret(this.exchange);
		this.tellCaret();
	}

	private focusAtEnd(): void {
		if (this.exchange.isMovedByHand) {
			// The finger that selects the block has its own place for the caret.
			this.focus();
			return;
		}
		const { record, html } = this.content;
		const { length } = record.text;
		// First the caret: the view tells of its focus, and must not take it back to where it was.
		this.advance(Exchange.edit(this.exchange, html, { start: length, end: length }));
		this.focus();
	}

	// Drawing.

	private readonly attachView = (view: MarquetView | null) => {
		this.view = view;
		this.props.nativeEditorRef(view);
	};

	private readonly holdFollower = (follower: Follower | undefined) => {
		this.follower = follower;
	};

	private readonly EditableArea: FieldChildrenProps['editableTagName'] = (follower) => (
		<Following {...follower} hold={this.holdFollower} />
	);

	override render(): ReactNode {
		const props = { ...this.props, ...this.props.typing?.read() };
		const { tagName = ROOT_TAG, reversed, start: firstNumber, preserveWhiteSpace } = props;
		const { selectionStart: start, selectionEnd: end, disableEditingMenu = false } = props;
		const { __unstableIsSelected: isSelected = false, children, formatTypes } = props;
		const isIOS = Platform.OS === 'ios';
		const { frame, linkTextColor, ...appearance } = getAppearance({ ...props, isIOS }, this.state);

		this.content = readContent(props, this.content);
		const given = {
			value: this.content.value,
			html: this.content.html,
			caret: start === undefined || end === undefined ? undefined : { start, end },
			keepsCaret: !props.typing && this.view?.isFocused(),
			look: [tagName, reversed, firstNumber, appearance.fontSize, appearance.lineHeight].join(),
			preserveWhiteSpace,
		};
		this.exchange = this.exchange ? Exchange.receive(this.exchange, given) : Exchange.begin(given);

		const { sent, formats } = this.exchange;
		const record = { ...this.content.record, start, end, activeFormats: formats };
		this.record = { of: this.exchange, value: record };
		const value = followValue(this.getRecord);
		const text = wrapInRootTag(given.html, props, isIOS);
		return (
			<View style={frame}>
				{children?.({
					isSelected,
					value,
					onChange: this.changeValue,
					onFocus: () => {},
					editableTagName: this.EditableArea,
				})}
				<MarquetView
					ref={this.attachView}
					writer={this}
					text={{
						text,
						number: sent.number,
						eventCount: this.texts.send(sent),
						selection: sent.selection && countAsView(sent.selection, record, text, isIOS),
						linkTextColor,
						tag: tagName,
					}}
					{...appearance}
					placeholder={props.placeholder}
					deleteEnter={props.deleteEnter}
					triggerKeyCodes={disableEditingMenu ? [] : getTriggerCharacters(props)}
					activeFormats={getNativeFormats(record, formatTypes)}
					blockType={{ tag: tagName }}
					maxImagesWidth={200}
					fontWeight={props.fontWeight}
					fontStyle={props.fontStyle}
					textAlign={props.textAlign}
					minWidth={props.minWidth}
					maxWidth={isIOS ? props.maxWidth : undefined}
					id={props.id}
					disableAutocorrection={props.disableAutocorrection}
					accessibilityLabel={props.accessibilityLabel}
					disableEditingMenu={disableEditingMenu}
					isMultiline={false}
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
						value={value}
						onChange={this.changeValue}
						onFocus={() => {}}
						forwardedRef={this.view}
					/>
				)}
				{isSelected && !props.disableSuggestions && (
					<OptionsToolbarButton
						areMentionsSupported={props.areMentionsSupported}
						areXPostsSupported={props.areXPostsSupported}
						onSuggest={this.suggest}
					/>
				)}
			</View>
		);
	}
}
