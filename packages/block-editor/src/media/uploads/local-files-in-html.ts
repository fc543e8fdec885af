import { type Block, flattenBlocks, parse, serialize } from '@veltrane/blocks';
import type { MediaUploadPayload } from '@veltrane/host';
import { escapeAttribute } from '@veltrane/markup';
import { isOnPhone } from '@veltrane/url';
import { getEndChanges } from './debts';
import { getLocalFiles } from './local-files';
import type { HeldFile } from './medium';
import { findEnd } from './phone-files';

const TAG = /<(?:"[^"]*"|'[^']*'|[^"'<>])*>/g;
const ID = /(?<=vt-image-|data-id=")[^\s"'<>]+/g;
/**
 * Matches what can follow an address in HTML. If any other character follows, the text is only the beginning
 * of another file's address.
 */
const AFTER_ADDRESS = /^(?:["')<>\s]|&(?:quot|#0?39);)/;

/**
 * Replaces the address and the id of an uploaded file in HTML that can't be written anew from a block.
 * Everything else stays the same.
 */
const renameIn = (html: string, { id, url }: HeldFile, end: MediaUploadPayload): string =>
	html.replace(TAG, (tag) => {
		const address = escapeAttribute(end.mediaUrl ?? '');
		// Looks for the escaped and the plain address, as a user who types HTML may not escape it.
		const moved = [escapeAttribute(url), url].reduce(
			(text, written) =>
				text.replaceAll(written, (_, at: number) =>
					AFTER_ADDRESS.test(text.slice(at + written.length)) ? address : written,
				),
			tag,
		);
		const number = String(end.mediaServerId ?? '');
		return moved === tag ? tag : moved.replace(ID, (held) => (held === String(id) ? number : held));
	});

/**
 * Returns the block after one of its files was uploaded or given up. A damaged block is saved as the HTML
 * from which it was read, so the changes are made in this HTML too.
 */
function settleFile(block: Block, file: HeldFile, end: MediaUploadPayload): Block {
	const changes = getEndChanges(block, file, end);
	const settled = { ...block, attributes: { ...block.attributes, ...changes } };
	const source = block.__unstableBlockSource;
	if (block.isValid || !source) {
		return settled;
	}
	// The block may show a thumbnail that links to the file itself, so both addresses are replaced.
	const held = Object.keys(changes).map((key) => block.attributes[key]);
	const addresses = new Set([file.url, ...held.filter(isOnPhone)]);
	const rename = (html: string) =>
		[...addresses].reduce((text, url) => renameIn(text, { ...file, url }, end), html);
	const inComment = Object.entries(changes).filter(([key]) =>
		Object.hasOwn(source.attrs ?? {}, key),
	);
	return {
		...settled,
		originalContent: rename(block.originalContent ?? ''),
		__unstableBlockSource: {
			...source,
			attrs: source.attrs && { ...source.attrs, ...Object.fromEntries(inComment) },
			innerHTML: rename(source.innerHTML),
			innerContent: source.innerContent.map((html) => html && rename(html)),
		},
	};
}

/**
 * Updates a post that is being edited as HTML: changes the blocks with files whose upload has ended or was
 * given up, and leaves all other blocks as they are written. Calls `onEnd` with the final report about each
 * of these files.
 */
export function applyEnds(html: string, onEnd?: (end: MediaUploadPayload) => void): string {
	if (!/(?:file|content|ph):/i.test(html)) {
		return html;
	}
	// Inner blocks come first, because the HTML of a block contains theirs.
	for (const block of flattenBlocks(parse(html)).reverse()) {
		const settled = getLocalFiles(block.attributes).reduce((former, held) => {
			const end = findEnd(held);
			if (!end) return former;
			onEnd?.(end);
			return settleFile(former, held, end);
		}, block);
		if (settled === block) continue;
		const [text, next] = [block, settled].map((one) => serialize([one], { isInnerBlocks: true }));
		if (next !== text && html.includes(text!)) {
			return applyEnds(
				html.replaceAll(text!, () => next!),
				onEnd,
			);
		}
	}
	return html;
}
