import { __ } from '@veltrane/i18n';
import { type FormatSettings, registerFormatType, unregisterFormatType } from '@veltrane/rich-text';
import '../index';
import { bold, italic, strikethrough } from '../simple-formats';
import { textColor } from '../text-color';
import { HighlightEdit } from './highlight-edit';
import { withKeys } from './with-keys';

/** Puts a browser's formats in the place of a phone's. They are saved alike. */
export function registerBrowserFormats(): void {
	const formats: Record<string, FormatSettings> = {
		'core/bold': withKeys('core/bold', bold, ['primary', 'b'], 'formatBold'),
		'core/italic': withKeys('core/italic', italic, ['primary', 'i'], 'formatItalic'),
		'core/strikethrough': withKeys('core/strikethrough', strikethrough, ['access', 'd']),
		'core/text-color': { ...textColor, title: __('Highlight'), edit: HighlightEdit },
	};
	for (const [name, settings] of Object.entries(formats)) {
		unregisterFormatType(name);
		registerFormatType(name, settings);
	}
}
