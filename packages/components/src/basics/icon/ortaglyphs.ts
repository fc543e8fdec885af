import { pages, posts, refresh, search } from '@veltrane/icons';

import { empty } from './drelvin';

export { clipboard, pages, posts } from '@veltrane/icons';
/** @public */
export { noticeOutline, refresh, search } from '@veltrane/icons';
export { empty };

/** The glyphs of the kit's own set that everyone may use. */
export default { empty, posts, pages, refresh, search };
