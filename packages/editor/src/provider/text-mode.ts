import { type Block, flattenBlocks, serialize } from '@veltrane/blocks';
import { doAction } from '@veltrane/hooks';
import type { HostEvents } from '@veltrane/host';

/**
 * Changes the HTML text while the user edits the post as text. The text replaces all blocks afterwards, so a
 * change to the blocks would be lost.
 */
export function changeText(change: (html: string) => string): void {
	doAction('native.amend-html', change, { isStep: true });
}

/** Adds blocks at the end of the HTML text. */
export function appendToText(blocks: readonly Block[]): void {
	changeText((html) => [html, serialize(blocks)].filter(Boolean).join('\n\n'));
}

/**
 * Replaces one of the blocks from which the HTML text was made. Returns false if the text no longer contains
 * the block, as the user may have changed it.
 */
export function replaceInText(
	blocks: readonly Block[],
	{ html, clientId }: HostEvents['replaceBlock'],
): boolean {
	const all = flattenBlocks(blocks);
	const block = all.find((one) => one.clientId === clientId);
	const old = block && serialize([block]);
	if (!old) {
		return false;
	}
	let isThere = false;
	const alike = all.filter((one) => serialize([one]) === old);
	changeText((text) => {
		const parts = text.split(old);
		// If the text has more or fewer copies of the block than the post had, it isn't clear which one is
		// meant.
		isThere = parts.length - 1 === alike.length;
		if (!isThere) {
			return text;
		}
		const after = alike.indexOf(block) + 1;
		return parts.slice(0, after).join(old) + html + parts.slice(after).join(old);
	});
	return isThere;
}
