import { shareFormats } from '../formats/normalise-formats';
import { OBJECT_REPLACEMENT_CHARACTER } from '../value';
import type { FormatList, RichTextFormat, RichTextValue } from '../value';
import { standsWithoutText } from './element-format';
import { isLink, joinLinks } from './links';

const SOURCE_LAYOUT = /[\t\n\f\r]/;
const WHITE_SPACE = /([\t\n\f\r ]+)/;

/**
 * Builds a value from the pieces of an HTML text, in their order.
 *
 * White space that contains a line break or a tab only formats the source: it is read as one space between
 * words, and as nothing at the start or end of a line. White space that consists of spaces alone is kept,
 * because the user typed it and may still be typing.
 */
export class ValueBuilder {
	private readonly pieces: string[] = [];
	private length = 0;
	private lastCharacter = '';
	/** Runs of neighbouring characters that share a list of formats, each with the position at which it ends. */
	private runs: { formats: FormatList | undefined; end: number }[] = [];
	private objects: { at: number; object: RichTextFormat }[] = [];

	private elements: { format: RichTextFormat; from: number }[] = [];
	private formats: FormatList | undefined;
	private isFormatsStale = false;
	/**
	 * The number of open elements around a space that isn't written yet: it is written only if more text
	 * follows in its line.
	 */
	private spaceDepth: number | undefined;

	constructor(private readonly preserveWhiteSpace: boolean) {}

	get depth(): number {
		return this.elements.length;
	}

	open(format: RichTextFormat): void {
		this.elements.push({ format, from: this.length });
		this.isFormatsStale = true;
	}

	close(): void {
		const { format, from } = this.elements.pop()!;
		this.isFormatsStale = true;
		if (this.spaceDepth !== undefined) {
			this.spaceDepth = Math.min(this.spaceDepth, this.depth);
		}
		if (from === this.length && standsWithoutText(format)) {
			this.addObject({ ...format, innerHTML: '' });
		}
	}

	addText(text: string): void {
		if (this.preserveWhiteSpace || !SOURCE_LAYOUT.test(text)) {
			this.append(text);
			return;
		}
		for (const piece of text.split(WHITE_SPACE)) {
			if (SOURCE_LAYOUT.test(piece)) {
				this.spaceDepth ??= this.depth;
			} else {
				this.append(piece);
			}
		}
	}

	/** Adds a line break. `element` is given only if the `br` has attributes. */
	addLineBreak(element?: RichTextFormat): void {
		this.spaceDepth = undefined;
		this.push('\n', element);
	}

	addObject(object: RichTextFormat): void {
		this.flushSpace();
		this.push(OBJECT_REPLACEMENT_CHARACTER, object);
	}

	finish(): RichTextValue {
		const text = this.pieces.join('');
		const formats = new Array<FormatList | undefined>(text.length);
		const replacements = new Array<RichTextFormat | undefined>(text.length);
		let start = 0;
		for (const run of this.runs) {
			if (run.formats) {
				formats.fill(run.formats, start, run.end);
			}
			start = run.end;
		}
		for (const { at, object } of this.objects) {
			replacements[at] = object;
		}
		const targets = this.objects.filter(({ object }) => isLink(object)).map(({ at }) => at);
		return {
			text,
			formats: targets.length ? joinLinks(formats, targets) : formats,
			replacements,
		};
	}

	private append(text: string): void {
		if (!text) {
			return;
		}
		if (text.startsWith(' ')) {
			this.spaceDepth = undefined;
		} else {
			this.flushSpace();
		}
		this.push(text);
	}

	private flushSpace(): void {
		const depth = this.spaceDepth;
		if (depth === undefined) {
			return;
		}
		this.spaceDepth = undefined;
		if (this.length && this.lastCharacter !== '\n' && this.lastCharacter !== ' ') {
			const formats = this.elements.slice(0, depth).map(({ format }) => format);
			this.extend(' ', formats.length ? formats : undefined);
		}
	}

	private push(text: string, object?: RichTextFormat): void {
		if (object) {
			this.objects.push({ at: this.length, object });
		}
		if (this.isFormatsStale) {
			this.isFormatsStale = false;
			this.formats = this.elements.length ? this.elements.map(({ format }) => format) : undefined;
		}
		this.extend(text, this.formats);
	}

	private extend(text: string, formats: FormatList | undefined): void {
		this.pieces.push(text);
		this.length += text.length;
		this.lastCharacter = text[text.length - 1]!;
		const last = this.runs[this.runs.length - 1];
		const shared = formats && last?.formats ? shareFormats(formats, last.formats) : formats;
		if (last && last.formats === shared) {
			last.end = this.length;
		} else {
			this.runs.push({ formats: shared, end: this.length });
		}
	}
}
