import { __ } from '@veltrane/i18n';
import { type FormatSettings, registerFormatType, unregisterFormatType } from '@veltrane/rich-text';
import '../index';
import { bold, italic, strikethrough } from '../simple-formats';
import { link } from '../link';
import { textColor } from '../text-color';
import { HighlightEdit } from './highlight-edit';
import { LinkEdit } from './link-edit';
import { withKeys } from './with-keys';

const code: FormatSettings = {
	get title() {
		return __('Code');
	},
	tagName: 'code',
	className: null,
};

const underline: FormatSettings = {
	get title() {
		return __('Underline');
	},
	tagName: 'u',
	className: null,
};

/**
 * Replaces the phone's formats by the browser's, which are saved as the same markup, and adds the formats
 * that only the browser's edition offers.
 */
export function registerBrowserFormats(): void {
	const formats: Record<string, FormatSettings> = {
		'core/bold': withKeys('core/bold', bold, ['primary', 'b'], 'formatBold'),
		'core/italic': withKeys('core/italic', italic, ['primary', 'i'], 'formatItalic'),
		'core/strikethrough': withKeys('core/strikethrough', strikethrough, ['access', 'd']),
		'core/link': { ...link, edit: LinkEdit },
		'core/text-color': { ...textColor, title: __('Highlight'), edit: HighlightEdit },
	};
	for (const [name, settings] of Object.entries(formats)) {
		unregisterFormatType(name);
		registerFormatType(name, settings);
	}
	// The phone's toolbar has no room for these formats. The phone keeps them in stored posts.
	registerFormatType('core/code', withKeys('core/code', code, ['access', 'x']));
	registerFormatType(
		'core/underline',
		withKeys('core/underline', underline, ['primary', 'u'], 'formatUnderline'),
	);
}
