/**
 * Edits one text, without any view framework. `Field` turns the reports of the native view into changes of
 * the text in the store, and sends changes by the editor to the view. If the user and the editor change the
 * text at the same time, `exchange.ts` and `reports.ts` put the changes together. `keyboard.ts` in the host
 * package decides for which text a keystroke is meant.
 */
import {
	type Holder,
	type MarquetBlurEvent,
	type MarquetKeyEvent,
	type MarquetPasteEvent,
	type MarquetSelection as Caret,
	type MarquetText,
	type Stroke,
	type Writer,
	drawFirst,
	isAwaited,
	onceDrawn,
	receiverOf,
} from '@veltrane/host/keyboard';
import { BACKSPACE, DELETE, ENTER } from '@veltrane/keycodes';
import { type RichTextValue, isCollapsed, toHTMLString } from '@veltrane/rich-text';
import { type Content, readContent } from './content';
import * as Exchange from './exchange';
import { cleanHTML, wrapInRootTag } from './html';
import { pasteLink } from './paste-link';
import { countAsView, countSeen } from './positions';
import * as Reports from './reports';
import { type Trigger, getTriggers, insertName, isAtWordStart, pickName } from './suggestions';
import { type Switched, formatTyped, noteSwitch } from './switched-formats';
import type { Follower, NativeRichTextProps } from './types';
import { TypingSteps } from './typing-steps';
import { WhichText } from './which-text';

/** The native view that shows the text. */
export interface FieldView extends Holder {
	isFocused(): boolean;
}

/** The component that renders the text and has its props. */
export interface FieldHost {
	readonly props: NativeRichTextProps;
	forceUpdate(): void;
}

/** The part of a view's event that describes the text. */
interface Told {
	readonly text: string;
	readonly number?: number;
	readonly eventCount?: number;
}

/**
 * The highest number of all texts that were sent to views. A new view's first text gets the next number, so
 * that the number in an event tells whether a newer view has sent the event.
 */
let highest = 0;

export class Field implements Writer {
	/** Null before the view is mounted and after it was removed. */
	view: FieldView | null = null;
	/** The text's autocompleter, while it's mounted. It gets each key before the field does. */
	follower: Follower | undefined;
	/** `exchange` and `content` are set by the first `draw`. */
	private exchange!: Exchange.Exchange;
	private content!: Content;
	/** The latest result of `getRecord` or `draw`, and the state from which it was made. */
	private record!: { of: Exchange.Exchange; value: RichTextValue };
	private readonly steps = new TypingSteps(
		() => this.exchange.value,
		() => this.props.__unstableOnCreateUndoLevel(),
	);
	private switched: Switched | undefined;
	private readonly texts: WhichText;
	private reported: { text: string; html: string } | undefined;
	/**
	 * The last change of the text that the view has reported. It's forgotten at the end of the task, as only
	 * a key reported in the same task can have caused it.
	 */
	private changed: readonly [before: string, after: string] | undefined;

	constructor(
		private readonly host: FieldHost,
		private readonly isIOS: boolean,
	) {
		this.texts = new WhichText(isIOS);
	}

	private get props(): NativeRichTextProps {
		return this.host.props;
	}

	/** Returns the latest text with its selection and the formats for the next letter. */
	readonly getRecord = (): RichTextValue => {
		if (this.record.of !== this.exchange) {
			const { formats: activeFormats } = this.exchange;
			const value = { ...Exchange.getWorkingValue(this.exchange), activeFormats };
			this.record = { of: this.exchange, value };
		}
		return this.record.value;
	};

	/** Processes the props of a render, and returns the text as it has to be rendered. */
	draw(props: NativeRichTextProps, look: string): { record: RichTextValue; text: MarquetText } {
		const { selectionStart: start, selectionEnd: end, preserveWhiteSpace, typing } = props;
		this.content = readContent(props, this.content);
		const { value, html } = this.content;
		const given = {
			value,
			html,
			caret: start === undefined || end === undefined ? undefined : { start, end },
			keepsCaret: !typing && (this.view?.isFocused() || isAwaited(this.view)),
			look,
			preserveWhiteSpace,
		};
		this.exchange = this.exchange
			? Exchange.receive(this.exchange, given)
			: Exchange.begin({ ...given, caret: given.caret ?? this.findFirstCaret() }, highest + 1);

		const { sent, formats } = this.exchange;
		highest = Math.max(sent.number, highest);
		const record = { ...this.content.record, start, end, activeFormats: formats };
		this.record = { of: this.exchange, value: record };
		const text = wrapInRootTag(html, props, this.isIOS);
		const selection = sent.selection && countAsView(sent.selection, record, text, this.isIOS);
		return {
			record,
			text: {
				text,
				number: sent.number,
				...this.texts.send(sent, html, selection, Boolean(props.__unstableIsSelected)),
			},
		};
	}

