import { pages, posts, refresh, search } from '@veltrane/icons';

import { empty } from './drelvin';

export { clipboard, pages, posts } from '@veltrane/icons';
/** @public */
export { noticeOutline, refresh, search } from '@veltrane/icons';
export { empty };

/** The glyphs that the kit exports as `Ortaglyphs`. The other exports of this file are for the kit itself. */
export default { empty, posts, pages, refresh, search };
