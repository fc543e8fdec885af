import { Fill, ToolbarButton } from '@veltrane/components';
import { useEvent } from '@veltrane/compose';
import { displayShortcut } from '@veltrane/keycodes';
import { type ComponentProps, type ReactNode, memo } from 'react';

export const TOOLBAR_CONTROLS = 'RichText.ToolbarControls';

interface RichTextToolbarButtonProps extends ComponentProps<typeof ToolbarButton> {
	/** Formats with a place of their own at the start of the toolbar. */
	name?: 'bold' | 'italic' | 'link';
	shortcutType?: keyof typeof displayShortcut;
	shortcutCharacter?: string;
}

type Press = NonNullable<RichTextToolbarButtonProps['onClick']>;

/** How a kind of format puts its button into the toolbar. */
export function RichTextToolbarButton({
	onClick,
	...props
}: RichTextToolbarButtonProps): ReactNode {
	// The text that a press changes is another one after every key, and the button is still the same.
	const press = useEvent<Parameters<Press>, void>((event) => onClick?.(event));
	return <FormatButton {...props} onClick={press} />;
}

const FormatButton = memo(function FormatButton({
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
});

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
