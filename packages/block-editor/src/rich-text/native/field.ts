/**
 * One text while it is edited, without a view framework. What the phone's view reports becomes changes of the owner's
 * text, and what the owner changes is put into the view. Which of the two happens is decided in `exchange.ts` and
 * `reports.ts`; for whom a stroke is, in the line of those who have the keyboard.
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

/** The phone's view of a text. */
export interface FieldView extends Holder {
	isFocused(): boolean;
}

/** Who draws the text, and knows its owner. */
export interface FieldHost {
	readonly props: NativeRichTextProps;
	forceUpdate(): void;
}

/** What an event of the view tells of the text. */
interface Told {
	readonly text: string;
	readonly number?: number;
	readonly eventCount?: number;
}

export class Field implements Writer {
	/** Null once the field is gone. */
	view: FieldView | null = null;
	/** Hears the keys first, as long as it is there. */
	follower: Follower | undefined;
	/** The first drawing sets these. */
	private exchange!: Exchange.Exchange;
	private content!: Content;
	/** The text that its latest readers got, and the state that it was made of. */
	private record!: { of: Exchange.Exchange; value: RichTextValue };
	private readonly steps = new TypingSteps(
		() => this.exchange.value,
		() => this.props.__unstableOnCreateUndoLevel(),
	);
	private switched: Switched | undefined;
	private readonly texts: WhichText;
	private reported: { text: string; html: string } | undefined;
	/** The view's last change of its text, as long as the next key that it reports may have made this change. */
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

	/** The text by now, with its selection and the formats of the next letter. */
	readonly getRecord = (): RichTextValue => {
		if (this.record.of !== this.exchange) {
			const { formats: activeFormats } = this.exchange;
			const value = { ...Exchange.getWorkingValue(this.exchange), activeFormats };
			this.record = { of: this.exchange, value };
		}
		return this.record.value;
	};

