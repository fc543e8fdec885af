import {
	setDefaultBlockName,
	setFreeformContentHandlerName,
	setGroupingBlockName,
	setUnregisteredTypeHandlerName,
	type AttributesOf,
	type BlockSettings,
} from '@veltrane/blocks';
import { type BlockModel, initBlock } from './registration/block-model';
import * as archives from './archives';
import * as audio from './audio';
import * as block from './block';
import * as button from './button';
import * as buttons from './buttons';
import * as calendar from './calendar';
import * as categories from './categories';
import * as code from './code';
import * as column from './column';
import * as columns from './columns';
import * as cover from './cover';
import * as embed from './embed';
import * as file from './file';
import * as freeform from './freeform';
import * as gallery from './gallery';
import * as group from './group';
import * as heading from './heading';
import * as html from './html';
import * as image from './image';
import * as latestComments from './latest-comments';
import * as latestPosts from './latest-posts';
import * as list from './list';
import * as listItem from './list-item';
import * as mediaText from './media-text';
import * as missing from './missing';
import * as more from './more';
import * as nextpage from './nextpage';
import * as paragraph from './paragraph';
import * as preformatted from './preformatted';
import * as pullquote from './pullquote';
import * as quote from './quote';
import * as rss from './rss';
import * as search from './search';
import * as separator from './separator';
import * as shortcode from './shortcode';
import * as socialLink from './social-link';
import * as socialLinks from './social-links';
import * as spacer from './spacer';
import * as table from './table';
import * as tagCloud from './tag-cloud';
import * as textColumns from './text-columns';
import * as verse from './verse';
import * as video from './video';

/** The blocks of the core, in the order in which the inserter shows them. */
const models = [
	paragraph,
	heading,
	missing,
	more,
	image,
	video,
	nextpage,
	separator,
	list,
	listItem,
	quote,
	mediaText,
	preformatted,
	gallery,
	columns,
	column,
	group,
	freeform,
	button,
	spacer,
	shortcode,
	buttons,
	latestPosts,
	verse,
	cover,
	socialLink,
	socialLinks,
	pullquote,
	file,
	audio,
	block,
	search,
	embed,
] as const;

/** Blocks that phones keep as they are. */
const unregistered = [
	archives,
	calendar,
	categories,
	code,
	html,
	latestComments,
	rss,
	table,
	tagCloud,
	textColumns,
] as const;

type CoreModel = (typeof models | typeof unregistered)[number];
type CoreAttributes = {
	[Model in CoreModel as Model['metadata']['name']]: AttributesOf<
		Model['metadata'] extends { attributes: infer Schemas } ? Schemas : unknown
	>;
};

declare module '@veltrane/blocks' {
	interface AttributesByName extends CoreAttributes {}
}

/** By name, also those that the phone can't edit: their titles and icons stand in their places. */
export const coreBlocks: ReadonlyMap<string, BlockModel> = new Map(
	[...models, ...unregistered].map((model) => [model.metadata.name, model]),
);

/**
 * Registers the core blocks and names those with a part of their own. Posts can be read and written then;
 * views make the blocks editable.
 */
export function registerBlockModels(
	edits: Readonly<Record<string, BlockSettings['edit']>> = {},
): void {
	for (const model of models) {
		initBlock(model, edits[model.metadata.name]);
	}
	for (const model of socialLink.getServiceModels()) {
		initBlock(model, edits[socialLink.metadata.name]);
	}
	setDefaultBlockName('core/paragraph');
	setFreeformContentHandlerName('core/freeform');
	setUnregisteredTypeHandlerName('core/missing');
	setGroupingBlockName('core/group');
}
