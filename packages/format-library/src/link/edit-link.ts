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

/** The range of a text that a link is edited on, and the link that the range already has, if any. */
export interface LinkPlace {
	value: RichTextValue;
	start: number;
	end: number;
	link?: RichTextFormat;
}

/** The properties of a link that the user can edit. */
export interface LinkDraft {
	address: string;
	text: string;
	opensInNewTab: boolean;
}

/**
 * Returns the selected range. If only a caret stands in a link, returns the range of the whole link,
 * including parts of it with other formats.
 */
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

/** Replaces line breaks by spaces, for a field of one line. */
const toLine = (text: string) => text.replaceAll('\n', ' ');

/**
 * Returns the link as its settings show it. If there is no link yet, the address is empty and the text is
 * that of the range.
 */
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

/**
 * Returns the link's format with the changes of the draft. Attributes that the draft doesn't change stay as
 * they were.
 */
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

/**
 * Replaces the text of the range. Characters that the old and the new text share keep their formats, and
 * objects such as inline pictures are kept.
 */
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

/** Returns the text with the draft's link and link text, and with the caret after them. */
export function writeLink(place: LinkPlace, draft: LinkDraft): RichTextValue {
	const { value, start, end } = place;
	const text = draft.text || (start === end ? draft.address : '');
	const changed = changeText(value, start, end, text);
	const caret = end + changed.text.length - value.text.length;
	const linked =
		caret > start ? applyFormat(changed, changeFormat(place, draft), start, caret) : changed;
	// Text that is typed after the link doesn't belong to the link.
	return { ...linked, start: caret, end: caret, activeFormats: [] };
}

/** Returns the text without the link. The selection doesn't change. */
export const removeLink = ({ value, start, end, link }: LinkPlace): RichTextValue =>
	link ? removeFormat(value, link.type, start, end) : value;
