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

/** A character that opens a picker of the host's, and stands before the name that was picked. */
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

/** Whether a character typed here begins a word. */
export const isAtWordStart = ({ text, start = 0 }: RichTextValue): boolean =>
	/(?:^|\s)$/.test(getTextContent({ text: text.slice(0, start) }));

/**
 * The text with a picked name: behind its sign, where that still stands since the text was `asked`, else at the caret.
 * It looks like its sign, and what is typed next as it would have without it.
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
	// Who has gone on writing meanwhile does so behind it.
	const caret = end < place ? end : end + text.length;
	return { ...insert(value, picked, place, place), start: caret, end: caret, activeFormats };
}