	/** Returns the caret for a text that appears in a selected block and has no caret in its props. */
	private findFirstCaret(): Caret | undefined {
		const { blockIsSelected, __unstableMobileNoFocusOnMount, isCaretWantedAtEnd } = this.props;
		if (!blockIsSelected || __unstableMobileNoFocusOnMount) return;
		const place = isCaretWantedAtEnd?.() ? this.content.record.text.length : 0;
		return { start: place, end: place };
	}

	// Changes of the text.

	/** Sets the next state, renders it if anything visible has changed, and reports a new text to the store. */
	private advance(next: Exchange.Exchange): void {
		const last = this.exchange;
		this.exchange = next;
		if (Exchange.looksSame(next, last)) {
			return;
		}
		this.host.forceUpdate();
		if (next.value !== last.value) {
			this.steps.add(last.value);
			this.props.onChange(next.value);
		}
	}

	/**
	 * Reports typed text, or the caret after it, to the store by calling `tell`. The view shows the typed
	 * text already, so no render is needed if `typing` confirms that the store has kept this text.
	 */
	private tellTyped(next: Exchange.Exchange, tell: () => void): void {
		this.exchange = next;
		if (this.props.typing?.pass(tell, next.value) ?? tell()) {
			this.exchange = Exchange.kept(this.exchange);
		} else {
			this.host.forceUpdate();
		}
	}

	/** Reports the caret to the store, unless the user's input now goes to another text. */
	private tellCaret(): void {
		const { start = 0, end = 0 } = this.exchange.caret ?? {};
		if (this.getWriter() === this) this.props.onSelectionChange(start, end);
	}

	/** Applies a change that the editor makes: a format, or pasted or inserted text. */
	readonly changeValue = (value: RichTextValue, isTyped = false): void => {
		const { start = 0, end = 0, activeFormats } = value;
		const html = cleanHTML(toHTMLString({ value }), this.props);
		const last = this.exchange;
		if (!isTyped) this.steps.end();
		this.advance(Exchange.edit(this.exchange, html, { start, end }, activeFormats));
		if (activeFormats && this.exchange.value === last.value) {
			this.switched = noteSwitch(this.switched, last.formats, activeFormats);
		}
		this.tellCaret();
		if (!isTyped) this.steps.end();
	};

	/**
	 * Lets the user pick a name in the host app, and inserts the name: at the caret or, if the user typed a
	 * trigger character in the text `asked`, after this character.
	 */
	readonly suggest = async (trigger: Trigger, asked?: RichTextValue): Promise<void> => {
		// If nothing was picked, the promise of some hosts fails, that of others resolves without a name, and
		// that of some never settles.
		const picked = await pickName[trigger]().catch(() => undefined);
		// The view may have been removed while the user was picking. Then this field no longer knows the
		// latest text.
		if (!picked || !this.view) return;
		const { formats: activeFormats } = this.exchange;
		const value = { ...Exchange.getWorkingValue(this.exchange), activeFormats };
		this.changeValue(insertName(value, trigger, picked, asked));
	};

	// Events of the native view.

	/**
	 * Returns the field into whose text the input from this view is written: the one that has the keyboard or
	 * is about to get it, otherwise this field. Returns undefined if there is no other field, this field's
	 * view was removed, and the store no longer has the same text.
	 */
	private getWriter(): Writer | undefined {
		const isThere = this.view || (this.props.typing?.holds(this.exchange.value) ?? true);
		return receiverOf(this.view) ?? (isThere ? this : undefined);
	}

	/** Processes an event of the view: first the text and then the caret, if the event contains one. */
	hear(event: Told, caret?: Caret, writer = this.getWriter()): void {
		// A typed letter causes two events with the same text, which is cleaned only once.
		if (this.reported?.text !== event.text) {
			this.reported = { text: event.text, html: cleanHTML(event.text, this.props) };
		}
		const { html } = this.reported;
		this.texts.logLate(caret ? 'onSelectionChange' : 'onChange', event);
		const number = this.texts.find(event, html, writer !== this);
		const isHere = writer === this;
		const had = Reports.getTextOf(this.exchange, number);
		if (html !== had) {
			this.changed = [had, html];
			// Some views report a key only after the change that the key has caused. Both reports arrive in
			// the same task, even if the script is busy, so the change is forgotten when the task ends.
			setTimeout(() => (this.changed = undefined));
		}
		// If the number is a guess, the view may have taken the latest text already.
		const latest = this.texts.isGuessing ? Infinity : number;
		const isJustTaken = Reports.isJustTaken(this.exchange, latest);
		const { state, stroke } = Reports.textChanged(this.exchange, html, number, isHere);
		// A text that was removed while its input goes to another field isn't reported to the store.
		if (isHere || this.view) this.takeTyped(state);
		else this.exchange = state;
		// While a view takes a text, its caret may pass other positions, and some views report each of them.
		// `drawFirst` makes these reports wait, and only the last one is processed.
		if (isJustTaken) drawFirst();
		if (caret) onceDrawn(() => this.takeCaret(caret), event);
		if (!stroke) return;
		if (!writer && stroke.typed) {
			// No text is left that could take these letters, so the caller makes a new one.
			this.props.onStray?.();
			drawFirst();
		}
		onceDrawn(() => (writer ?? receiverOf(this.view))?.write(stroke));
	}

