import { initBlock } from '../registration/block-model';
import * as code from '../code';
import { CodeEdit } from '../code/edit';
import * as html from '../html';
import { HTMLEdit } from './html-edit';

export { ListItemEdit } from './list-item-edit';
export { CodeEdit, HTMLEdit };

/** Registers the blocks that a browser edits and a phone keeps as they are. */
export function registerBrowserBlocks(): void {
	initBlock(code, CodeEdit);
	initBlock(html, HTMLEdit);
}
