import { __ } from '@veltrane/i18n';
import type { FormatSettings } from '@veltrane/rich-text';
import { InlineTextColorControl } from './inline-text-color-control';

export const textColor: FormatSettings = {
	get title() {
		return __('Text color');
	},
	tagName: 'mark',
	className: 'has-inline-color',
	attributes: { style: 'style', class: 'class' },
	edit: InlineTextColorControl,
};
