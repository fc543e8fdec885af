import type { MarquetSelection, MarquetText, NativeMarquetProps } from '@veltrane/host/marquet';
import { isAppleOS, isForInputMethod } from '@veltrane/keycodes';
import { flushSync } from 'react-dom';
import { Platform } from 'react-native';

import {
	caretAt,
	closeContent,
	formatText,
	lengthOf,
	positionOf,
	readContent,
	removeText,
	replaceText,
	writeContent,
} from './content';
import { eventWith } from './events';
import { findCaret } from './find-caret';
import { elementsForTyping } from './formats';
import { leaveElements, type Place, placeOfEdit } from './place';

/**
 * The key codes that the field reports for an edit, by the edit's `inputType`. Browsers send `inputType` for
 * every keyboard, also for one on the screen. Safari sends `deleteContent` where a key for a whole word deletes what
 * is selected.
 */
const keyOfEdit: Record<string, number> = {
	insertParagraph: 13,
	insertLineBreak: 13,
	deleteContent: 8,
	deleteContentBackward: 8,
	deleteWordBackward: 8,
	deleteSoftLineBackward: 8,
	deleteHardLineBackward: 8,
	deleteContentForward: 46,
	deleteWordForward: 46,
	deleteSoftLineForward: 46,
	deleteHardLineForward: 46,
};

/**
 * The edits that put a text in place of the selection. The last two are Safari's: a composition first removes
 * the selected words, and when it ends, its result is inserted.
 */
const REPLACING = new Set([
	'insertText',
	'insertReplacementText',
	'deleteByComposition',
	'insertFromComposition',
]);

/** The key codes of keys that don't change the text. */
const keyOfMove: Record<string, number> = {
	Tab: 9,
	Escape: 27,
	ArrowLeft: 37,
	ArrowUp: 38,
	ArrowRight: 39,
	ArrowDown: 40,
};

interface Composition {
	start: number;
	end: number;
	/**
	 * Whether the composed text is new, and so takes the active formats. Otherwise an existing word is being
	 * composed again.
	 */
	isNew: boolean;
}

const fields = new WeakMap<Element, Field>();

const getActiveField = () => document.activeElement && fields.get(document.activeElement);

/**
 * Gives the focus to the text, and leaves the caret where the page has it. The `focus` of the text itself would put the
 * caret back where it was. Without a caret, the browser puts it to the beginning, and would scroll there in a long text.
 */
export const focusAtCaret = (text: HTMLElement): void =>
	HTMLElement.prototype.focus.call(text, { preventScroll: true });

/**
 * Gives the focus to the text with the selection if nobody has it, or if the selected words were found. On a Mac,
 * Safari gives the focus to nobody when one clicks a button, and still writes where the selection is. When the
 * browser's own search finds words, Safari leaves the focus where it was, and Firefox takes it away.
 */
function followSelection(isFound = false): void {
	if (!isFound && document.activeElement !== document.body) return;
	const node = document.getSelection()?.anchorNode;
	const element = node instanceof Element ? node : node?.parentElement;
	const text = element?.closest<HTMLElement>('.marquet-text');
	if (text) focusAtCaret(text);
}

// One listener serves all fields: a long post has a hundred fields in the page, and the caret is in one.
document.addEventListener('selectionchange', ({ target }) => {
	// While one searches, the page doesn't have the keyboard. A mere caret was found by nobody: it may be left in a
	// text that has just lost the focus. Where one types in another field, the event comes from that field.
	const isSelected = target === document && !document.getSelection()?.isCollapsed;
	if (isSelected) followSelection(!document.hasFocus());
	const field = getActiveField();
	field?.mount();
	field?.readSelection();
});

// The browser reports a moved selection with a delay, but a shortcut applies to what is selected now. So the
// selection is read here, before any listener on the page can carry out the shortcut.
window.addEventListener(
	'keydown',
	(event) => {
		if (!isShortcut(event)) return;
		followSelection();
		const field = getActiveField();
		if (field) flushSync(field.readSelection);
	},
	{ capture: true },
);

for (const name of ['beforeinput', 'cut', 'paste']) {
	window.addEventListener(name, () => followSelection(), { capture: true });
}

/** The field with the focus, also while the window doesn't have it. */
let focusedField: Field | undefined;

