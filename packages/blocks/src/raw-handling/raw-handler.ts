import { parse } from '../parse/parse';
import type { Block } from '../types';
import { getBlockContentSchema } from './content-schema';
import {
	convertMoreComments,
	deepFilterHTML,
	groupQuoteContent,
	tidyLists,
	wrapInFigures,
} from './filters';
import { groupIntoParagraphs } from './group-into-paragraphs';
import { htmlToBlocks } from './html-to-blocks';
import { splitShortcodes } from './split-shortcodes';

/** Blocks for HTML that no block editor wrote. All of its markup is kept. */
export function rawHandler({ HTML = '' }: { HTML?: string }): Block[] {
	if (HTML.includes('<!-- vt:')) {
		return parse(HTML);
	}
	const schema = getBlockContentSchema();
	const filters = [tidyLists, convertMoreComments, wrapInFigures, groupQuoteContent({ raw: true })];
	return splitShortcodes(HTML).flatMap((piece) =>
		typeof piece === 'string'
			? htmlToBlocks(
					groupIntoParagraphs(deepFilterHTML(piece, filters, schema), { raw: true }),
					rawHandler,
				)
			: piece,
	);
}
