import { speak } from '@veltrane/a11y';
import { __, sprintf } from '@veltrane/i18n';
import { getActiveFormat } from './active-formats';
import { normaliseFormats } from './normalise-formats';
import type { FormatList, RichTextFormat, RichTextValue } from '../value';

const withoutType = (list: FormatList, type: string) =>
	list.filter((format) => format.type !== type);

/**
 * Replaces the format lists from `start` up to `end`. `change` is called once for each run of characters that
 * share a list.
 */
function changeLists(
	formats: RichTextValue['formats'],
	start: number,
	end: number,
	change: (list: FormatList | undefined) => FormatList | undefined,
): RichTextValue['formats'] {
	let result: (FormatList | undefined)[] | undefined;
	let source: FormatList | undefined;
	let changed: FormatList | undefined;
	for (let index = start; index < end; index++) {
		const list = formats[index];
		if (index === start || list !== source) {
			source = list;
			changed = change(list);
		}
		if (changed !== list) {
			result ??= formats.slice();
			result[index] = changed;
		}
	}
	return result ?? formats;
}

/**
 * Returns the start and the exclusive end of the run of characters around `index` whose formats satisfy
 * `belongs`.
 */
function findRun(
	formats: RichTextValue['formats'],
	index: number,
	belongs: (list: FormatList) => boolean,
): [start: number, end: number] {
	const holds = (at: number) => {
		const list = formats[at];
		return list !== undefined && belongs(list);
	};
	let start = index;
	while (holds(start - 1)) {
		start--;
	}
	let end = index + 1;
	while (holds(end)) {
		end++;
	}
	return [start, end];
}

/**
 * Returns the value with the format over the range, in place of other formats of its type. At a caret, the
 * format replaces the one of its type in the run around the caret. If there is none, only text typed next
 * gets the format.
 */
export function applyFormat(
	value: RichTextValue,
	format: RichTextFormat,
	start = value.start,
	end = value.end,
): RichTextValue {
	const activeFormats = [...withoutType(value.activeFormats ?? [], format.type), format];
	let { formats } = value;
	if (start === undefined || end === undefined) {
		return { ...value, activeFormats };
	}
	if (start === end) {
		const list = formats[start] ?? [];
		const place = list.findIndex(({ type }) => type === format.type);
		const current = list[place];
		if (current) {
			const run = findRun(formats, start, (other) => other[place] === current);
			formats = changeLists(formats, ...run, (other = []) => [
				...other.slice(0, place),
				format,
				...other.slice(place + 1),
			]);
		}
	} else {
		// The format gets the same depth over the whole range, so that one element can hold it.
		let depth = Infinity;
		const rest = changeLists(formats, start, end, (list = []) => {
			const others = withoutType(list, format.type);
			depth = Math.min(depth, others.length);
			return others;
		});
		formats = changeLists(rest, start, end, (list = []) => [
			...list.slice(0, depth),
			format,
			...list.slice(depth),
		]);
	}
	return { ...value, formats: normaliseFormats(formats), activeFormats };
}

/**
 * Returns the value without formats of this type in the range. At a caret, the run around the caret loses the
 * format.
 */
export function removeFormat(
	value: RichTextValue,
	type: string,
	start = value.start,
	end = value.end,
): RichTextValue {
	const activeFormats = withoutType(value.activeFormats ?? [], type);
	let { formats } = value;
	if (start === undefined || end === undefined) {
		return { ...value, activeFormats };
	}
	let run: [start: number, end: number] = [start, end];
	if (start === end) {
		const current = formats[start]?.find((format) => format.type === type);
		run = current ? findRun(formats, start, (list) => list.includes(current)) : run;
	}
	formats = changeLists(formats, ...run, (list) => {
		const others = list && withoutType(list, type);
		return others?.length ? others : undefined;
	});
	return { ...value, formats: normaliseFormats(formats), activeFormats };
}

/**
 * Removes the format if its type is active and applies it otherwise. If the format has a title, screen
 * readers announce the change.
 */
export function toggleFormat(value: RichTextValue, format: RichTextFormat): RichTextValue {
	const isActive = getActiveFormat(value, format.type) !== undefined;
	if (format.title) {
		// translators: %s: title of the formatting control
		const message = isActive ? __('%s removed.') : __('%s applied.');
		speak(sprintf(message, format.title), 'assertive');
	}
	return isActive ? removeFormat(value, format.type) : applyFormat(value, format);
}
