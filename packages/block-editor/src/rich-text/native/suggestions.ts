import { showUserSuggestions, showXpostSuggestions } from '@veltrane/host';
import { type RichTextValue, getTextContent } from '@veltrane/rich-text';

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
