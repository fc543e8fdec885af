import { RichTextData, type RichTextValue, create, toHTMLString } from '@veltrane/rich-text';
import type { Attributes } from './state/block-tree';

/** The formatted text of an attribute, which holds it as HTML or as data. */
export const readText = (value: unknown): RichTextValue =>
	create({ html: value instanceof RichTextData ? value : String(value ?? '') });

/** The attributes with `change` applied to one of their texts. */
export function changeText(
	attributes: Attributes,
	key: string,
	change: (text: RichTextValue) => RichTextValue,
): Attributes {
	const value = change(readText(attributes[key]));
	const isData = attributes[key] instanceof RichTextData;
	return { ...attributes, [key]: isData ? new RichTextData(value) : toHTMLString({ value }) };
}
