import { store as blockEditorStore } from '@veltrane/block-editor/store';
import { type Block, isUnmodifiedDefaultBlock, parse, serialize } from '@veltrane/blocks';
import type { Registry } from '@veltrane/data';
import { applyFilters } from '@veltrane/hooks';
import bridge from '@veltrane/host';
import { store as editorStore } from '../store';
import { countBlocks, countHTML } from '../word-count/count-post';

/** The title and HTML of the post that the host was given last. */
export interface HandedOver {
	title: string;
	html: string;
}

/** A post's HTML as the host gave it. */
export interface GivenPost {
	html: string;
	/**
	 * The same post as the editor writes it. This can differ from `html`, as blocks of an earlier version are
	 * converted.
	 */
	written: string;
}

/** Whether there is nothing but the empty paragraph that is added when the user taps into an empty post. */
const isEmpty = (blocks: readonly Block[]) =>
	blocks.length < 2 && blocks.every(isUnmodifiedDefaultBlock);

/** Returns the text in the HTML field, or undefined while the field isn't shown. */
const readField = () => applyFilters<string | undefined>('native.persist-html', undefined);

/** Returns the post's HTML as the editor writes it now. */
export const writeOpenPost = (registry: Registry): string =>
	readField() ?? serialize(registry.select(editorStore).getEditorBlocks());

/**
 * Gives the host the present post, and says whether it differs from what the host had (`known`). Returns what
 * the host has now.
 */
export function handOver(registry: Registry, known: HandedOver, given: GivenPost): HandedOver {
	const { getEditedPostAttribute, getEditorBlocks } = registry.select(editorStore);
	const { getGlobalBlockCount } = registry.select(blockEditorStore);
	const title: string = getEditedPostAttribute('title') ?? '';
	const text = readField();
	const blocks = text === undefined ? getEditorBlocks() : [];
	const isStillEmpty = () => isEmpty(blocks) && isEmpty(parse(known.html));
	const written = text ?? (isStillEmpty() ? known.html : serialize(blocks));
	// As long as nobody changes the post, the host gets back exactly the HTML that it gave.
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
