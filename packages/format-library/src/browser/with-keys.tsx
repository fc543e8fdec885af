import { type FormatEditProps, useBlockEditContext } from '@veltrane/block-editor';
import {
	RichTextShortcut,
	__unstableRichTextInputEvent as RichTextInputEvent,
} from '@veltrane/block-editor/browser';
import { type FormatSettings, toggleFormat } from '@veltrane/rich-text';
import type { ComponentProps, ComponentType } from 'react';

type Shortcut = ComponentProps<typeof RichTextShortcut>;

/**
 * Adds a keyboard shortcut to the format, and support for the browser's own formatting commands
 * (`inputType`). If the format has a toolbar button, the button stays.
 */
export function withKeys(
	name: string,
	format: FormatSettings,
	[type, character]: readonly [Shortcut['type'], string],
	inputType?: string,
): FormatSettings {
	const Button = format.edit as ComponentType<FormatEditProps> | undefined;
	function Edit(props: FormatEditProps) {
		// The post's title is edited outside any block, and can't be formatted.
		const isInBlock = useBlockEditContext().clientId !== undefined;
		const toggle = () =>
			props.onChange(toggleFormat(props.value, { type: name, title: format.title }));
		return (
			<>
				{Button && <Button {...props} />}
				{isInBlock && <RichTextShortcut type={type} character={character} onUse={toggle} />}
				{isInBlock && inputType && <RichTextInputEvent inputType={inputType} onInput={toggle} />}
			</>
		);
	}
	return {
		...format,
		get title() {
			return format.title;
		},
		edit: Edit,
	};
}
