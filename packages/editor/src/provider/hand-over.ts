import { store as blockEditorStore } from '@veltrane/block-editor/store';
import { type Block, isUnmodifiedDefaultBlock, parse, serialize } from '@veltrane/blocks';
import type { Registry } from '@veltrane/data';
import { applyFilters } from '@veltrane/hooks';
import bridge from '@veltrane/host';
import { store as editorStore } from '../store';
import { countBlocks, countHTML } from '../word-count/count-post';

/** What the host has of the post. */
export interface HandedOver {
	title: string;
	html: string;
}

/** A post's HTML as the host gave it. */
export interface GivenPost {
	html: string;
	/** How the editor writes that: blocks of an earlier version are brought up to date by it. */
	written: string;
}

/** Whether nothing is there but the paragraph that a tap into an empty post adds. */
const isEmpty = (blocks: readonly Block[]) =>
	blocks.length < 2 && blocks.every(isUnmodifiedDefaultBlock);

/** The text as it stands in the field; there is none while the field isn't shown. */
const readField = () => applyFilters<string | undefined>('native.persist-html', undefined);

/** The post's HTML as the editor writes it now. */
export const writeOpenPost = (registry: Registry): string =>
	readField() ?? serialize(registry.select(editorStore).getEditorBlocks());

/**
 * Gives the host the post as it is now, and whether that differs from what it has. Returns what it has from
 * now on.
 */
export function handOver(registry: Registry, known: HandedOver, given: GivenPost): HandedOver {
	const { getEditedPostAttribute, getEditorBlocks } = registry.select(editorStore);
	const { getGlobalBlockCount } = registry.select(blockEditorStore);
	const title: string = getEditedPostAttribute('title') ?? '';
	const text = readField();
	const blocks = text === undefined ? getEditorBlocks() : [];
	const isStillEmpty = () => isEmpty(blocks) && isEmpty(parse(known.html));
	const written = text ?? (isStillEmpty() ? known.html : serialize(blocks));
	// As long as nobody changes it, the post stays as the host gave it.
	const html = written === given.written ? given.html : written;
	const counts = text === undefined ? countBlocks(blocks) : countHTML(text);

	const isChanged = title !== known.title || html !== known.html;
	bridge.provideToNative_Html(html, title, isChanged, {
		...counts,
		paragraphCount: getGlobalBlockCount('core/paragraph'),
		blockCount: getGlobalBlockCount(),
	});
	return isChanged ? { title, html } : known;
}