// If the focus moves on while the browser's own search has the keyboard, or by a drop, Firefox sends no `blur`.
window.addEventListener(
	'focus',
	({ target }) => {
		if (target instanceof Element) focusedField?.leaveFor(target);
	},
	{ capture: true },
);

const waiting = new Set<() => void>();
const channel = new MessageChannel();
channel.port1.onmessage = () => {
	const work = [...waiting];
	waiting.clear();
	for (const run of work) run();
};

/**
 * Calls `run` when the current task is over. On iOS a native view gets its new props only then, and of
 * several commits only the last.
 */
function afterTask(run: () => void): void {
	if (waiting.size === 0) channel.port2.postMessage(null);
	waiting.add(run);
}

/**
 * Whether a key press is a shortcut: a letter with a command key types nothing, and is meant for the page
 * around the text.
 */
export const isShortcut = ({ key, ctrlKey, metaKey, altKey }: KeyboardEvent): boolean =>
	(ctrlKey || metaKey || altKey) && /^\S$/.test(key);

/** The functions that the page provides to its fields. */
export interface Surroundings {
	/** Returns an address for a pasted file that works as the source of a picture. */
	keepFile(file: File): string;
	/** Gives a field the focus, or takes it away, as the editor asks. */
	moveFocus(element: HTMLElement, hasFocus: boolean): void;
}

/**
 * The editable text of one view in the page. It shows the editor's text, and reports the user's edits and
 * selections.
 */
export class Field {
	/** The event counter of the last event that was sent, or of a newer text that was taken from the editor. */
	private count = 0;
	/** The `number` of the text that the field last took from the editor. */
	private number: number | undefined;
	/** The HTML of the content and its root tag, as last written by the editor or by the user's edits. */
	private html = '';
	private root = { opening: '', closing: '' };
	private selection: Place = { start: 0, end: 0 };
	private taken: MarquetText | undefined;
	/**
	 * A text from the editor that isn't shown yet: it waits for the end of a composition, and on iOS for the
	 * end of the task, as a view gets only the last text of a task there.
	 */
	private pending: MarquetText | undefined;
	private composition: Composition | undefined;
	private markColor: string | undefined;
	private readonly listening = new AbortController();

	constructor(
		private readonly element: HTMLElement,
		private props: NativeMarquetProps,
		private readonly surroundings: Surroundings,
	) {
		// Puts the caret back where it was, whichever code focuses the element.
		element.focus = () => {
			if (document.activeElement === element) return;
			focusAtCaret(element);
			this.showSelection();
		};
		const { signal } = this.listening;
		const on = <Name extends keyof HTMLElementEventMap>(
			name: Name,
			listener: (event: HTMLElementEventMap[Name]) => void,
		) => element.addEventListener(name, listener, { signal });
		// The user's events are tasks of their own, and may come before the message of `afterTask`. So they
		// show a pending text first.
		for (const name of ['pointerdown', 'keydown', 'beforeinput', 'paste', 'cut'] as const) {
			on(name, this.mount);
		}
		// On a phone, no other view receives the events of a native text. So only shortcuts leave the
		// element.
		for (const name of ['keydown', 'keypress', 'beforeinput', 'input'] as const) {
			on(name, (event) => isShortcut(event as KeyboardEvent) || event.stopPropagation());
		}
		on('beforeinput', this.beforeInput);
		on('input', this.afterInput);
		on('compositionend', this.afterComposition);
		on('keydown', this.keyDown);
		on('paste', this.paste);
		on('copy', this.copy);
		on('cut', this.copy);
		// The caret is here before the focus is. Otherwise, the former selection would be shown, and the browser would leave it
		// alone. With Shift, or by a click on words that are selected across several texts, it would put no caret here at all.
		on('mousedown', ({ clientX, clientY }) => {
			this.selection = leaveElements(this.selection);
			if (!this.selectionInPage())
				document.getSelection()?.collapse(...findCaret(clientX, clientY));
		});
		on('dblclick', this.leaveSpace);
		on('click', (event) => {
			// Links and buttons in a text don't react to clicks while the text is edited.
			event.preventDefault();
			// After the browser's own search, Firefox may send `focus` only after the click. The click would then select the
			// block as a whole, which moves the caret to the end of the text.
			if (document.activeElement === element) this.focused();
		});
		on('focus', this.focused);
		on('blur', this.blurred);
		fields.set(element, this);
		this.update(props);
	}

