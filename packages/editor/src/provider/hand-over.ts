import { store as blockEditorStore } from '@veltrane/block-editor/store';
import { type Block, serialize } from '@veltrane/blocks';
import type { Registry } from '@veltrane/data';
import { applyFilters } from '@veltrane/hooks';
import bridge from '@veltrane/host';
import { store as editorStore } from '../store';
import { type CountType, count } from '../word-count/count';

/** What the host has of the post. */
export interface HandedOver {
	title: string;
	html: string;
}

type Counts = Readonly<Record<CountType, number>>;

const TYPES = ['characters_including_spaces', 'words'] as const;
const counts = new WeakMap<Block, Pick<Counts, (typeof TYPES)[number]>>();

const countText = (html: string) => ({
	characters_including_spaces: count(html, 'characters_including_spaces'),
	words: count(html, 'words'),
});

/** Counts a block again only when it has changed: hosts ask after every key stroke. */
function countBlocks(blocks: readonly Block[]) {
	const sum = { characters_including_spaces: 0, words: 0 };
	for (const block of blocks) {
		let own = counts.get(block);
		if (!own) {
			own = countText(serialize(block));
			counts.set(block, own);
		}
		for (const type of TYPES) {
			sum[type] += own[type];
		}
	}
	return sum;
}

/**
 * Gives the host the post as it is now, and whether that differs from what it has. Returns what it has from
 * now on.
 */
export function handOver(registry: Registry, known: HandedOver): HandedOver {
	const { getEditedPostAttribute, getEditorBlocks, getEditorMode } = registry.select(editorStore);
	const { getGlobalBlockCount } = registry.select(blockEditorStore);
	const title: string = getEditedPostAttribute('title') ?? '';
	// The text as it stands in the field; there is none while the field isn't shown.
	const text =
		getEditorMode() === 'text'
			? applyFilters<string | undefined>('native.persist-html', undefined)
			: undefined;
	const blocks = text === undefined ? getEditorBlocks() : [];
	const html = text ?? serialize(blocks);
	const { characters_including_spaces: characterCount, words: wordCount } =
		text === undefined ? countBlocks(blocks) : countText(text);

	const isChanged = title !== known.title || html !== known.html;
	bridge.provideToNative_Html(html, title, isChanged, {
		characterCount,
		wordCount,
		paragraphCount: getGlobalBlockCount('core/paragraph'),
		blockCount: getGlobalBlockCount(),
	});
	return isChanged ? { title, html } : known;
}
