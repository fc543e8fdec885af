import { insert } from '../../editing/insert';
import { normaliseFormats } from '../../formats/normalise-formats';
import type { FormatList, RichTextValue } from '../../value';
import type { Listener } from '../use-event-listeners';

/** The types of input by which a browser would change the markup itself. */
const MARKUP_INPUT =
	/^(format|insertOrderedList|insertUnorderedList|insertHorizontalRule|insertLink)/;

/**
 * Returns the record with the formats `active` on the typed characters, which reach from `start` to the
 * caret.
 */
function withFormats(record: RichTextValue, start: number, active: FormatList): RichTextValue {
	const formats = record.formats.slice();
	formats.fill(active.length ? active : undefined, start, record.start);
	return { ...record, formats: normaliseFormats(formats), activeFormats: active };
}

/** Reads typed text into the value. Text that is being composed is read when its composition ends. */
export const typing: Listener = (element, editing, signal) => {
	let isComposing = false;
	const takeOver = () => {
		const { record, createRecord, handleChange } = editing.current;
		const { start = 0, activeFormats = [] } = record.current;
		const typed = createRecord();
		const hasGrown = typed.start !== undefined && typed.start > start;
		handleChange(hasGrown ? withFormats(typed, start, activeFormats) : typed);
	};
	element.addEventListener(
		'beforeinput',
		(event) => {
			if (event.inputType === 'insertParagraph' || event.inputType === 'insertLineBreak') {
				event.preventDefault();
				editing.current.handleChange(insert(editing.current.createRecord(), '\n'));
			} else if (MARKUP_INPUT.test(event.inputType)) {
				event.preventDefault();
			}
		},
		{ signal },
	);
	element.addEventListener('input', () => !isComposing && takeOver(), { signal });
	element.addEventListener('compositionstart', () => (isComposing = true), { signal });
	element.addEventListener(
		'compositionend',
		() => {
			isComposing = false;
			takeOver();
		},
		{ signal },
	);
};
