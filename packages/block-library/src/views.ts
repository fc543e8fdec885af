import { AudioEdit } from './audio/edit';
import { PatternEdit } from './block/edit';
import { ButtonEdit } from './button/edit';
import { ButtonsEdit } from './buttons/edit';
import { ColumnEdit } from './column/edit';
import { ColumnsEdit } from './columns/edit';
import { CoverEdit } from './cover/edit';
import { EmbedDeviceEdit } from './embed/edit';
import { FileEdit } from './file/edit';
import { ClassicEdit } from './freeform/edit';
import { GalleryEdit } from './gallery/edit';
import { GroupEdit } from './group/edit';
import { HeadingEdit } from './heading/edit';
import { ImageEdit } from './image/edit';
import { LatestPostsEdit } from './latest-posts/edit';
import { ListEdit } from './list/edit';
import { ListItemEdit } from './list-item/edit';
import { MediaTextEdit } from './media-text/edit';
import { UnsupportedBlockEdit } from './missing/edit';
import type { EditedBlock } from './models';
import { MoreEdit } from './more/edit';
import { NextPageEdit } from './nextpage/edit';
import { ParagraphEdit } from './paragraph/edit';
import { PreformattedEdit } from './preformatted/edit';
import { PullquoteEdit } from './pullquote/edit';
import { QuoteEdit } from './quote/edit';
import { SearchEdit } from './search/edit';
import { SeparatorEdit } from './separator/edit';
import { ShortcodeEdit } from './shortcode/edit';
import { SocialLinkEdit } from './social-link/edit';
import { SocialLinksEdit } from './social-links/edit';
import { SpacerEdit } from './spacer/edit';
import { VerseEdit } from './verse/edit';
import { VideoEdit } from './video/edit';

/**
 * The views in which blocks are edited. They are returned by functions, so that the phone loads each one when
 * it is first drawn.
 */
export const views = {
	'core/audio': () => AudioEdit,
	'core/block': () => PatternEdit,
	'core/button': () => ButtonEdit,
	'core/buttons': () => ButtonsEdit,
	'core/column': () => ColumnEdit,
	'core/columns': () => ColumnsEdit,
	'core/cover': () => CoverEdit,
	'core/embed': () => EmbedDeviceEdit,
	'core/file': () => FileEdit,
	'core/freeform': () => ClassicEdit,
	'core/gallery': () => GalleryEdit,
	'core/group': () => GroupEdit,
	'core/heading': () => HeadingEdit,
	'core/image': () => ImageEdit,
	'core/latest-posts': () => LatestPostsEdit,
	'core/list': () => ListEdit,
	'core/list-item': () => ListItemEdit,
	'core/media-text': () => MediaTextEdit,
	'core/missing': () => UnsupportedBlockEdit,
	'core/more': () => MoreEdit,
	'core/nextpage': () => NextPageEdit,
	'core/paragraph': () => ParagraphEdit,
	'core/preformatted': () => PreformattedEdit,
	'core/pullquote': () => PullquoteEdit,
	'core/quote': () => QuoteEdit,
	'core/search': () => SearchEdit,
	'core/separator': () => SeparatorEdit,
	'core/shortcode': () => ShortcodeEdit,
	'core/social-link': () => SocialLinkEdit,
	'core/social-links': () => SocialLinksEdit,
	'core/spacer': () => SpacerEdit,
	'core/verse': () => VerseEdit,
	'core/video': () => VideoEdit,
} satisfies Record<EditedBlock, unknown>;
