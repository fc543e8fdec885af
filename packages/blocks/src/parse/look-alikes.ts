import { getSaveContent } from '../serialize/save';
import type { BlockAttributeValues, BlockType } from '../types';

/** Whether a type is known to save just this HTML for these attributes. False says nothing. */
export type SavesAlike = (attributes: BlockAttributeValues, html: string) => boolean;

/** Stands on both sides of an attribute's name, where its value will be. */
const MARK = '~~';

/** What is saved as it is, wherever in the markup it stands. */
const PLAIN = /^[^\s&<>"]+$/;

/**
 * Blocks that differ in their verbatim attributes alone, as covers do in their pictures, are saved once
 * with gaps for these. Nothing for a type without any; made anew for each post.
 */
export function findLookAlikes(type: BlockType): SavesAlike | undefined {
	const keys = Object.keys(type.attributes).filter((key) => type.attributes[key]!.isVerbatim);
	if (keys.length === 0) return undefined;
	/** Markup and the names of gaps, in turns. */
	const forms = new Map<string, readonly string[]>();
	return (attributes, html) => {
		const marked = Object.assign({}, attributes);
		keys.forEach((key) => {
			if (attributes[key] && PLAIN.test(attributes[key])) marked[key] = MARK + key + MARK;
		});
		const look = JSON.stringify(marked);
		let form = forms.get(look);
		if (!form) forms.set(look, (form = saveWithGaps(type, marked)));
		let at = 0;
		const fits = form.every((piece, index) => {
			const text = index % 2 ? String(attributes[piece]) : piece;
			at += text.length;
			return html.startsWith(text, at - text.length);
		});
		return fits && form.length > 0 && at === html.length;
	};
}

function saveWithGaps(type: BlockType, marked: BlockAttributeValues): string[] {
	// A mark in another attribute would pass for a gap.
	const hasGapsOnly = Object.keys(marked).every(
		(key) => marked[key] === MARK + key + MARK || !JSON.stringify(marked[key])?.includes('~'),
	);
	try {
		return hasGapsOnly ? getSaveContent(type, marked).split(MARK) : [];
	} catch {
		// Validation will tell what went wrong.
		return [];
	}
}
