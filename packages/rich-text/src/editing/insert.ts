import { concat } from './join';
import { slice } from './slice';
import { OBJECT_REPLACEMENT_CHARACTER, plainValue } from '../value';
import type { RichTextFormat, RichTextValue } from '../value';

/**
 * The value with a value or text in place of the range, and a caret behind it.
 * Text comes without formats, whatever its neighbours carry.
 */
export function insert(
	value: RichTextValue,
	insertion: RichTextValue | string,
	start = value.start ?? value.text.length,
	end = value.end ?? start,
): RichTextValue {
	const inserted = typeof insertion === 'string' ? plainValue(insertion) : insertion;
	const caret = start + inserted.text.length;
	return {
		...concat(slice(value, 0, start), inserted, slice(value, end, value.text.length)),
		start: caret,
		end: caret,
	};
}

/** The value without the range, and a caret in its place. */
export function remove(value: RichTextValue, start?: number, end?: number): RichTextValue {
	return insert(value, '', start, end);
}

/** The value with an inline object in place of the range, and a caret behind it. */
export function insertObject(
	value: RichTextValue,
	object: RichTextFormat,
	start?: number,
	end?: number,
): RichTextValue {
	return insert(
		value,
		{ ...plainValue(OBJECT_REPLACEMENT_CHARACTER), replacements: [object] },
		start,
		end,
	);
}
