import { __ } from '@veltrane/i18n';
import type { FormatSettings } from '@veltrane/rich-text';
import { LinkToolbarControl } from './link-toolbar-control';

export const link: FormatSettings = {
	get title() {
		return __('Link');
	},
	tagName: 'a',
	className: null,
	attributes: { url: 'href', target: 'target', rel: 'rel' },
	edit: LinkToolbarControl,
};
