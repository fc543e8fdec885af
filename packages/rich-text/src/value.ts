/**
 * A format over a run of characters, or an object in the text. All characters of a run share one format
 * object, so formats are never changed in place.
 */
export interface RichTextFormat {
	/** The name of a registered format type or, for any other element, the tag name. */
	readonly type: string;
	/**
	 * The attributes under the keys of the format type. HTML attributes that the type doesn't name keep their
	 * own name, so that none is lost.
	 */
	readonly attributes?: Readonly<Record<string, string>>;
	/** The markup inside an inline object, if there is any. */
	readonly innerHTML?: string;
	/** The name that screen readers announce when the format is toggled. */
	readonly title?: string;
}

/** The formats of one character, outermost first. */
export type FormatList = readonly RichTextFormat[];

/** A plain text with the formats and inline objects of each character. */
export interface RichTextValue {
	text: string;
	/** One entry for each character of the text, which is undefined if the character has no formats. */
	formats: readonly (FormatList | undefined)[];
	/**
	 * One entry for each character of the text, which is undefined except for inline objects and for line
	 * breaks whose element has attributes.
	 */
	replacements: readonly (RichTextFormat | undefined)[];
	/** The selection from `start` to `end`. If both are equal, it is a caret. */
	start?: number;
	end?: number;
	/** The formats that text typed at the caret will get, whatever its neighbours have. */
	activeFormats?: FormatList;
}

/** The character that stands in the text for an inline object, such as an image. */
export const OBJECT_REPLACEMENT_CHARACTER = '\uFFFC';

/** Returns a value with this text, but without formats, objects or a selection. All line breaks become "\n". */
export function plainValue(source: string): RichTextValue {
	const text = source.includes('\r') ? source.replace(/\r\n?/g, '\n') : source;
	return { text, formats: new Array(text.length), replacements: new Array(text.length) };
}

export function isEmpty({ text }: Pick<RichTextValue, 'text'>): boolean {
	return text.length === 0;
}

/** Whether the selection is a caret. Undefined if there is no selection. */
export function isCollapsed({
	start,
	end,
}: Pick<RichTextValue, 'start' | 'end'>): boolean | undefined {
	return start === undefined || end === undefined ? undefined : start === end;
}

/** Returns the text without the characters that stand for inline objects. */
export function getTextContent({ text }: Pick<RichTextValue, 'text'>): string {
	return text.replaceAll(OBJECT_REPLACEMENT_CHARACTER, '');
}
