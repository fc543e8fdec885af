import { type Block, flattenBlocks, serialize } from '@veltrane/blocks';
import { doAction } from '@veltrane/hooks';
import type { HostEvents } from '@veltrane/host';

/** While the post is typed as HTML, that text takes the place of all blocks afterwards: news goes into it. */
export function changeText(change: (html: string) => string): void {
	doAction('native.amend-html', change, { isStep: true });
}

/** Adds blocks at the end of the text. */
export function appendToText(blocks: readonly Block[]): void {
	changeText((html) => [html, serialize(blocks)].filter(Boolean).join('\n\n'));
}

/** Replaces one of the blocks that the text was made of. Tells whether it is still there: it may have been typed over. */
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
		// With more or fewer of its kind, there is no telling which one is meant.
		isThere = parts.length - 1 === alike.length;
		if (!isThere) {
			return text;
		}
		const after = alike.indexOf(block) + 1;
		return parts.slice(0, after).join(old) + html + parts.slice(after).join(old);
	});
	return isThere;
}
