import { __ } from '@veltrane/i18n';
import { registerFormatType, unregisterFormatType } from '@veltrane/rich-text';
import '../index';
import { textColor } from '../text-color';
import { HighlightEdit } from './highlight-edit';

/** Puts a browser's formats in the place of a phone's. They are saved alike. */
export function registerBrowserFormats(): void {
	unregisterFormatType('core/text-color');
	registerFormatType('core/text-color', {
		...textColor,
		title: __('Highlight'),
		edit: HighlightEdit,
	});
}
