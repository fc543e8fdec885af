import type { MarquetFormat } from '@veltrane/host/marquet';
import {
	type FormatType,
	type RichTextValue,
	create,
	getActiveFormat,
	toHTMLString,
} from '@veltrane/rich-text';
import { getFormatColors } from '../formats/format-colors';
import { cleanHTML } from './html';
import type { NativeRichTextProps } from './types';

/** The formats that the native view's own menu and keyboard offer too, with the view's names for them. */
const NATIVE_FORMATS: Readonly<Record<string, MarquetFormat>> = {
	'core/bold': 'bold',
	'core/italic': 'italic',
	'core/strikethrough': 'strikethrough',
	'core/text-color': 'mark',
};

export const isNativeFormat = (type: string): boolean => Object.hasOwn(NATIVE_FORMATS, type);

/** The text of a field, in the forms that a render needs. */
export interface Content {
	readonly props: NativeRichTextProps;
	/** The HTML from the `value` prop. */
	readonly value: string;
	/** The parsed HTML. Names of palette colours are replaced by the colours. */
	readonly record: RichTextValue;
	/** The HTML for the native view, without the root tag. */
	readonly html: string;
}

/** Reads the text from the props. Returns `last` itself if the text is the same. */
export function readContent(props: NativeRichTextProps, last: Content | undefined): Content {
	const { value = '', preserveWhiteSpace, colorPalette } = props;
	if (last && last.props.value === props.value && last.props.colorPalette === colorPalette) {
		return last;
	}
	const { text, formats, replacements } = create({ html: value, preserveWhiteSpace });
	const record = { text, replacements, formats: getFormatColors(formats, colorPalette) };
	const html = cleanHTML(toHTMLString({ value: record }), props);
	return { props, value: String(value), record, html };
}

/** Returns a value whose properties call `read` at each access, so that they are always up to date. */
export const followValue = (read: () => RichTextValue): RichTextValue => ({
	get text() {
		return read().text;
	},
	get formats() {
		return read().formats;
	},
	get replacements() {
		return read().replacements;
	},
	get start() {
		return read().start;
	},
	get end() {
		return read().end;
	},
	get activeFormats() {
		return read().activeFormats;
	},
});

/** Returns the formats at the selection that the native view knows, by the view's names for them. */
export const getNativeFormats = (
	value: RichTextValue,
	formatTypes: readonly FormatType[],
): MarquetFormat[] =>
	formatTypes
		.filter(({ name }) => isNativeFormat(name) && getActiveFormat(value, name))
		.map(({ name }) => NATIVE_FORMATS[name]!);
