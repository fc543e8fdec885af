import { getSaveContent } from '../serialize/save';
import type { AttributeGap, BlockAttributeValues, BlockType } from '../types';

/** Whether a type is known to save just this HTML for the attributes. False says nothing. */
export type FitsForm = (
	attributes: BlockAttributeValues,
	comment: BlockAttributeValues,
	html: string,
) => boolean;

/** Markup, and the names of the attributes that fill its gaps, in turns. */
type Form = readonly string[];

type Gaps = ReadonlyMap<string, AttributeGap>;

/** What is not saved as it is, in an element's attribute or in its style. */
const ALTERED = /[&<>"]/;

const fillsGap = (value: unknown) =>
	typeof value === 'string' ? value && value === value.trim() && !ALTERED.test(value) : value;

const write = (gap: AttributeGap, value: unknown) =>
	gap.write ? gap.write(value as never) : String(value);

/**
 * Each cover has its own picture, words for it, focal point, colour and height, but a post has few forms
 * of markup round these. A form is saved once, with gaps, and filled in for each block. Nothing for a
 * type whose attributes leave no gaps; made anew for each post.
 */
export function createFormTest(type: BlockType): FitsForm | undefined {
	const gaps: Gaps = new Map(
		Object.entries(type.attributes).flatMap(([key, { gap }]) => (gap ? [[key, gap] as const] : [])),
	);
	if (gaps.size === 0) return undefined;
	const forms = new Map<string, Form | null>();
	return (attributes, comment, html) => {
		let look = '';
		for (const key in comment) {
			const value = attributes[key];
			if (gaps.has(key) && fillsGap(value)) look += `${key}\0`;
			else look += `${key}:${typeof value === 'object' ? JSON.stringify(value) : value}\0`;
		}
		let form = forms.get(look);
		if (form === undefined) forms.set(look, (form = saveForm(type, attributes, gaps, look)));
		if (!form) return false;
		let at = 0;
		for (let index = 0; index < form.length; index++) {
			const piece = form[index]!;
			const text = index % 2 ? write(gaps.get(piece)!, attributes[piece]) : piece;
			if (!html.startsWith(text, at)) return false;
			at += text.length;
		}
		return at === html.length;
	};
}

function saveForm(
	type: BlockType,
	attributes: BlockAttributeValues,
	gaps: Gaps,
	look: string,
): Form | null {
	const samples = { ...attributes };
	const open = [...gaps].filter(([key]) => fillsGap(attributes[key]));
	for (const [key, { sample }] of open) samples[key] = sample;
	try {
		let saved = getSaveContent(type, samples);
		if (saved.includes('\0')) return null;
		for (const [key, gap] of open) {
			const text = write(gap, gap.sample);
			// In another attribute it would pass for a gap.
			if (look.includes(text)) return null;
			saved = saved.replaceAll(text, `\0${key}\0`);
		}
		return saved.split('\0');
	} catch {
		// Validation will tell what went wrong.
		return null;
	}
}
