/** The phone's plain text input, which shows what is typed before the script hears of it. */
import { emitInput } from '../fabric/events';
import type { View } from '../fabric/view';
import { isIOS } from '../runtime/setup';

/** The marks that iOS writes for a typed quote: behind a letter, and at the start of a word. */
const QUOTES: Record<string, readonly [string, string]> = { '"': ['”', '“'], "'": ['’', '‘'] };

/**
 * Returns the text before the caret when a letter has been typed there. iOS curls quotes and joins hyphens, and
 * React Native can't turn that off.
 */
function write(text: string, letter: string): string {
	if (isIOS && letter === '-' && text.endsWith('-')) return `${text.slice(0, -1)}—`;
	const isFirst = /(^|[\s([{])$/.test(text);
	return text + ((isIOS && QUOTES[letter]?.[isFirst ? 1 : 0]) || letter);
}

/** The content of one plain text input. */
class Input {
	text = '';
	private caret = 0;
	private eventCount = 0;

	constructor(private readonly view: View) {}

	/** Takes a text of the script, unless the user has typed since the event to which it answers. */
	take(text = '', eventCount = 0): void {
		if (eventCount !== this.eventCount || text === this.text) return;
		this.caret = Math.max(0, text.length - this.text.length + this.caret);
		this.text = text;
	}

	type(letter: string): void {
		this.change(write(this.text.slice(0, this.caret), letter), this.text.slice(this.caret));
	}

	change(before: string, behind = ''): void {
		this.text = before + behind;
		this.caret = before.length;
		const selection = { start: this.caret, end: this.caret };
		const eventCount = ++this.eventCount;
		emitInput(this.view, 'topChange', { text: this.text, eventCount, selection });
	}
}

const inputs = new WeakMap<View, Input>();

export function inputOf(view: View): Input {
	if (!inputs.has(view)) inputs.set(view, new Input(view));
	return inputs.get(view)!;
}