	/** Removes the listeners, so that the field reports nothing any more. */
	release(): void {
		fields.delete(this.element);
		if (focusedField === this) focusedField = undefined;
		this.pending = undefined;
		this.listening.abort();
	}

	update(props: NativeMarquetProps): void {
		this.props = props;
		this.pending = props.text;
		if (Platform.OS === 'ios' && this.taken) afterTask(this.mount);
		else this.mount();
	}

	readonly mount = (): void => {
		const { pending } = this;
		// Any change of the page's text would end a composition, so a new text waits until the composition is
		// over.
		if (!pending || this.composition) return;
		this.pending = undefined;
		if (!isSameText(pending, this.taken)) this.take(pending);
		this.taken = pending;
	};

	focus(): void {
		this.surroundings.moveFocus(this.element, true);
	}

	blur(): void {
		this.surroundings.moveFocus(this.element, false);
	}

	markFormatting(color: string): void {
		this.markColor = color;
	}

	removeMarkFormatting(): void {
		this.markColor = undefined;
	}

	private write(): string {
		const { opening, closing } = this.root;
		const { element, composition } = this;
		if (!composition?.isNew) return opening + writeContent(element) + closing;
		// The text being composed must stay untouched in the page. So it gets its formats in a copy, which is
		// reported.
		const copy = element.cloneNode(true) as Element;
		formatText(copy, composition.start, composition.end, this.typing());
		return opening + writeContent(copy) + closing;
	}

	private typing() {
		return elementsForTyping(this.props.activeFormats, this.markColor, this.selection.held);
	}

	private take(text: MarquetText): void {
		// The browser reports a moved caret with a delay. Reading the selection first raises the event
		// counter if the caret has moved, so that a text made for the old caret is ignored.
		if (this.taken) this.readSelection();
		if (text.eventCount !== undefined) {
			if (text.eventCount <= this.count) return;
			this.count = text.eventCount;
		}
		this.number = text.number;
		const isNew = (!this.taken || text.text !== this.html) && this.showText(text);
		// A caret that need not move is left alone: moving it would end a composition.
		if (!isNew && !text.selection) return;
		const { start, end } = text.selection ?? this.selection;
		const length = lengthOf(this.element);
		this.selection = { start: Math.min(start, length), end: Math.min(end, length) };
		this.showSelection();
	}

	/**
	 * Shows the editor's text, and returns whether the page had to change: it may show the same content
	 * already, written as other HTML.
	 */
	private showText({ text: html, tag = 'p' }: MarquetText): boolean {
		const opening = new RegExp(`^<${tag}(?:\\s[^>]*)?>`, 'i').exec(html)?.[0];
		const closing = `</${tag}>`;
		const end = html.toLowerCase().endsWith(closing) ? -closing.length : undefined;
		this.root = { opening: opening ?? `<${tag}>`, closing };
		this.html = html;

		const content = document.createElement('div');
		content.append(readContent(html.slice(opening?.length ?? 0, end)));
		if (this.taken && writeContent(content) === writeContent(this.element)) return false;
		this.element.replaceChildren(...content.childNodes);
		this.settle();
		return true;
	}

	/**
	 * Updates what depends on the content after each edit: the `br` in an empty last line, and the attribute
	 * that shows the placeholder.
	 */
	private settle(): void {
		closeContent(this.element);
		this.element.toggleAttribute('data-empty', lengthOf(this.element) === 0);
	}

	private showSelection(): void {
		if (document.activeElement !== this.element) return;
		const { start, end } = this.selection;
		document
			.getSelection()
			?.setBaseAndExtent(...caretAt(this.element, start), ...caretAt(this.element, end));
	}

	private selectionInPage(): MarquetSelection | undefined {
		if (document.activeElement !== this.element) return undefined;
		const selection = document.getSelection();
		return selection?.rangeCount ? this.positionsOf(selection.getRangeAt(0)) : undefined;
	}

	private positionsOf(range: AbstractRange): MarquetSelection | undefined {
		const { startContainer, startOffset, endContainer, endOffset } = range;
		if (!this.element.contains(startContainer) || !this.element.contains(endContainer)) {
			return undefined;
		}
		return {
			start: positionOf(this.element, startContainer, startOffset),
			end: positionOf(this.element, endContainer, endOffset),
		};
	}

