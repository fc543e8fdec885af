import type { Block } from '@veltrane/blocks';
import type { EntityRecord } from '../entities/types';
import { footnoteIdsInOrder, renumberAnchors } from './anchors';

interface Footnote {
	readonly id: string;
	readonly content: string;
}

/**
 * Footnotes whose anchors were deleted. If an anchor comes back, for example by pasting, its footnote gets
 * its text again.
 */
const removed = new Map<string, Footnote>();

/**
 * Parses the footnotes of a record. Returns undefined if the record has no field for footnotes, or if the
 * field can't be parsed.
 */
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
 * Returns the edits for a record that gets these blocks. If the footnotes in `meta` don't match the anchors
 * in the text, they are put in the order of the anchors, footnotes without an anchor are removed, and the
 * anchors are renumbered.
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
