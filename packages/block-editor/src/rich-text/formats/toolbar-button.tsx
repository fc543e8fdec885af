import { Fill, ToolbarButton } from '@veltrane/components';
import { displayShortcut } from '@veltrane/keycodes';
import type { ComponentProps, ReactNode } from 'react';

export const TOOLBAR_CONTROLS = 'RichText.ToolbarControls';

interface RichTextToolbarButtonProps extends ComponentProps<typeof ToolbarButton> {
	/** Formats with a place of their own at the start of the toolbar. */
	name?: 'bold' | 'italic' | 'link';
	shortcutType?: keyof typeof displayShortcut;
	shortcutCharacter?: string;
}

/** How a kind of format puts its button into the toolbar. */
export function RichTextToolbarButton({
	name,
	shortcutType,
	shortcutCharacter,
	...props
}: RichTextToolbarButtonProps): ReactNode {
	const shortcut =
		shortcutType && shortcutCharacter
			? displayShortcut[shortcutType](shortcutCharacter)
			: undefined;
	return (
		<Fill name={name ? `${TOOLBAR_CONTROLS}.${name}` : TOOLBAR_CONTROLS}>
			<ToolbarButton {...props} shortcut={shortcut} />
		</Fill>
	);
}

/** A hardware keyboard's shortcut; the native view has its own. */
export const RichTextShortcut = (_props: {
	type: string;
	character: string;
	onUse: () => void;
}): null => null;

/** What browsers report of their own formatting menus. */
export const __unstableRichTextInputEvent = (_props: {
	inputType: string;
	onInput: () => void;
}): null => null;