	/** Reports the selection if the user has moved it. */
	readonly readSelection = (): void => {
		const selection = this.selectionInPage();
		const { start, end } = this.selection;
		if (!selection || (selection.start === start && selection.end === end)) return;
		this.selection = selection;
		this.markColor = undefined;
		this.reportSelection();
	};

	/**
	 * Leaves the space behind a word out when a double click selects the word. On Windows, browsers select both, and who
	 * writes the word anew would lose its link and its formats, as the space has none.
	 */
	private readonly leaveSpace = () => {
		const selection = this.selectionInPage();
		const [, space] = /\S(\s+)$/.exec(String(document.getSelection())) ?? [];
		if (!selection || !space) return;
		this.selection = { ...selection, end: selection.end - space.length };
		this.showSelection();
		this.reportSelection();
	};

	private reportSelection(): void {
		const { start: selectionStart, end: selectionEnd } = this.selection;
		this.props.onSelectionChange?.(
			eventWith({ text: this.html, ...this.stamp(), selectionStart, selectionEnd }),
		);
	}

	private reportChange(): void {
		const text = this.write();
		if (text !== this.html) {
			this.html = text;
			this.props.onChange?.(eventWith({ text, ...this.stamp() }));
		}
		this.reportSelection();
	}

	/** Reports a key to the editor. As on a phone, the editor's handler can't prevent what the key does. */
	private reportKey(keyCode: number, shiftKey = false): void {
		this.props.onKeyDown?.(
			eventWith({ keyCode, shiftKey, ...this.stamp(), firedAfterTextChanged: false }),
		);
	}

	private stamp() {
		return { eventCount: ++this.count, number: this.number };
	}

	private readonly keyDown = (event: KeyboardEvent) => {
		const { key, shiftKey } = event;
		if (isForInputMethod(event)) return;
		// At the end of a text, these keys don't move the caret, but lead out of a link that was written anew.
		if (key === 'End' || key.startsWith('Arrow')) this.selection = leaveElements(this.selection);
		if (key === 'Backspace' || key === 'Delete') this.deleteBeyond(event);
		else if (keyOfMove[key]) this.reportKey(keyOfMove[key], shiftKey);
	};

	/**
	 * Reports Backspace at the start of the text and Delete at its end, with which the editor joins texts.
	 * Safari sends no `beforeinput` there, as the field has nothing to delete.
	 */
	private deleteBeyond(event: KeyboardEvent): void {
		const { key, altKey, metaKey, shiftKey } = event;
		const isBackwards = key === 'Backspace';
		// On a Mac, these keys delete with any modifier. Elsewhere, Shift+Delete cuts, and Alt+Backspace may undo.
		if (!isAppleOS() && (altKey || metaKey || (shiftKey && !isBackwards))) return;
		const edge = isBackwards ? 0 : lengthOf(this.element);
		const { start, end } = this.selectionInPage() ?? this.selection;
		if (start !== edge || end !== edge) return;
		event.preventDefault();
		flushSync(this.readSelection);
		this.reportKey(isBackwards ? 8 : 46);
	}

	private readonly beforeInput = (event: InputEvent) => {
		// Safari writes at the old selection while a button or a menu has the focus.
		if (document.activeElement !== this.element) {
			event.preventDefault();
			return;
		}
		const [range] = event.getTargetRanges();
		const edited = (range && this.positionsOf(range)) ?? this.selection;
		// Safari doesn't name the kind of edit by which dictated words are inserted, and doesn't tell the words. So
		// the browser itself inserts them.
		if (!event.cancelable || !event.inputType) {
			this.compose(event, edited);
			return;
		}
		event.preventDefault();
		// The editor must receive the new caret position first, and answer with the formats that are active
		// there. What was composed takes those that were active before.
		if (!this.composition) flushSync(this.readSelection);

		const { inputType } = event;
		const keyCode = keyOfEdit[inputType];
		if (keyCode === 13) {
			this.reportKey(keyCode, inputType === 'insertLineBreak');
		} else if (keyCode !== undefined) {
			this.reportKey(keyCode);
			this.replace(edited);
		} else if (REPLACING.has(inputType)) {
			this.composition = undefined;
			const text = event.data ?? event.dataTransfer?.getData('text/plain') ?? '';
			if (this.props.triggerKeyCodes?.includes(text)) this.reportKey(text.charCodeAt(0));
			else this.replace(edited, text);
		}
	};