	/** Takes in what the owner says by now, and gives the text as it is drawn. */
	draw(props: NativeRichTextProps, look: string): { record: RichTextValue; text: MarquetText } {
		const { selectionStart: start, selectionEnd: end, preserveWhiteSpace, typing } = props;
		this.content = readContent(props, this.content);
		const { value, html } = this.content;
		const given = {
			value,
			html,
			caret: start === undefined || end === undefined ? undefined : { start, end },
			keepsCaret: !typing && this.view?.isFocused(),
			look,
			preserveWhiteSpace,
		};
		this.exchange = this.exchange
			? Exchange.receive(this.exchange, given)
			: Exchange.begin({ ...given, caret: given.caret ?? this.findFirstCaret() });

		const { sent, formats } = this.exchange;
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

	/** Where the caret is to be in a text that appears in a selected block, and wasn't given one. */
	private findFirstCaret(): Caret | undefined {
		const { blockIsSelected, __unstableMobileNoFocusOnMount, isCaretWantedAtEnd } = this.props;
		if (!blockIsSelected || __unstableMobileNoFocusOnMount) return;
		const place = isCaretWantedAtEnd?.() ? this.content.record.text.length : 0;
		return { start: place, end: place };
	}

	// What changes the text.

	/** Goes on to the next state, and tells the owner of a new text in it. */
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

	/** Tells the owner of what was typed. The view shows that, so it is drawn only for an owner who makes more of it. */
	private tellTyped(next: Exchange.Exchange, tell: () => void): void {
		this.exchange = next;
		if (this.props.typing?.pass(tell, next.value) ?? tell()) {
			this.exchange = Exchange.kept(this.exchange);
		} else {
			this.host.forceUpdate();
		}
	}

	/** The caret of a view from which it was sent elsewhere is no news. */
	private tellCaret(): void {
		const { start = 0, end = 0 } = this.exchange.caret ?? {};
		if (this.getWriter() === this) this.props.onSelectionChange(start, end);
	}

	/** Takes a change made on this side: a format, a pasted or an inserted text. */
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

	/** Writes the name that is picked at a host: at the caret, or behind the sign with which this text asked for it. */
	readonly suggest = async (trigger: Trigger, asked?: RichTextValue): Promise<void> => {
		// Hosts tell in several ways that nothing was picked, and some not at all.
		const picked = await pickName[trigger]().catch(() => undefined);
		// Picking takes its time: only a field that is still there knows the text as it is by now.
		if (!picked || !this.view) return;
		const { formats: activeFormats } = this.exchange;
		const value = { ...Exchange.getWorkingValue(this.exchange), activeFormats };
		this.changeValue(insertName(value, trigger, picked, asked));
	};

	// What the view tells.

	/**
	 * Who writes what this view tells of. It may be the field of a view that has gone, where no other has the caret and
	 * nobody has changed the text since.
	 */
	private getWriter(): Writer | undefined {
		const isThere = this.view || (this.props.typing?.holds(this.exchange.value) ?? true);
		return receiverOf(this.view) ?? (isThere ? this : undefined);
	}

	/** Takes in an event of the view: first its text, then its caret. */
	hear(event: Told, caret?: Caret, writer = this.getWriter()): void {
		// After a key, two events tell the same.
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
			// Some views report a key behind the change that it has made. Both come in one task, also where the script is busy.
			setTimeout(() => (this.changed = undefined));
		}
		const isJustTaken = Reports.isJustTaken(this.exchange, number);
		const { state, stroke } = Reports.textChanged(this.exchange, html, number, isHere);
		// A text that has gone has no owner to tell.
		if (isHere || this.view) this.takeTyped(state);
		else this.exchange = state;
		// While a view takes a text, its caret may pass other places, and some tell of each: the last one counts.
		if (isJustTaken) drawFirst();
		if (caret) onceDrawn(() => this.takeCaret(caret), event);
		if (!stroke) return;
		if (!writer && stroke.typed) {
			// No text is left for these letters: they begin one.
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
		// Selected words are gone, and undo has to bring them back.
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
			// Android sends the caret of a text that got the keyboard before it was laid out to its end.
			if (caret.start === Exchange.parseSeen(last, html).text.length) {
				this.advance(Exchange.force(last, html, sent.selection));
				return;
			}
		}
		const next = Reports.caretMoved(last, caret);
		const isByHand = next.isPlaced && next.caret !== last.caret;
		if (isByHand && this.view?.isFocused() && this.getWriter() !== this) {
			// Whoever puts a finger here goes on here, though another text was to have the keyboard.
			this.view.focus();
		}
		const { __unstableIsSelected: isSelected } = this.props;
		if (isSelected && !held.at(-1)!.caret) {
			this.tellTyped(next, () => this.tellCaret());
			if (this.follower?.reactsTo?.(next.value, this.getRecord)) this.host.forceUpdate();
			return;
		}
		this.advance(next);
		if (isSelected && next.caret !== last.caret) this.tellCaret();
	}

	readonly focused = (): void => {
		this.props.unstableOnFocus?.();
		this.advance(Exchange.focused(this.exchange));
		this.tellCaret();
		drawFirst();
	};

	readonly blurred = (event: MarquetBlurEvent): void => {
		// It may bring a word that was corrected just then.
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
			// Some views say of each key that it was carried out, also where there was nothing to delete.
			nativeEvent.firedAfterTextChanged &&= Reports.hasDeleted(this.exchange, this.changed);
			this.changed = undefined;
			this.texts.findDeletion(nativeEvent, (number) => this.deletionPressed(event, number));
			return;
		}
		this.texts.find(nativeEvent);
		this.getWriter()?.press(event);
	};

	/** Without a number, the view has deleted nothing: its caret was at the start. */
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
			// Any other letter is deleted by the view, which tells of it. What a finger has pointed at is in no other text.
			writer?.write({ typed: '', deleted: '\n' });
		}
	}

	readonly pasted = (event: MarquetPasteEvent): void => {
		(receiverOf(this.view) ?? this).paste(event);
	};

	// What is meant for this text, whichever view has told of it.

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
			// Another block may have been selected since the key was pressed.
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

	// Its life.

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
			// A block that was selected as a whole, as after a merge, is written on at its end.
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
		if (this.exchange.isPlaced && !this.props.isCaretWantedAtEnd?.()) {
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
}
