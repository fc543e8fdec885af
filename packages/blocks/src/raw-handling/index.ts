import { getPhrasingContentSchema } from '@veltrane/html';
import { deprecated } from '@veltrane/deprecated';

export { getPhrasingContentSchema };
export { pasteHandler } from './paste-handler';
export type { PasteRequest } from './paste-handler';
export { rawHandler } from './raw-handler';

/** @public */
export function deprecatedGetPhrasingContentSchema(context?: string) {
	deprecated('vt.blocks.getPhrasingContentSchema', {
		since: '5.6',
		alternative: 'vt.dom.getPhrasingContentSchema',
	});
	return getPhrasingContentSchema(context);
}
