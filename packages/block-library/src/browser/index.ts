import { unregisterBlockType } from '@veltrane/blocks';
import * as archives from '../archives';
import * as pattern from '../block';
import * as button from '../button';
import * as calendar from '../calendar';
import * as categories from '../categories';
import * as code from '../code';
import { CodeEdit } from '../code/edit';
import * as gallery from '../gallery';
import * as html from '../html';
import * as latestComments from '../latest-comments';
import * as listItem from '../list-item';
import * as mediaText from '../media-text';
import { initBlock } from '../registration/block-model';
import * as rss from '../rss';
import * as table from '../table';
import * as tagCloud from '../tag-cloud';
import * as textColumns from '../text-columns';
import { ButtonEdit } from './button-edit';
import { BrowserGalleryEdit } from './gallery/edit';
import { HTMLEdit } from './html-edit';
import { ListItemEdit } from './list-item-edit';
import { BrowserMediaTextEdit } from './media-text/edit';
import { BrowserPatternEdit } from './pattern-edit';
import { TableEdit } from './table/edit';
import { TextColumnsEdit } from './text-columns-edit';
import { ArchivesEdit } from './widgets/archives';
import { CalendarEdit } from './widgets/calendar';
import { CategoriesEdit } from './widgets/categories';
import { LatestCommentsEdit } from './widgets/latest-comments';
import { RSSEdit } from './widgets/rss';
import { TagCloudEdit } from './widgets/tag-cloud';

/** @public */
export { ServerBlockPreview } from './server-preview';
export { CodeEdit, HTMLEdit };

/**
 * Registers the blocks that the browser's edition can edit, but that the phone keeps unchanged or edits
 * differently.
 */
export function registerBrowserBlocks(): void {
	initBlock(archives, ArchivesEdit);
	initBlock(calendar, CalendarEdit);
	initBlock(categories, CategoriesEdit);
	initBlock(code, CodeEdit);
	initBlock(html, HTMLEdit);
	initBlock(latestComments, LatestCommentsEdit);
	initBlock(rss, RSSEdit);
	initBlock(table, TableEdit);
	initBlock(tagCloud, TagCloudEdit);
	initBlock(textColumns, TextColumnsEdit);
	unregisterBlockType(button.metadata.name);
	initBlock(button, ButtonEdit);
	unregisterBlockType(gallery.metadata.name);
	initBlock(gallery, BrowserGalleryEdit);
	unregisterBlockType(listItem.metadata.name);
	initBlock(listItem, ListItemEdit);
	unregisterBlockType(mediaText.metadata.name);
	initBlock(mediaText, BrowserMediaTextEdit);
	unregisterBlockType(pattern.metadata.name);
	initBlock(pattern, BrowserPatternEdit);
}
