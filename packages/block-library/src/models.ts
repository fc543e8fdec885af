import {
	setDefaultBlockName,
	setFreeformContentHandlerName,
	setGroupingBlockName,
	setUnregisteredTypeHandlerName,
	type AttributesOf,
	type BlockSettings,
} from '@veltrane/blocks';
import { type BlockModel, initBlock } from './registration/block-model';
import * as button from './button';
import * as buttons from './buttons';
import * as code from './code';
import * as column from './column';
import * as columns from './columns';
import * as freeform from './freeform';
import * as group from './group';
import * as heading from './heading';
import * as html from './html';
import * as image from './image';
import * as list from './list';
import * as listItem from './list-item';
import * as missing from './missing';
import * as more from './more';
import * as nextpage from './nextpage';
import * as paragraph from './paragraph';
import * as preformatted from './preformatted';
import * as pullquote from './pullquote';
import * as quote from './quote';
import * as separator from './separator';
import * as shortcode from './shortcode';
import * as spacer from './spacer';
import * as verse from './verse';

/** The blocks of the core, in the order in which the inserter shows them. */
const models = [
	paragraph,
	heading,
	missing,
	more,
	image,
	nextpage,
	separator,
	list,
	listItem,
	quote,
	preformatted,
	columns,
	column,
	group,
	freeform,
	button,
	spacer,
	shortcode,
	buttons,
	verse,
	pullquote,
] as const;

/** Blocks that phones keep as they are. */
const unregistered = [code, html] as const;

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
	setDefaultBlockName('core/paragraph');
	setFreeformContentHandlerName('core/freeform');
	setUnregisteredTypeHandlerName('core/missing');
	setGroupingBlockName('core/group');
}
