import {
	announceBlockTypes,
	setDefaultBlockName,
	setFreeformContentHandlerName,
	setGroupingBlockName,
	setUnregisteredTypeHandlerName,
	type AttributesOf,
	type BlockSettings,
} from '@veltrane/blocks';
// Must be imported before the block types are registered, as it adds to each type the transforms that the
// phone offers.
import './registration/block-model';
import type { BlockModel } from './registration/block-model';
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
import { getServiceModels } from './social-link/service-models';
import * as socialLinks from './social-links';
import * as spacer from './spacer';
import * as table from './table';
import * as tagCloud from './tag-cloud';
import * as textColumns from './text-columns';
import * as verse from './verse';
import * as video from './video';

/** The blocks that the phone can edit, in the order of the inserter. */
const edited = {
	get 'core/paragraph'() {
		return paragraph;
	},
	get 'core/heading'() {
		return heading;
	},
	get 'core/missing'() {
		return missing;
	},
	get 'core/more'() {
		return more;
	},
	get 'core/image'() {
		return image;
	},
	get 'core/video'() {
		return video;
	},
	get 'core/nextpage'() {
		return nextpage;
	},
	get 'core/separator'() {
		return separator;
	},
	get 'core/list'() {
		return list;
	},
	get 'core/list-item'() {
		return listItem;
	},
	get 'core/quote'() {
		return quote;
	},
	get 'core/media-text'() {
		return mediaText;
	},
	get 'core/preformatted'() {
		return preformatted;
	},
	get 'core/gallery'() {
		return gallery;
	},
	get 'core/columns'() {
		return columns;
	},
	get 'core/column'() {
		return column;
	},
	get 'core/group'() {
		return group;
	},
	get 'core/freeform'() {
		return freeform;
	},
	get 'core/button'() {
		return button;
	},
	get 'core/spacer'() {
		return spacer;
	},
	get 'core/shortcode'() {
		return shortcode;
	},
	get 'core/buttons'() {
		return buttons;
	},
	get 'core/latest-posts'() {
		return latestPosts;
	},
	get 'core/verse'() {
		return verse;
	},
	get 'core/cover'() {
		return cover;
	},
	get 'core/social-link'() {
		return socialLink;
	},
	get 'core/social-links'() {
		return socialLinks;
	},
	get 'core/pullquote'() {
		return pullquote;
	},
	get 'core/file'() {
		return file;
	},
	get 'core/audio'() {
		return audio;
	},
	get 'core/block'() {
		return block;
	},
	get 'core/search'() {
		return search;
	},
	get 'core/embed'() {
		return embed;
	},
};

/** The blocks that the phone keeps unchanged. It shows their titles and icons instead of their content. */
const kept = {
	get 'core/archives'() {
		return archives;
	},
	get 'core/calendar'() {
		return calendar;
	},
	get 'core/categories'() {
		return categories;
	},
	get 'core/code'() {
		return code;
	},
	get 'core/html'() {
		return html;
	},
	get 'core/latest-comments'() {
		return latestComments;
	},
	get 'core/rss'() {
		return rss;
	},
	get 'core/table'() {
		return table;
	},
	get 'core/tag-cloud'() {
		return tagCloud;
	},
	get 'core/text-columns'() {
		return textColumns;
	},
};

/** The names of the blocks that the phone can edit. Each needs a view. */
export type EditedBlock = keyof typeof edited;

type CoreModels = typeof edited & typeof kept;

type CoreAttributes = {
	[Name in keyof CoreModels]: AttributesOf<
		CoreModels[Name]['metadata'] extends { attributes: infer Schemas } ? Schemas : unknown
	>;
};

declare module '@veltrane/blocks' {
	interface AttributesByName extends CoreAttributes {}
}

/**
 * The core blocks by name. The phone loads each one when it is first used. The object has no prototype, so
 * that the name of an unknown block can't match a built-in property.
 */
export const coreBlocks: Readonly<Partial<Record<string, BlockModel>>> = Object.create(null, {
	...Object.getOwnPropertyDescriptors(edited),
	...Object.getOwnPropertyDescriptors(kept),
});

/**
 * Registers the core blocks, and names those for new lines, for classic content, for unknown blocks and for
 * groups. Without `getEdit`, posts can be read and written, but their blocks can't be edited.
 */
export function registerBlockModels(getEdit?: (name: string) => BlockSettings['edit']): void {
	const names = Object.keys(edited);
	const models = names.map((name) => [name, () => coreBlocks[name]!] as const);
	announceBlockTypes(Object.fromEntries(models), getEdit);
	announceBlockTypes(getServiceModels(), () => getEdit?.('core/social-link'));
	setDefaultBlockName('core/paragraph');
	setFreeformContentHandlerName('core/freeform');
	setUnregisteredTypeHandlerName('core/missing');
	setGroupingBlockName('core/group');
}
