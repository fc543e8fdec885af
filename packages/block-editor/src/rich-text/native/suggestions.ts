import { type RichTextValue, getTextContent } from '@veltrane/rich-text';
import { __ } from '@veltrane/i18n';
import { showUserSuggestions, showXpostSuggestions } from '@veltrane/host';
import { atSymbol, plus } from '@veltrane/icons';

/** A picker of the host's that a typed character opens, and that puts a name into the text. */
export interface Suggestion {
	value: 'mention' | 'crosspost';
	triggerChar: string;
	title: string;
	label: string;
	icon: typeof plus;
	pick: () => Promise<string>;
}

export interface SupportedSuggestions {
	areMentionsSupported: boolean;
	areXPostsSupported: boolean;
}

export const getTriggerCharacters = ({
	areMentionsSupported,
	areXPostsSupported,
}: SupportedSuggestions): string[] => [
	...(areMentionsSupported ? ['@'] : []),
	...(areXPostsSupported ? ['+'] : []),
];

export function getSuggestions(supported: SupportedSuggestions): Suggestion[] {
	const all: Suggestion[] = [
		{
			value: 'mention',
			triggerChar: '@',
			title: __('Insert mention'),
			label: __('Mention'),
			icon: atSymbol,
			pick: showUserSuggestions,
		},
		{
			value: 'crosspost',
			triggerChar: '+',
			title: __('Insert crosspost'),
			label: __('Crosspost'),
			icon: plus,
			pick: showXpostSuggestions,
		},
	];
	const triggers = getTriggerCharacters(supported);
	return all.filter(({ triggerChar }) => triggers.includes(triggerChar));
}

/** Whether a character typed here begins a word. */
export const isAtWordStart = ({ text, start = 0 }: RichTextValue): boolean =>
	/(?:^|\s)$/.test(getTextContent({ text: text.slice(0, start) }));
