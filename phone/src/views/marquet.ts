/** The host's rich-text view, which does what its contract demands and no more. */
import type { MarquetSelection, MarquetText } from '@veltrane/host/marquet';
import { emit, emitInput } from '../fabric/events';
import { sizeOfText } from '../fabric/layout';
import type { Behaviour, Size, View } from '../fabric/view';
import { device, isIOS, type Manner } from '../runtime/setup';
import { loseFocus, focusCommands } from './keyboard';

const BACKSPACE = 8;
const ENTER = 13;
const DELETE = 46;

const does = (manner: Manner) => device.manners.includes(manner);

/** Matches comments, elements whose content isn't text, tags, character references and single characters. */
const TOKENS =
	/<!--[^]*?-->|<(audio|canvas|iframe|math|noscript|object|picture|script|select|style|svg|template|textarea|video)\b[^]*?<\/\1>|<[^>]*>|&[#\w]+;|[^]/g;
const OBJECT =
	/^<(audio|br|canvas|embed|hr|iframe|img|input|math|object|picture|select|svg|textarea|video)\b/;
const isCharacter = (token: string) => token[0] !== '<' || OBJECT.test(token);

const LITTLE_KNOWN =
	/<!--[^]*?-->|<a\b[^>]*><\/a>|<\/?(?:abbr|bdo|dfn|kbd|q|samp|sub|sup|var)\b[^>]*>|(?<=<[^>]*) data-[\w-]+="[^"]*"/g;

/** Returns the part of a text's HTML that the view understands. */
export const understood = (html: string): string =>
	does('knowsFewTags') ? html.replace(LITTLE_KNOWN, '') : html;

/** The formats that the view knows, by the HTML elements that show them. */
const FORMATS: Record<string, string> = {
	strong: 'bold',
	b: 'bold',
	em: 'italic',
	i: 'italic',
	s: 'strikethrough',
	del: 'strikethrough',
	mark: 'mark',
};
const TAGS: Record<string, string> = { bold: '<strong>', italic: '<em>', strikethrough: '<s>' };
const nameOf = (tag: string) => /^<([\w-]+)/.exec(tag)?.[1] ?? '';
const close = (tags: readonly string[]) => tags.map((tag) => `</${nameOf(tag)}>`).reverse();

/**
 * Removes a character and the elements that are empty without it. The root element and elements that were
 * empty before stay.
 */
function erase(tokens: string[], at: number): void {
	tokens[at] = '';
	for (let [from, to] = [at, at]; ;) {
		while (tokens[from] === '') from--;
		while (tokens[to] === '') to++;
		if (from === 0 || tokens[to] !== `</${nameOf(tokens[from]!)}>`) return;
		tokens[from] = tokens[to] = '';
	}
}

/**
 * Inserts text before a token in exactly the `active` formats. Several places between the tags may have the
 * same offset: the text goes where it needs the fewest new tags.
 */
function write(tokens: string[], end: number, typed: string, active: readonly string[]): void {
	const isUnwanted = (tag: string) => {
		const format = FORMATS[nameOf(tag)];
		return format !== undefined && !active.includes(format);
	};
	const findMissing = (open: readonly string[]) =>
		active.flatMap((format) =>
			open.some((tag) => FORMATS[nameOf(tag)] === format) ? [] : (TAGS[format] ?? []),
		);
	let open: string[] = [];
	let best = { at: end, open, cost: Infinity };
	for (let at = 1; at <= end; at++) {
		const changes = open.filter(isUnwanted).length + findMissing(open).length;
		const cost = 100 * changes + open.length;
		if (cost <= best.cost) best = { at, open, cost };
		const token = tokens[at] ?? '';
		if (at < end && token && isCharacter(token)) best.cost = Infinity;
		else if (token.startsWith('</')) open = open.slice(0, -1);
		else if (/^<(?!wbr)\w/.test(token)) open = [...open, token];
	}
	const kept = best.open.findIndex(isUnwanted);
	const cut = kept < 0 ? [] : best.open.slice(kept);
	const own = [...cut.filter((tag) => !isUnwanted(tag)), ...findMissing(best.open)];
	const written = [...close(cut), ...own, typed, ...close(own), ...cut, ''];
	tokens.splice(best.at, 0, ...written);
	// Removes the elements that were reopened after the text, if nothing is left in them.
	erase(tokens, best.at + written.length - 1);
}

