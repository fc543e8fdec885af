import { isShallowEqual } from '@veltrane/is-shallow-equal';
import {
	applyFormat,
	concat,
	create,
	getActiveFormat,
	getActiveFormats,
	getTextContent,
	insert,
	OBJECT_REPLACEMENT_CHARACTER,
	removeFormat,
	replace,
	type RichTextFormat,
	type RichTextValue,
	slice,
} from '@veltrane/rich-text';
import { toHref } from '@veltrane/url/link';
import { createLinkFormat, NEW_WINDOW_REL } from './create-link-format';

/** The part of a text that is to be linked, and the link that it has already. */
export interface LinkPlace {
	value: RichTextValue;
	start: number;
	end: number;
	link?: RichTextFormat;
}

/** What of a link can be edited. */
export interface LinkDraft {
	address: string;
	text: string;
	opensInNewTab: boolean;
}

/** What is selected, or with a caret in a link the whole link, however its text is formatted. */
export function findLinkPlace(value: RichTextValue): LinkPlace {
	const { formats, text } = value;
	let { start = text.length, end = start } = value;
	const link = getActiveFormat(value, 'core/link');
	if (link && start === end) {
		const belongs = (index: number) =>
			formats[index]?.some(
				({ type, attributes }) => type === link.type && isShallowEqual(attributes, link.attributes),
			);
		while (belongs(start - 1)) {
			start--;
		}
		while (belongs(end)) {
			end++;
		}
	}
	return { value: { ...value }, start, end, link };
}

/** As a field of one line shows it. */
const toLine = (text: string) => text.replaceAll('\n', ' ');

/** The link as its settings show it; without one, the text that is to get it. */
export function readLink({ value, start, end, link }: LinkPlace): LinkDraft {
	return {
		address: link?.attributes?.url ?? '',
		text: toLine(getTextContent(slice(value, start, end))),
		opensInNewTab: link?.attributes?.target === '_blank',
	};
}

type Attributes = NonNullable<RichTextFormat['attributes']>;

function changeTab(
	{ target: _target, rel = '', ...others }: Attributes,
	opensInNewTab: boolean,
): Attributes {
	const ownRel = rel.split(' ').filter((word) => word && !NEW_WINDOW_REL.includes(word));
	const nextRel = opensInNewTab ? [...NEW_WINDOW_REL, ...ownRel] : ownRel;
	return {
		...others,
		...(opensInNewTab && { target: '_blank' }),
		...(nextRel.length > 0 && { rel: nextRel.join(' ') }),
	};
}

/** The link's format as the draft wants it. Whatever the draft doesn't change stays as it was. */
function changeFormat(place: LinkPlace, { address, opensInNewTab }: LinkDraft): RichTextFormat {
	const { link } = place;
	if (!link) {
		return createLinkFormat({ url: toHref(address), opensInNewWindow: opensInNewTab });
	}
	const before = readLink(place);
	let { attributes = {} } = link;
	if (address !== before.address) {
		attributes = { ...attributes, url: toHref(address) };
	}
	if (opensInNewTab !== before.opensInNewTab) {
		attributes = changeTab(attributes, opensInNewTab);
	}
	return { ...link, attributes };
}

/** The value with another text in the range. What stays of the old one keeps its formats, and objects stay. */
function changeText(value: RichTextValue, start: number, end: number, text: string): RichTextValue {
	const isObject = (index: number) => value.text[index] === OBJECT_REPLACEMENT_CHARACTER;
	const isSame = (index: number, typed: number) => toLine(value.text[index]!) === text[typed];
	let [from, to] = [start, end];
	let [first, last] = [0, text.length];
	while (from < to && (isObject(from) || (first < last && isSame(from, first)))) {
		first += isObject(from) ? 0 : 1;
		from++;
	}
	while (from < to && (isObject(to - 1) || (first < last && isSame(to - 1, last - 1)))) {
		last -= isObject(to - 1) ? 0 : 1;
		to--;
	}
	const typed = text.slice(first, last);
	const formats = start === end ? getActiveFormats(value) : value.formats[Math.min(from, end - 1)];
	const objects = replace(slice(value, from, to), /[^\uFFFC]+/g, '');
	const inserted = { ...create({ text: typed }), formats: new Array(typed.length).fill(formats) };
	return insert(value, concat(inserted, objects), from, to);
}

/** The value with the link and its text as the draft has them, and a caret behind them. */
export function writeLink(place: LinkPlace, draft: LinkDraft): RichTextValue {
	const { value, start, end } = place;
	const text = draft.text || (start === end ? draft.address : '');
	const changed = changeText(value, start, end, text);
	const caret = end + changed.text.length - value.text.length;
	const linked =
		caret > start ? applyFormat(changed, changeFormat(place, draft), start, caret) : changed;
	// What is typed next is no part of the link.
	return { ...linked, start: caret, end: caret, activeFormats: [] };
}

/** The value without the link, selected as it was. */
export const removeLink = ({ value, start, end, link }: LinkPlace): RichTextValue =>
	link ? removeFormat(value, link.type, start, end) : value;
