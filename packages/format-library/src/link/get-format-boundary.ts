import type { RichTextFormat, RichTextValue } from '@veltrane/rich-text';

type Boundary = { start: number; end: number } | { start: null; end: null };

/**
 * Returns the indexes of the first and the last character that share a format of this type. The format is
 * looked for at the start of the range, then at its end.
 */
export function getFormatBoundary(
	{ formats, start: valueStart, end: valueEnd }: RichTextValue,
	{ type }: Pick<RichTextFormat, 'type'>,
	start = valueStart,
	end = valueEnd,
): Boundary {
	for (const index of [start, end, end && end - 1]) {
		const list = index === undefined ? undefined : formats?.[index];
		const place = list?.findIndex((format) => format.type === type) ?? -1;
		if (index !== undefined && list && place >= 0) {
			const belongs = (at: number) => formats[at]?.[place] === list[place];
			let [first, last] = [index, index];
			while (belongs(first - 1)) {
				first--;
			}
			while (belongs(last + 1)) {
				last++;
			}
			return { start: first, end: last };
		}
	}
	return { start: null, end: null };
}
