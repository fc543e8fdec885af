/**
 * HTML has no link in a link, and the empty target of links is one to it. So a link over a target is written
 * as two, around it. It is read as one again, since whoever changes it means all of it.
 */
import { isFormatEqual, normaliseFormats } from '../formats/normalise-formats';
import type { FormatList, RichTextFormat, RichTextValue } from '../value';
import { elementOf } from './element-format';

export const isLink = (format: RichTextFormat): boolean => elementOf(format)?.tagName === 'a';

/** Those of the formats round an object that its element can stand in. */
export const formatsAround = (object: RichTextFormat, formats: FormatList): FormatList =>
	isLink(object) ? formats.filter((format) => !isLink(format)) : formats;

/** Lets each link that ends at targets and begins again behind them go on over them. */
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
