/**
 * HTML allows no link within a link, and the empty target of a link (`<a id="x"></a>`) counts as one. So a
 * link over a target is written as two links, before and after the target. Both are read as one link again,
 * since a change to the link is meant for all of it.
 */
import { isFormatEqual, normaliseFormats } from '../formats/normalise-formats';
import type { FormatList, RichTextFormat, RichTextValue } from '../value';
import { elementOf } from './element-format';

export const isLink = (format: RichTextFormat): boolean => elementOf(format)?.tagName === 'a';

/**
 * Returns the formats around an object in which the object's element can be nested. For the target of a link,
 * these are all but links.
 */
export const formatsAround = (object: RichTextFormat, formats: FormatList): FormatList =>
	isLink(object) ? formats.filter((format) => !isLink(format)) : formats;

/** Joins two equal links that are separated only by targets: the first link is extended over the targets. */
export function joinLinks(
	formats: RichTextValue['formats'],
	targets: readonly number[],
): RichTextValue['formats'] {
	const joined = formats.slice();
	let next = 0;
	while (next < targets.length) {
		const start = targets[next]!;
		let end = start;
		while (targets[next] === end) {
			next++;
			end++;
		}
		const place = joined[start - 1]?.findIndex(isLink) ?? -1;
		const link = joined[start - 1]?.[place];
		const goesOn = joined[end]?.[place];
		if (!link || !goesOn || !isFormatEqual(link, goesOn)) {
			continue;
		}
		for (let at = start; at < end; at++) {
			const list = joined[at] ?? [];
			if (list.length >= place) {
				joined[at] = [...list.slice(0, place), link, ...list.slice(place)];
			}
		}
	}
	return normaliseFormats(joined);
}