/** Counts the line breaks at the end of a paragraph. On Android, the editor's offsets leave them out. */
const countClosingBreaks = (html: string): number =>
	isIOS ? 0 : (/(?:<br>)+<\/p>$/.exec(html)?.[0].match(/<br/g)?.length ?? 0);

/** The highest event counter of all views, from which a reused view continues. */
let highest = 0;

/** The content and the selection of one rich-text view. */
export class Field {
	/** The content as HTML, including the root tag. */
	html = '';
	selection: MarquetSelection = { start: 0, end: 0 };
	/** Whether the view has received its first text, which may arrive late. */
	isOnScreen = false;
	private eventCount = does('countsOn') ? highest : 0;
	/** The number of the text that the view took last. */
	private number: number | undefined;
	private size: Size | undefined;

	constructor(readonly view: View) {}

	/**
	 * The content as plain text, with one character for each offset. "_" stands for a character reference or
	 * a picture.
	 */
	get text(): string {
		const characters = (this.html.match(TOKENS) ?? []).filter(isCharacter);
		return characters.map((one) => (one.startsWith('<br') ? '\n' : one[1] ? '_' : one)).join('');
	}

	take({ text, eventCount, number, selection }: MarquetText): void {
		this.isOnScreen = true;
		if (eventCount != null) {
			if (eventCount <= this.eventCount || (isIOS && does('namesNoText'))) return;
			this.eventCount = eventCount;
		}
		this.number = number;
		this.html = understood(text);
		const { start, end } = selection ?? this.selection;
		const { length } = this.text;
		const left = selection ? countClosingBreaks(text) : 0;
		const passesPlaces = does('tellsPassedCarets');
		if (passesPlaces && does('tellsGivenTexts')) this.reportText();
		// Some phones first move the caret to the start, others to the end.
		if (passesPlaces) for (const place of [0, length]) this.select(place);
		this.selection = { start: Math.min(start + left, length), end: Math.min(end + left, length) };
		if (does('tellsGivenTexts')) this.reportText();
		if (passesPlaces || (selection && does('tellsGivenCarets'))) this.reportSelection();
		this.reportSize();
	}

	/** Reports the size of the content, because the layout engine never measures this view. */
	reportSize(): void {
		const { box, props } = this.view;
		if (!box?.width) return;
		const shown = this.text || String(props.placeholder ?? '');
		const { height } = sizeOfText(shown, props, box.width);
		const width = props.minWidth ? sizeOfText(shown, props, Infinity).width : box.width;
		if (this.size?.width === width && this.size.height === height) return;
		this.size = { width, height };
		const size = does('isTerse') ? this.size : { contentSize: this.size };
		emit(this.view, 'topContentSizeChange', size);
	}

	select(start: number, end = start): void {
		this.selection = { start, end };
		this.reportSelection();
	}

	type(character: string): void {
		const triggers = (this.view.props.triggerKeyCodes ?? []) as string[];
		if (triggers.includes(character)) this.press(character.charCodeAt(0));
		else this.replace(this.selection, character);
	}

	press(keyCode: number, shiftKey = false, letters = 1): void {
		const { start, end } = this.selection;
		this.report('topKeyDown', { keyCode, shiftKey, firedAfterTextChanged: false });
		if (keyCode === ENTER && does('typesEnter') && !this.view.props.deleteEnter)
			this.replace(this.selection, '\n');
		if (keyCode === BACKSPACE && end > 0)
			this.replace({ start: start < end ? start : Math.max(0, end - letters), end }, '');
		if (keyCode === DELETE && start < this.text.length)
			this.replace({ start, end: start < end ? end : start + 1 }, '');
	}

