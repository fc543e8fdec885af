import { isBlockTag } from '../html/tags';
import type { FormatList, RichTextFormat, RichTextValue } from '../value';

const NO_ATTRIBUTES: Record<string, string> = {};

/**
 * Whether two formats have the same type and attributes, so that neighbouring characters with them form one
 * run.
 */
export function isFormatEqual(a: RichTextFormat, b: RichTextFormat): boolean {
	if (a === b) {
		return true;
	}
	// Neighbouring paragraphs or list items stay separate, even if they are equal.
	if (a.type !== b.type || isBlockTag(a.type)) {
		return false;
	}
	const [ours, theirs] = [a.attributes ?? NO_ATTRIBUTES, b.attributes ?? NO_ATTRIBUTES];
	const keys = Object.keys(ours);
	return (
		keys.length === Object.keys(theirs).length && keys.every((key) => ours[key] === theirs[key])
	);
}

/**
 * Returns `list` with the objects of `previous` wherever both have equal formats at the same index. Returns
 * `previous` itself if all are equal.
 */
export function shareFormats(list: FormatList, previous: FormatList): FormatList {
	let shared: RichTextFormat[] | undefined;
	let same = list.length === previous.length;
	for (let place = 0; place < list.length; place++) {
		const format = list[place]!;
		const before = previous[place];
		if (before === format) {
			continue;
		}
		if (before && isFormatEqual(format, before)) {
			shared ??= list.slice();
			shared[place] = before;
		} else {
			same = false;
		}
	}
	return same ? previous : (shared ?? list);
}

/**
 * Returns the formats with one shared object for each run of equal formats. Code that looks for the extent of
 * a run compares objects and relies on this.
 */
export function normaliseFormats(formats: RichTextValue['formats']): RichTextValue['formats'] {
	let result: (FormatList | undefined)[] | undefined;
	let source: FormatList | undefined;
	let shared: FormatList | undefined;
	for (let index = 0; index < formats.length; index++) {
		const list = formats[index];
		if (list !== source) {
			source = list;
			shared = list && shared ? shareFormats(list, shared) : list;
		}
		if (shared !== list) {
			result ??= formats.slice();
			result[index] = shared;
		}
	}
	return result ?? formats;
}