	/** Replaces a part of the text, or deletes it if there is no new text. */
	private replace(part: MarquetSelection, text?: string): void {
		if (part.start === part.end && !text) return;
		this.selection = placeOfEdit(this.element, this.selection, part, text);
		replaceText(this.element, part.start, part.end, text ?? '', this.typing());
		this.settle();
		const caret = part.start + (text ?? '').length;
		this.selection = { ...this.selection, start: caret, end: caret };
		this.showSelection();
		this.reportChange();
	}

	/** Follows a composition: the browser itself inserts the composed characters. */
	private compose({ inputType, data }: InputEvent, { start, end }: MarquetSelection): void {
		if (!inputType.endsWith('CompositionText')) return;
		const { composition, selection } = this;
		const text = data ?? '';
		if (!composition) {
			this.selection = placeOfEdit(this.element, selection, { start, end }, text);
		}
		const isNew = composition?.isNew ?? (start === end || selection.start < selection.end);
		this.composition = { start, end: start + text.length, isNew };
	}

	private readonly afterInput = (event: Event) => {
		// Safari removes what was composed right before it inserts the result.
		if ((event as InputEvent).inputType !== 'deleteCompositionText') this.takeOver();
	};

	/** Reports what the browser itself has written. */
	private takeOver(): void {
		this.element.toggleAttribute('data-empty', lengthOf(this.element) === 0);
		this.selection = { ...this.selection, ...this.selectionInPage() };
		this.reportChange();
	}

	private readonly afterComposition = () => {
		const { composition, element } = this;
		this.composition = undefined;
		if (composition?.isNew) {
			formatText(element, composition.start, composition.end, this.typing());
		}
		this.settle();
		// In Safari, no edit follows the removal if the composition was given up.
		if (composition && this.write() !== this.html) this.takeOver();
		this.showSelection();
		this.mount();
	};

	private readonly copy = (event: ClipboardEvent) => {
		const { element, selection } = this;
		const { start, end } = this.selectionInPage() ?? selection;
		if (start === end) return;
		event.preventDefault();
		const copied = element.cloneNode(true) as Element;
		removeText(copied, end, lengthOf(copied));
		removeText(copied, 0, start);
		event.clipboardData?.setData('text/plain', copied.textContent);
		event.clipboardData?.setData('text/html', writeContent(copied));
		if (event.type === 'cut' && this.element === document.activeElement)
			this.replace({ start, end });
	};

	private readonly paste = (event: ClipboardEvent) => {
		event.preventDefault();
		// Chromium pastes where words are selected, even behind a dialog that has the focus.
		if (document.activeElement !== this.element) return;
		flushSync(this.readSelection);
		const pasted = event.clipboardData;
		const html = pasted?.getData('text/html') ?? '';
		this.props.onPaste?.(
			eventWith({
				pastedText: pasted?.getData('text/plain') ?? '',
				pastedHtml: /<!--StartFragment-->([^]*)<!--EndFragment-->/.exec(html)?.[1] ?? html,
				files: [...(pasted?.files ?? [])].map(this.surroundings.keepFile),
			}),
		);
	};

	private readonly focused = () => {
		if (focusedField === this) return;
		focusedField?.leaveFor(this.element);
		focusedField = this;
		// The browser itself gives the focus back after a dialog, and there may be no caret then.
		if (!this.selectionInPage()) this.showSelection();
		this.props.onFocus?.(eventWith({}));
	};

	// If the element is still active, only the window has lost the focus. The field keeps it, as on a phone.
	private readonly blurred = () => this.leaveFor(document.activeElement);

	/** Reports that the field has lost the focus, unless `element` is its own. */
	leaveFor(element: Element | null): void {
		if (focusedField !== this || element === this.element) return;
		focusedField = undefined;
		this.props.onBlur?.(eventWith({ text: this.html, number: this.number }));
	}
}

/**
 * Whether two texts have the same fields. A phone passes a prop to its native view only if the prop has
 * changed.
 */
function isSameText(a: MarquetText, b: MarquetText | undefined): boolean {
	return (
		a.text === b?.text &&
		a.eventCount === b.eventCount &&
		a.number === b.number &&
		a.tag === b.tag &&
		a.selection?.start === b.selection?.start &&
		a.selection?.end === b.selection?.end
	);
}