	paste(pastedText: string, pastedHtml = '', files: string[] = []): void {
		const orNull = <Part extends string | string[]>(part: Part) =>
			part.length > 0 || !does('isTerse') ? part : null;
		emitInput(this.view, 'topPaste', {
			pastedText: orNull(pastedText),
			pastedHtml: orNull(pastedHtml),
			files: orNull(files),
		});
	}

	/** Replaces a range of the text, as the keyboard does for each letter or correction. */
	replace({ start, end }: MarquetSelection, character: string): void {
		const { tag } = this.view.props.text as MarquetText;
		const tokens: string[] = (this.html || `<${tag}></${tag}>`).match(TOKENS) ?? [];
		const places = tokens.flatMap((token, at) => (isCharacter(token) ? [at] : []));
		// Keyboards replace the whole word with each letter. The letters that stay the same keep their
		// formats.
		const old = this.text.slice(start, end);
		let same = 0;
		while (same < old.length && old[same] === character[same]) same++;
		for (const at of places.slice(start + same, end)) erase(tokens, at);
		const typed = character.slice(same);
		const escaped = typed
			.replace(/&/g, '&amp;')
			.replace(/</g, '&lt;')
			.replace(/>/g, '&gt;')
			.replace(/\n/g, '<br>');
		const active = (this.view.props.activeFormats ?? []) as string[];
		if (typed) write(tokens, places[start + same] ?? tokens.length - 1, escaped, active);
		this.html = tokens.join('');
		const caret = start + character.length;
		this.selection = { start: caret, end: caret };
		if (does('tellsCaretFirst')) this.reportSelection();
		this.reportText();
		if (!does('tellsCaretFirst')) this.reportSelection();
		this.reportSize();
	}

	private reportText(): void {
		this.report('topChange', { text: this.html });
	}

	private reportSelection(): void {
		const { start: selectionStart, end: selectionEnd } = this.selection;
		this.report('topSelectionChange', { text: this.html, selectionStart, selectionEnd });
	}

	private report(type: string, data: object): void {
		const eventCount = ++this.eventCount;
		highest = Math.max(highest, eventCount);
		emitInput(this.view, type, { ...data, ...this.name(), eventCount });
	}

	/**
	 * Returns the number of the text that an event edits. On iOS, generated code always sends a number, so 0
	 * stands for none.
	 */
	readonly name = () => {
		const none = isIOS ? 0 : undefined;
		return { number: does('namesNoText') ? none : this.number };
	};
}

const fields = new WeakMap<View, Field>();

export function fieldOf(view: View): Field {
	if (!fields.has(view)) fields.set(view, new Field(view));
	return fields.get(view)!;
}

const { focus, blur } = focusCommands((view) => ({
	text: fieldOf(view).html,
	...fieldOf(view).name(),
}));
/** The view that was told to take the focus before it was on the screen. */
let awaited: View | undefined;

/**
 * Encodes a `text` property for comparison: a view takes a text only if it differs from the last one. On iOS,
 * a view that doesn't know `number` ignores it in the comparison.
 */
const spell = (text: unknown) =>
	JSON.stringify(isIOS && does('namesNoText') ? { ...(text as MarquetText), number: 0 } : text);

export const marquet: Behaviour = {
	update(view, { text }, before) {
		if (spell(text) !== spell(before?.text)) {
			fieldOf(view).take(text as MarquetText);
		}
		if (awaited === view) {
			awaited = undefined;
			focus(view);
		}
	},
	layOut: (view) => fieldOf(view).reportSize(),
	remove: loseFocus,
	commands: {
		blur,
		focus(view) {
			awaited = fieldOf(view).isOnScreen ? undefined : view;
			if (!awaited) focus(view);
		},
	},
};
