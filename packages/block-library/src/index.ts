// The blocks of a pattern can be detached from it.
import '@veltrane/reusable-blocks';
import { ClassicEdit } from './freeform/edit';
import { HeadingEdit } from './heading/edit';
import { ImageEdit } from './image/edit';
import { ListEdit } from './list/edit';
import { ListItemEdit } from './list-item/edit';
import { UnsupportedBlockEdit } from './missing/edit';
import { registerBlockModels } from './models';
import { MoreEdit } from './more/edit';
import { NextPageEdit } from './nextpage/edit';
import { ParagraphEdit } from './paragraph/edit';
import { PreformattedEdit } from './preformatted/edit';
import { PullquoteEdit } from './pullquote/edit';
import { QuoteEdit } from './quote/edit';
import { SeparatorEdit } from './separator/edit';
import { ShortcodeEdit } from './shortcode/edit';
import { SpacerEdit } from './spacer/edit';
import { VerseEdit } from './verse/edit';

export { NEW_BLOCK_TYPES } from '@veltrane/block-editor/store';
export { coreBlocks } from './models';

/** Registers the blocks of the core with the views in which they are edited. */
export const registerCoreBlocks = (): void =>
	registerBlockModels({
		'core/paragraph': ParagraphEdit,
		'core/heading': HeadingEdit,
		'core/image': ImageEdit,
		'core/list': ListEdit,
		'core/list-item': ListItemEdit,
		'core/quote': QuoteEdit,
		'core/missing': UnsupportedBlockEdit,
		'core/more': MoreEdit,
		'core/nextpage': NextPageEdit,
		'core/separator': SeparatorEdit,
		'core/preformatted': PreformattedEdit,
		'core/spacer': SpacerEdit,
		'core/shortcode': ShortcodeEdit,
		'core/verse': VerseEdit,
		'core/pullquote': PullquoteEdit,
		'core/freeform': ClassicEdit,
	});
