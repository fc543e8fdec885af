/**
 * A format over a run of characters, or an object that stands in the text. One
 * run shares one format object, so formats are never changed in place.
 */
export interface RichTextFormat {
	/** The name of a registered format type; for any other element, its tag name. */
	readonly type: string;
	/**
	 * Values under the keys of the format type. HTML attributes that the type
	 * doesn't name keep their own name, so that none is lost.
	 */
	readonly attributes?: Readonly<Record<string, string>>;
	/** The markup inside an inline object, where there is some. */
	readonly innerHTML?: string;
	/** Spoken when the format is toggled. */
	readonly title?: string;
}

/** The formats of one character, outermost first. */
export type FormatList = readonly RichTextFormat[];

/** Plain text and, character by character, its formats and inline objects. */
export interface RichTextValue {
	text: string;
	/** As long as the text; a character without formats has no entry. */
	formats: readonly (FormatList | undefined)[];
	/**
	 * As long as the text; an entry wherever an inline object stands, and where the
	 * element of a line break has attributes.
	 */
	replacements: readonly (RichTextFormat | undefined)[];
	/** The selection, as two positions; equal ones are a caret. */
	start?: number;
	end?: number;
	/** What text typed at the caret will carry, whatever its neighbours have. */
	activeFormats?: FormatList;
}

/** Stands in the text for an inline object such as an image. */
export const OBJECT_REPLACEMENT_CHARACTER = '\uFFFC';

/** A value of this text, its lines ended by "\n", without formats, objects or selection. */
export function plainValue(source: string): RichTextValue {
	const text = source.includes('\r') ? source.replace(/\r\n?/g, '\n') : source;
	return { text, formats: new Array(text.length), replacements: new Array(text.length) };
}

export function isEmpty({ text }: Pick<RichTextValue, 'text'>): boolean {
	return text.length === 0;
}

/** Whether start and end are the same position; nothing without a selection. */
export function isCollapsed({
	start,
	end,
}: Pick<RichTextValue, 'start' | 'end'>): boolean | undefined {
	return start === undefined || end === undefined ? undefined : start === end;
}

/** The text without the characters that stand for inline objects. */
export function getTextContent({ text }: Pick<RichTextValue, 'text'>): string {
	return text.replaceAll(OBJECT_REPLACEMENT_CHARACTER, '');
}
