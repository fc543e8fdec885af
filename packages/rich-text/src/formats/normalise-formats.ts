import { isBlockTag } from '../html/tags';
import type { FormatList, RichTextFormat, RichTextValue } from '../value';

const NO_ATTRIBUTES: Record<string, string> = {};

/** Whether two formats say the same, so that neighbours with them are one run. */
export function isFormatEqual(a: RichTextFormat, b: RichTextFormat): boolean {
	if (a === b) {
		return true;
	}
	// Two paragraphs or list items stay two, however alike.
	if (a.type !== b.type || isBlockTag(a.type)) {
		return false;
	}
	const [ours, theirs] = [a.attributes ?? NO_ATTRIBUTES, b.attributes ?? NO_ATTRIBUTES];
	const keys = Object.keys(ours);
	return (
		keys.length === Object.keys(theirs).length && keys.every((key) => ours[key] === theirs[key])
	);
}

/** `list` with the objects of `previous` wherever they say the same in the same place. */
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
 * The formats with every run of one format held by one shared object. Whoever
 * looks for the extent of a run compares objects and relies on it.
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
