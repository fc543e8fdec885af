import { type FormatEditProps, RichTextToolbarButton } from '@veltrane/block-editor';
import { __ } from '@veltrane/i18n';
import { formatBold, formatItalic, formatStrikethrough } from '@veltrane/icons';
import { type FormatSettings, toggleFormat } from '@veltrane/rich-text';
import type { ComponentProps, ReactNode } from 'react';

interface SimpleFormat extends Omit<
	ComponentProps<typeof RichTextToolbarButton>,
	'title' | 'icon'
> {
	type: string;
	tagName: string;
	getTitle: () => string;
	/** A function, so that the icon is loaded only when the toolbar is drawn, which is after the text. */
	getIcon: () => typeof formatBold;
	/** Whether screen readers announce that the format was applied or removed. */
	isAnnounced?: boolean;
}

/** Creates a format without settings, with a toolbar button that switches it on and off. */
function createSimpleFormat({
	type,
	tagName,
	getTitle,
	getIcon,
	isAnnounced = false,
	...button
}: SimpleFormat): FormatSettings {
	function Edit({ value, isActive, onChange, onFocus }: FormatEditProps): ReactNode {
		const toggle = () => {
			onChange(toggleFormat(value, isAnnounced ? { type, title: getTitle() } : { type }));
			onFocus();
		};
		return (
			<RichTextToolbarButton
				{...button}
				icon={getIcon()}
				title={getTitle()}
				isActive={isActive}
				onClick={toggle}
			/>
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
	getIcon: () => formatBold,
	shortcutType: 'primary',
	shortcutCharacter: 'b',
});

export const italic = createSimpleFormat({
	type: 'core/italic',
	tagName: 'em',
	getTitle: () => __('Italic'),
	name: 'italic',
	getIcon: () => formatItalic,
	shortcutType: 'primary',
	shortcutCharacter: 'i',
});

export const strikethrough = createSimpleFormat({
	type: 'core/strikethrough',
	tagName: 's',
	getTitle: () => __('Strikethrough'),
	getIcon: () => formatStrikethrough,
	isAnnounced: true,
});
