import { showUserSuggestions, showXpostSuggestions } from '@veltrane/host';
import {
	type RichTextValue,
	create,
	followPlace,
	getTextContent,
	insert,
} from '@veltrane/rich-text';

export interface SupportedSuggestions {
	areMentionsSupported: boolean;
	areXPostsSupported: boolean;
}

/** A character that opens one of the host's pickers, and that is put before the picked name. */
export type Trigger = '@' | '+';

export const pickName: Readonly<Record<Trigger, () => Promise<string>>> = {
	'@': () => showUserSuggestions(),
	'+': () => showXpostSuggestions(),
};

export const getTriggers = ({
	areMentionsSupported,
	areXPostsSupported,
}: SupportedSuggestions): Trigger[] => [
	...(areMentionsSupported ? ['@' as const] : []),
	...(areXPostsSupported ? ['+' as const] : []),
];

/** Whether a letter typed at the caret would begin a word. */
export const isAtWordStart = ({ text, start = 0 }: RichTextValue): boolean =>
	/(?:^|\s)$/.test(getTextContent({ text: text.slice(0, start) }));

/**
 * Inserts a picked name. If the user opened the picker by typing the trigger character in the text `asked`,
 * and this character still exists, the name is inserted after it and gets its formats. Otherwise, the trigger
 * character and the name are inserted at the caret. The formats for the next letter stay the same.
 */
export function insertName(
	value: RichTextValue,
	trigger: Trigger,
	name: string,
	asked?: RichTextValue,
): RichTextValue {
	const { activeFormats, end = value.text.length } = value;
	const place = asked ? followPlace(asked.text, value.text, asked.end!) : 0;
	const hasSign = value.text[place - 1] === trigger;
	const text = hasSign ? `${name} ` : `${trigger}${name} `;
	const look = hasSign ? value.formats[place - 1] : activeFormats;
	const picked = { ...create({ text }), formats: Array.from({ length: text.length }, () => look) };
	if (!hasSign) return { ...insert(value, picked), activeFormats };
	// If the user has gone on typing meanwhile, the caret stays after the typed letters.
	const caret = end < place ? end : end + text.length;
	return { ...insert(value, picked, place, place), start: caret, end: caret, activeFormats };
}
