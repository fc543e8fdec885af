/**
 * A user who types on the phone's keyboard, with a pause after each key. To type without pauses, use the
 * methods of `focused()`.
 */
import { emitInput } from '../fabric/events';
import type { View } from '../fabric/view';
import { wait } from '../runtime/loop';
import { focusedView } from '../views/keyboard';
import { type Field, fieldOf } from '../views/marquet';
import { inputOf } from '../views/text-input';
import { field, type Name } from './look';
import { tap } from './touch';

const BETWEEN_STROKES = 50;

const KEYS = { Backspace: 8, Enter: 13, Delete: 46 };

/** Returns the rich text that has the keyboard. Throws if there is none. */
export function focused(): Field {
	const view = focusedView();
	if (view?.name !== 'Marquet') throw new Error('No rich text has the keyboard.');
	return fieldOf(view);
}

/**
 * Taps the rich text that shows `text`, then puts the caret at `start`, or at the end of the text. With
 * `end`, selects the range.
 */
export async function tapInto(text: Name, start?: number, end?: number): Promise<void> {
	const target = field(text);
	const place = () => target.select(start ?? target.text.length);
	await tap(target.view, place);
	// The first taps on a nested block select the blocks around it.
	for (let taps = 0; taps < 5 && focusedView() !== target.view; taps++) {
		await tap(target.view, place);
	}
	if (end !== undefined) target.select(start!, end);
	await wait(BETWEEN_STROKES);
}

export async function type(text: string): Promise<void> {
	for (const character of text) {
		const view = focusedView();
		(view?.name.includes('TextInput') ? inputOf(view) : focused()).type(character);
		await wait(BETWEEN_STROKES);
	}
}

export async function press(key: keyof typeof KEYS, { shift = false } = {}): Promise<void> {
	focused().press(KEYS[key], shift);
	await wait(BETWEEN_STROKES);
}

export async function paste(text: string, html?: string, files?: string[]): Promise<void> {
	focused().paste(text, html, files);
	await wait(BETWEEN_STROKES);
}

/** Replaces the content of a plain text input. */
export async function fill(input: View, text: string): Promise<void> {
	inputOf(input).change(text);
	await wait(BETWEEN_STROKES);
}

/** Presses the return key in a plain text input. */
export async function submit(input: View): Promise<void> {
	emitInput(input, 'topSubmitEditing', { text: input.props.text });
	await wait(BETWEEN_STROKES);
}
