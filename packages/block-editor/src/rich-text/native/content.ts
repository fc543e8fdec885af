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

/** Formats that the native view's own menu and keyboard know. */
const NATIVE_FORMATS: Readonly<Record<string, MarquetFormat>> = {
	'core/bold': 'bold',
	'core/italic': 'italic',
	'core/strikethrough': 'strikethrough',
	'core/text-color': 'mark',
};

export const isNativeFormat = (type: string): boolean => Object.hasOwn(NATIVE_FORMATS, type);

/** A field's text in the forms that a drawing needs. */
export interface Content {
	readonly props: NativeRichTextProps;
	/** As the block has it. */
	readonly value: string;
	/** With the palette's colours written out. */
	readonly record: RichTextValue;
	/** As the view gets it, without the root tag. */
	readonly html: string;
}

/** The text that the properties give; `last` itself where they give the same. */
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

/** A value that is read anew whenever it is used. */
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

/** The formats at the selection, by the names that the view has for them. */
export const getNativeFormats = (
	value: RichTextValue,
	formatTypes: readonly FormatType[],
): MarquetFormat[] =>
	formatTypes
		.filter(({ name }) => isNativeFormat(name) && getActiveFormat(value, name))
		.map(({ name }) => NATIVE_FORMATS[name]!);
