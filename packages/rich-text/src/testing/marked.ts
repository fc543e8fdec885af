import { create } from '../create';
import { remove } from '../editing/insert';
import { registerFormatType } from '../formats/register-format-type';
import type { RichTextFormat, RichTextValue } from '../value';

/** Registers the formats that writers use most. */
export function registerCommonFormats(): void {
	const bare = { className: null };
	registerFormatType('core/bold', { ...bare, title: 'Bold', tagName: 'strong' });
	registerFormatType('core/italic', { ...bare, title: 'Italic', tagName: 'em' });
	registerFormatType('core/link', {
		...bare,
		title: 'Link',
		tagName: 'a',
		attributes: { url: 'href', target: 'target', rel: 'rel' },
	});
	registerFormatType('core/text-color', {
		title: 'Text color',
		tagName: 'mark',
		className: 'has-inline-color',
		attributes: { style: 'style', class: 'class' },
	});
}

export const bold: RichTextFormat = { type: 'core/bold' };
export const italic: RichTextFormat = { type: 'core/italic' };
export const link = (url: string): RichTextFormat => ({ type: 'core/link', attributes: { url } });

/** The value of this HTML with a caret at "|", or with the text between "[" and "]" selected. */
export function marked(html: string): RichTextValue {
	let value = create({ html });
	const take = (mark: string) => {
		const at = value.text.indexOf(mark);
		if (at >= 0) {
			value = remove(value, at, at + 1);
		}
		return at < 0 ? undefined : at;
	};
	const caret = take('|');
	const start = caret ?? take('[');
	const end = caret ?? take(']');
	const { text, formats, replacements } = value;
	return start === undefined || end === undefined
		? { text, formats, replacements }
		: { text, formats, replacements, start, end };
}
