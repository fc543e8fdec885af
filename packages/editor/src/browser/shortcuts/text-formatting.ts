import { __ } from '@veltrane/i18n';
import type { KeyCombination, Shortcut } from '@veltrane/keyboard-shortcuts';

export interface ShortcutRow extends Omit<Shortcut, 'name' | 'category'> {
	/** The keys as a screen reader says them, if the characters alone wouldn't be understood. */
	ariaLabel?: string;
}

const row = (
	modifier: KeyCombination['modifier'],
	character: string,
	description: string,
): ShortcutRow => ({
	keyCombination: { modifier, character },
	description,
});

/** Returns the shortcuts that texts handle themselves. It's a function, as the language may change. */
export const textFormattingShortcuts = (): readonly ShortcutRow[] => [
	row('primary', 'b', __('Make the selected text bold.')),
	row('primary', 'i', __('Make the selected text italic.')),
	row('primary', 'k', __('Convert the selected text into a link.')),
	row('primaryShift', 'k', __('Remove a link.')),
	row(undefined, '[[', __('Insert a link to a post or page.')),
	row('primary', 'u', __('Underline the selected text.')),
	row('access', 'd', __('Strikethrough the selected text.')),
	row('access', 'x', __('Make the selected text inline code.')),
	{
		...row('access', '0', __('Convert the current heading to a paragraph.')),
		aliases: [{ modifier: 'access', character: '7' }],
	},
	row(
		'access',
		'1-6',
		__('Convert the current paragraph or heading to a heading of level 1 to 6.'),
	),
	row('primaryShift', 'SPACE', __('Add non breaking space.')),
];
