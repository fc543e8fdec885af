/** The keyboard. For strokes that don't wait for the script at all, use the methods of `focused()`. */
import { emitInput } from '../fabric/events';
import type { View } from '../fabric/view';
import { wait } from '../runtime/loop';
import { focusedView } from '../views/keyboard';
import { type Field, fieldOf } from '../views/marquet';
import { field, type Name } from './look';
import { tap } from './touch';

const BETWEEN_STROKES = 50;

const KEYS = { Backspace: 8, Enter: 13, Delete: 46 };

/** The rich-text view that has the keyboard. Throws without one. */
export function focused(): Field {
	const view = focusedView();
	if (view?.name !== 'Marquet') throw new Error('No rich text has the keyboard.');
	return fieldOf(view);
}

/** Taps the field that shows a text, and puts the caret at its end or selects as told. */
export async function tapInto(text: Name, start?: number, end?: number): Promise<void> {
	const target = field(text);
	const place = () => target.select(start ?? target.text.length);
	await tap(target.view, place);
	// The first tap on a nested block selects the block around it.
	for (let taps = 0; taps < 5 && focusedView() !== target.view; taps++) {
		await tap(target.view, place);
	}
	if (end !== undefined) target.select(start!, end);
	await wait(BETWEEN_STROKES);
}

export async function type(text: string): Promise<void> {
	for (const character of text) {
		focused().type(character);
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

/** Replaces what a plain text input holds. */
export async function fill(input: View, text: string): Promise<void> {
	const eventCount = Number(input.props.mostRecentEventCount ?? 0) + 1;
	emitInput(input, 'topChange', { text, eventCount });
	await wait(BETWEEN_STROKES);
}

/** Presses the return key in a plain text input. */
export async function submit(input: View): Promise<void> {
	emitInput(input, 'topSubmitEditing', { text: input.props.text });
	await wait(BETWEEN_STROKES);
}
