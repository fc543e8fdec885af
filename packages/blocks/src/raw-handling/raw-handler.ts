import { createBody } from '@veltrane/html';
import { parse } from '../parse/parse';
import type { Block } from '../types';
import { getBlockContentSchemaFromTransforms, getRawTransforms } from './content-schema';
import {
	type NodeFilter,
	convertMoreComments,
	deepFilterNodes,
	dropHalves,
	groupQuoteContent,
	isList,
	spreadCentring,
	splitFigures,
	takeFirstOfSet,
	tidyLists,
	whereBlocksStand,
	wrapInFigures,
} from './filters';
import { groupChildren } from './group-into-paragraphs';
import { htmlToBlocks } from './html-to-blocks';
import { splitShortcodes } from './split-shortcodes';

const FILTERS: readonly NodeFilter[] = [
	takeFirstOfSet,
	whereBlocksStand(convertMoreComments),
	(node, root, schema) => wrapInFigures(node, root, schema, true),
	whereBlocksStand(splitFigures),
	whereBlocksStand(groupQuoteContent({ raw: true })),
];

/** Converts HTML to blocks and keeps all of its markup. HTML with block comments is parsed as a post. */
export function rawHandler({ HTML = '' }: { HTML?: string }): Block[] {
	if (HTML.includes('<!-- vt:')) {
		return parse(HTML);
	}
	const transforms = getRawTransforms();
	const schema = getBlockContentSchemaFromTransforms(transforms);
	const convert = (html: string): Block[] =>
		splitShortcodes(html).flatMap((piece) => {
			if (typeof piece !== 'string') {
				return piece;
			}
			const body = createBody(piece);
			// A picture in a centred line can get a figure only when the line is out of its container.
			deepFilterNodes(body, [whereBlocksStand(dropHalves), whereBlocksStand(spreadCentring)]);
			deepFilterNodes(body, FILTERS, schema);
			// Only the lists that become blocks by now are tidied. Those in other elements keep their markup.
			for (const list of body.children.filter(isList)) {
				deepFilterNodes(list, [tidyLists]);
				tidyLists(list, body);
			}
			groupChildren(body, { raw: true });
			return htmlToBlocks(body, transforms, (inner) => convert(inner.HTML));
		});
	return convert(HTML);
}
