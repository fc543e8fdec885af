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
/** What can stand behind an address. Any other letter makes it that of another file. */
const AFTER_ADDRESS = /^(?:["')<>\s]|&(?:quot|#0?39);)/;

/** Markup that no type knows how to write: only what names the file changes in it. */
const renameIn = (html: string, { id, url }: HeldFile, end: MediaUploadPayload): string =>
	html.replace(TAG, (tag) => {
		const address = escapeAttribute(end.mediaUrl ?? '');
		// Whoever typed the address may have left its letters as they are.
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

/** The block once a file of it is on the site, or was given up. A damaged one is still written as it was read. */
function settleFile(block: Block, file: HeldFile, end: MediaUploadPayload): Block {
	const changes = getEndChanges(block, file, end);
	const settled = { ...block, attributes: { ...block.attributes, ...changes } };
	const source = block.__unstableBlockSource;
	if (block.isValid || !source) {
		return settled;
	}
	// It may show a thumbnail, and lead to the file itself.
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
 * A post that is being typed as text, with what the ends of its uploads make of the blocks that hold their files.
 * `onEnd` is told of each. No other block of it changes.
 */
export function applyEnds(html: string, onEnd?: (end: MediaUploadPayload) => void): string {
	if (!/(?:file|content|ph):/i.test(html)) {
		return html;
	}
	// The innermost first: the text of a block holds that of those in it.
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