	private takeTyped(next: Exchange.Exchange): void {
		const last = this.exchange;
		if (next.value === last.value) {
			this.advance(next);
			return;
		}
		const { start = 0, end = 0 } = last.caret ?? {};
		// Typing has replaced selected words. The former undo step ends here, so that undo brings the words
		// back.
		if (start !== end) this.steps.end();
		if (this.switched?.formats === last.formats) {
			[next, this.switched] = formatTyped(last, next, this.switched);
		}
		if (Exchange.isShown(next)) {
			this.steps.add(last.value);
			this.tellTyped(next, () => this.props.onChange(next.value));
		} else {
			this.advance(next);
			if (next.caret !== last.caret) this.tellCaret();
		}
	}

	private takeCaret(caret: Caret): void {
		const last = this.exchange;
		const { sent, held } = last;
		const isElsewhere = !held[1] && !Exchange.isSameCaret(caret, held[0]!.caret);
		if (sent.selection && isElsewhere && isAwaited(this.view)) {
			const { html } = held[0]!;
			// If a text gets the keyboard before Android has laid it out, Android moves the caret to the
			// text's end. So the intended caret is sent again.
			if (caret.start === Exchange.parseSeen(last, html).text.length) {
				this.advance(Exchange.force(last, html, sent.selection));
				return;
			}
		}
		const next = Reports.caretMoved(last, caret);
		const { __unstableIsSelected: isSelected } = this.props;
		if (isSelected && !held.at(-1)!.caret) {
			this.tellTyped(next, () => this.tellCaret());
			if (this.follower?.reactsTo?.(next.value, this.getRecord)) this.host.forceUpdate();
			return;
		}
		this.advance(next);
		if (isSelected && next.caret !== last.caret) this.tellCaret();
	}

	/**
	 * Keeps the keyboard for the text that the user has tapped, though another block may just have been
	 * selected.
	 */
	readonly tapped = (): void => {
		this.props.onTap?.();
		// If the view still has the keyboard, it doesn't report a focus for the tap.
		if (!this.view?.isFocused()) return;
		this.view.focus();
		this.focused();
	};

	readonly focused = (): void => {
		this.props.unstableOnFocus?.();
		this.advance(Exchange.focused(this.exchange));
		this.tellCaret();
		drawFirst();
	};

	readonly blurred = (event: MarquetBlurEvent): void => {
		// The event may contain a word that the keyboard has corrected at the last moment.
		if (event.nativeEvent.text) this.hear(event.nativeEvent, undefined, this);
		this.exchange = { ...this.exchange, isPlaced: false };
		this.steps.end();
		this.props.onBlur?.(event);
	};

	readonly keyPressed = (event: MarquetKeyEvent): void => {
		if (event.defaultPrevented) return;
		const { keyCode, nativeEvent } = event;
		this.texts.logLate('handleDelete', nativeEvent);
		if (keyCode === BACKSPACE || keyCode === DELETE) {
			event.persist();
			// Some views set `firedAfterTextChanged` for every key, even if there was nothing to delete. So
			// the flag only counts if the text has become shorter.
			nativeEvent.firedAfterTextChanged &&= Reports.hasDeleted(this.exchange, this.changed);
			this.changed = undefined;
			this.texts.findDeletion(nativeEvent, (number) => this.deletionPressed(event, number));
			return;
		}
		this.texts.find(nativeEvent);
		this.getWriter()?.press(event);
	};

	/**
	 * Handles Backspace and Delete. `number` tells in which text the key was pressed. Without a number, the
	 * view has deleted nothing, because its caret was at the start.
	 */
	private deletionPressed(event: MarquetKeyEvent, number?: number): void {
		const writer = this.getWriter();
		const edited = number ?? this.exchange.sent.number;
		const isAtStart = Reports.isAtStart(this.exchange, edited);
		if (
			writer === this &&
			(number !== undefined || isAtStart) &&
			!Reports.isStale(this.exchange, edited)
		) {
			writer.press(event);
		} else if (
			event.keyCode === BACKSPACE &&
			(number === undefined || isAtStart) &&
			!event.nativeEvent.firedAfterTextChanged &&
			!this.exchange.isPlaced
		) {
			// Backspace at the start of the view's text deletes the character before the caret in the text
			// that gets the input by now. If the caret isn't at the start, the view deletes a letter by
			// itself and reports that. If the user has placed the caret by a touch, the key was meant for
			// this text only.
			writer?.write({ typed: '', deleted: '\n' });
		}
	}

