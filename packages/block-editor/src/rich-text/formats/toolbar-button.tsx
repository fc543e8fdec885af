import { Fill, ToolbarButton } from '@veltrane/components';
import { useEvent } from '@veltrane/compose';
import { displayShortcut } from '@veltrane/keycodes';
import { type ComponentProps, type ReactNode, memo } from 'react';

export const TOOLBAR_CONTROLS = 'RichText.ToolbarControls';

interface RichTextToolbarButtonProps extends ComponentProps<typeof ToolbarButton> {
	/** Set for formats whose button has a fixed position at the start of the toolbar. */
	name?: 'bold' | 'italic' | 'link';
	shortcutType?: keyof typeof displayShortcut;
	shortcutCharacter?: string;
}

type Press = NonNullable<RichTextToolbarButtonProps['onClick']>;

/** The toolbar button of a format type, to be rendered by the type's `edit` component. */
export function RichTextToolbarButton({
	onClick,
	...props
}: RichTextToolbarButtonProps): ReactNode {
	// `onClick` is a new function after each typed letter. `useEvent` spares the button a render for it.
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

/**
 * Declares a keyboard shortcut of a format. Renders nothing on a phone, where the native view has its own
 * shortcuts.
 */
export const RichTextShortcut = (_props: {
	type: string;
	character: string;
	onUse: () => void;
}): null => null;

/** Declares what a browser's own formatting menu does. Renders nothing on a phone, which has no such events. */
export const __unstableRichTextInputEvent = (_props: {
	inputType: string;
	onInput: () => void;
}): null => null;
