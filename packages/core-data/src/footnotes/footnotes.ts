import type { Block } from '@veltrane/blocks';
import type { EntityRecord } from '../entities/types';
import { footnoteIdsInOrder, renumberAnchors } from './anchors';

interface Footnote {
	readonly id: string;
	readonly content: string;
}

/** Footnotes whose anchors were deleted: an anchor that comes back, by pasting for one, finds its text. */
const removed = new Map<string, Footnote>();

/** The footnotes of a record; nothing when it has none to keep, or when they can't be read. */
function readFootnotes(text: unknown): readonly Footnote[] | undefined {
	if (typeof text !== 'string') {
		return undefined;
	}
	try {
		const footnotes: unknown = JSON.parse(text || '[]');
		return Array.isArray(footnotes) && footnotes.every((footnote) => footnote?.id)
			? footnotes
			: undefined;
	} catch {
		return undefined;
	}
}

/**
 * What to edit in a record that gets these blocks. When the anchors of its footnotes stand in another
 * order than `meta` lists them, both are brought into the order of the text.
 */
export function updateFootnotesFromMeta(
	blocks: Block[],
	meta: EntityRecord | undefined,
): { blocks: Block[]; meta?: EntityRecord } {
	const footnotes = readFootnotes(meta?.footnotes);
	if (!footnotes) {
		return { blocks };
	}
	const ids = footnoteIdsInOrder(blocks);
	if (ids.length === footnotes.length && ids.every((id, index) => id === footnotes[index]!.id)) {
		return { blocks };
	}
	const ordered = ids.map(
		(id) =>
			footnotes.find((footnote) => footnote.id === id) ?? removed.get(id) ?? { id, content: '' },
	);
	for (const footnote of footnotes) {
		if (!ids.includes(footnote.id)) {
			removed.set(footnote.id, footnote);
		}
	}
	return {
		meta: { ...meta, footnotes: JSON.stringify(ordered) },
		blocks: renumberAnchors(blocks, ids),
	};
}
