import { concat } from './join';
import { slice } from './slice';
import { OBJECT_REPLACEMENT_CHARACTER, plainValue } from '../value';
import type { RichTextFormat, RichTextValue } from '../value';

/**
 * Returns the value with `insertion` in place of the range, and a caret after it. An inserted string has no
 * formats, whatever its neighbours have.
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

/** Returns the value without the range, and with a caret in its place. */
export function remove(value: RichTextValue, start?: number, end?: number): RichTextValue {
	return insert(value, '', start, end);
}

/** Returns the value with an inline object in place of the range, and a caret after it. */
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
