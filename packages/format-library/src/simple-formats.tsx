import { type FormatEditProps, RichTextToolbarButton } from '@veltrane/block-editor';
import { __ } from '@veltrane/i18n';
import { formatBold, formatItalic, formatStrikethrough } from '@veltrane/icons';
import { type FormatSettings, toggleFormat } from '@veltrane/rich-text';
import type { ComponentProps, ReactNode } from 'react';

interface SimpleFormat extends Omit<ComponentProps<typeof RichTextToolbarButton>, 'title'> {
	type: string;
	tagName: string;
	getTitle: () => string;
	/** Whether a screen reader hears that the format came or went. */
	isAnnounced?: boolean;
}

/** A format that is there or not, with a button that says so. */
function createSimpleFormat({
	type,
	tagName,
	getTitle,
	isAnnounced = false,
	...button
}: SimpleFormat): FormatSettings {
	function Edit({ value, isActive, onChange, onFocus }: FormatEditProps): ReactNode {
		const toggle = () => {
			onChange(toggleFormat(value, isAnnounced ? { type, title: getTitle() } : { type }));
			onFocus();
		};
		return (
			<RichTextToolbarButton {...button} title={getTitle()} isActive={isActive} onClick={toggle} />
		);
	}
	return {
		get title() {
			return getTitle();
		},
		tagName,
		className: null,
		edit: Edit,
	};
}

export const bold = createSimpleFormat({
	type: 'core/bold',
	tagName: 'strong',
	getTitle: () => __('Bold'),
	name: 'bold',
	icon: formatBold,
	shortcutType: 'primary',
	shortcutCharacter: 'b',
});

export const italic = createSimpleFormat({
	type: 'core/italic',
	tagName: 'em',
	getTitle: () => __('Italic'),
	name: 'italic',
	icon: formatItalic,
	shortcutType: 'primary',
	shortcutCharacter: 'i',
});

export const strikethrough = createSimpleFormat({
	type: 'core/strikethrough',
	tagName: 's',
	getTitle: () => __('Strikethrough'),
	icon: formatStrikethrough,
	isAnnounced: true,
});
