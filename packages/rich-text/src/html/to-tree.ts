import { isFormatEqual } from '../formats/normalise-formats';
import { OBJECT_REPLACEMENT_CHARACTER } from '../value';
import type { FormatList, RichTextFormat, RichTextValue } from '../value';
import { COMMENT, elementOf } from './element-format';
import type { FormatElement } from './element-format';
import { formatsAround } from './links';

/** Receives the tree of a value piece by piece, in document order. */
export interface TreeWriter {
	open(element: FormatElement, format: RichTextFormat): void;
	close(element: FormatElement): void;
	text(text: string): void;
	lineBreak(element?: FormatElement): void;
	/** Adds an inline object with the markup inside it. */
	object(element: FormatElement, innerHTML: string): void;
	comment(text: string): void;
}

const LINE_BREAK = '\n';
const STANDS_ALONE = new RegExp(`([${LINE_BREAK}${OBJECT_REPLACEMENT_CHARACTER}])`);

function writeObject(object: RichTextFormat, writer: TreeWriter): void {
	const { type, innerHTML = '' } = object;
	if (type === COMMENT) {
		writer.comment(innerHTML);
		return;
	}
	const element = elementOf(object);
	if (element) {
		writer.object(element, innerHTML);
	}
}

/** Returns a function that opens and closes elements until exactly those for a character's formats are open. */
function createNesting(writer: TreeWriter): (formats: FormatList) => void {
	const open: { format: RichTextFormat; element: FormatElement | undefined }[] = [];
	return (formats) => {
		let depth = 0;
		while (
			depth < open.length &&
			formats[depth] &&
			isFormatEqual(open[depth]!.format, formats[depth]!)
		) {
			depth++;
		}
		while (open.length > depth) {
			const { element } = open.pop()!;
			if (element) {
				writer.close(element);
			}
		}
		for (; depth < formats.length; depth++) {
			const format = formats[depth]!;
			const element = elementOf(format);
			open.push({ format, element });
			if (element) {
				writer.open(element, format);
			}
		}
	};
}

/**
 * Writes the value as a tree: a run of one format is one element, and formats nest in
 * the order of their lists. `create` reads the same value from it.
 */
export function toTree(
	{ text, formats, replacements }: RichTextValue,
	writer: TreeWriter,
	preserveWhiteSpace = false,
): void {
	const nest = createNesting(writer);
	const writeRun = (run: string, start: number, list: FormatList) => {
		if (!run.includes(LINE_BREAK) && !run.includes(OBJECT_REPLACEMENT_CHARACTER)) {
			nest(list);
			writer.text(run);
			return;
		}
		let at = start;
		for (const piece of run.split(STANDS_ALONE).filter(Boolean)) {
			const replacement = replacements[at];
			nest(replacement ? formatsAround(replacement, list) : list);
			if (piece === LINE_BREAK && (replacement || !preserveWhiteSpace)) {
				writer.lineBreak(replacement && elementOf(replacement));
			} else if (piece === OBJECT_REPLACEMENT_CHARACTER && replacement) {
				writeObject(replacement, writer);
			} else {
				writer.text(piece);
			}
			at += piece.length;
		}
	};
	let start = 0;
	while (start < text.length) {
		const list = formats[start];
		let end = start + 1;
		while (end < text.length && formats[end] === list) {
			end++;
		}
		writeRun(text.slice(start, end), start, list ?? []);
		start = end;
	}
	nest([]);
}