	readonly pasted = (event: MarquetPasteEvent): void => {
		(receiverOf(this.view) ?? this).paste(event);
	};

	// Input for this text, possibly reported by the view of another one.

	write(stroke: Stroke): void {
		const value = Exchange.getWorkingValue(this.exchange);
		if (!stroke.typed && stroke.deleted && !countSeen(value, value.end ?? 0)) {
			this.props.onDelete?.({ isReverse: true, value });
			drawFirst();
			return;
		}
		if (stroke.replacesSelection && !isCollapsed(value)) this.steps.end();
		this.changeValue(Reports.strike(value, stroke, this.exchange.formats), true);
	}

	press(event: MarquetKeyEvent): void {
		let isTaken = false;
		const { keyCode, shiftKey, key } = event;
		this.follower?.onKeyDown({
			keyCode,
			shiftKey,
			key,
			preventDefault() {
				isTaken = true;
				event.preventDefault();
			},
		});
		if (isTaken) return;
		this.exchange = Exchange.commanded(this.exchange);
		if (keyCode === BACKSPACE || keyCode === DELETE) {
			this.delete(event);
		} else if (keyCode === ENTER) {
			this.steps.end();
			this.props.onEnter?.({
				value: Exchange.getWorkingValue(this.exchange),
				onChange: this.changeValue,
				shiftKey: Boolean(shiftKey),
			});
		} else {
			this.trigger(keyCode);
		}
	}

	private delete(event: MarquetKeyEvent): void {
		const isReverse = event.keyCode === BACKSPACE;
		this.steps.endLongTyping();
		const { firedAfterTextChanged: isDone } = event.nativeEvent;
		const value = Exchange.getWorkingValue(this.exchange);
		const { start = 0, end = 0, text } = value;
		const isAtStart = countSeen(value, start) === 0;
		const isAtEnd = countSeen(value, end) === countSeen(value, text.length);
		if (isAtStart && isAtEnd && start !== end) {
			this.steps.end();
			this.advance(Exchange.cleared(this.exchange));
			this.tellCaret();
			this.steps.end();
			event.preventDefault();
		} else if (!isDone && isCollapsed(value) && (isReverse ? isAtStart : isAtEnd)) {
			// Selects this text again, as another block may have been selected since the key was pressed.
			this.tellCaret();
			this.props.onDelete?.({ isReverse, value });
			event.preventDefault();
		}
	}

	private trigger(keyCode: number): void {
		const trigger = getTriggers(this.props).find((one) => one.charCodeAt(0) === keyCode);
		if (!trigger) return;
		const value = Exchange.getWorkingValue(this.exchange);
		this.write({ typed: trigger, deleted: '', replacesSelection: true });
		if (isAtWordStart(value)) void this.suggest(trigger, this.getRecord());
	}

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

	// The life cycle of the component.

	mounted(): void {
		const { blockIsSelected, __unstableMobileNoFocusOnMount } = this.props;
		if (blockIsSelected && !__unstableMobileNoFocusOnMount) this.focus();
	}

	updated(previous: NativeRichTextProps): void {
		const { __unstableIsSelected: isSelected = false, blockIsSelected } = this.props;
		const { __unstableIsSelected: wasSelected = false } = previous;
		if (isSelected && !wasSelected) {
			this.focus();
		} else if (wasSelected && !isSelected) {
			this.view?.blur();
		} else if (!isSelected && blockIsSelected && !previous.blockIsSelected) {
			// If a block is selected as a whole, as after a merge, the caret goes to the end of its text.
			if (!this.props.__unstableMobileNoFocusOnMount && !this.props.isCaretInBlock?.()) {
				this.focusAtEnd();
			}
		}
		const { given, caret } = this.exchange;
		const isFollowing = given.keepsCaret && given.caret !== undefined;
		if (isFollowing && !Exchange.isSameCaret(caret, given.caret)) this.tellCaret();
	}

	unmounting(): void {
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
		const { record, html } = this.content;
		const { length } = record.text;
		// The caret is set before the focus: the view's focus event makes the field report its caret to the
		// store, which must not be the old one.
		this.advance(Exchange.edit(this.exchange, html, { start: length, end: length }));
		this.focus();
	}
}
