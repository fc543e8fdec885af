import { parse, serialize } from '@veltrane/blocks';
import type { MediaUploadPayload } from '@veltrane/host';
import { escapeAttribute } from '@veltrane/markup';
import { getEndChanges } from './debts';
import { isSuccess, meetFile } from './ledger';
import { type LocalFile, filesIn } from './local-files';

const DELIMITER = /(<!--\s+\/?vt:[\s\S]*?-->)/;
const ID_IN_COMMENT = /("(?:id|mediaId)":\s*)(-?\d+|"(?:[^"\\]|\\.)*")/g;
const ID_IN_MARKUP = /(vt-image-|data-id=")([^\s"'<>]+)/g;
const TAG = /<(?:"[^"]*"|'[^']*'|[^"'<>])*>/g;
const LISTED_ID = /-?\d+|null/g;

const inComment = (url: string): string =>
	JSON.stringify(url)
		.slice(1, -1)
		.replace(/--|[<>&]/g, (found) =>
			found.replace(/./g, (letter) => `\\u00${letter.charCodeAt(0).toString(16)}`),
		);

const JSON_TEXT = /"(?:[^"\\]|\\.)*"/g;
/** What can stand behind an address in markup. Any other letter makes it that of another file. */
const AFTER_ADDRESS = /^(?:["')<>\s]|&(?:quot|#0?39);|$)/;

function isWritten(text: string, url: string): boolean {
	try {
		return JSON.parse(text) === url;
	} catch {
		return false;
	}
}

const replaceInComment = (comment: string, from: string, to: string): string =>
	comment.replace(JSON_TEXT, (text) => (isWritten(text, from) ? `"${inComment(to)}"` : text));

/** Whoever typed the address may have left its letters as they are. */
const replaceInMarkup = (markup: string, from: string, to: string): string =>
	[escapeAttribute(from), from].reduce(
		(text, written) =>
			text
				.split(written)
				.reduce(
					(before, after) =>
						before + (AFTER_ADDRESS.test(after) ? escapeAttribute(to) : written) + after,
				),
		markup,
	);

/** For each piece of a text that is split at its delimiters, the piece that opens its block. */
function getOwners(pieces: readonly string[]): number[] {
	const open: number[] = [];
	return pieces.map((piece, index) => {
		if (index % 2 === 0) {
			return open.at(-1) ?? index;
		}
		if (/^<!--\s+\//.test(piece)) {
			return open.pop() ?? index;
		}
		if (!piece.endsWith('/-->')) {
			open.push(index);
		}
		return index;
	});
}

/** The text of a block, written anew if the end of an upload changes more in it than was replaced in its text. */
function withEndChanges(text: string, file: LocalFile, end: MediaUploadPayload): string {
	const [block] = parse(text);
	if (!block?.isValid) {
		return text;
	}
	const changes = getEndChanges(block, file, end);
	return Object.entries(changes).some(([key, value]) => value !== block.attributes[key])
		? serialize({ ...block, attributes: { ...block.attributes, ...changes } })
		: text;
}

function applyEnd(html: string, file: LocalFile, end: MediaUploadPayload): string {
	const pieces = html.split(DELIMITER);
	const owners = getOwners(pieces);
	const address = end.mediaUrl ?? '';
	// Elsewhere the same number is that of a picture of the site.
	const names = [String(file.id), `"${inComment(String(file.id))}"`];
	const renumber = (id: string) => (names.includes(id) ? String(end.mediaServerId) : id);
	const renumberAll = (text: string, ids: RegExp) =>
		text.replace(ids, (_, before: string, id: string) => before + renumber(id));
	const addressed = pieces.map((piece, index) =>
		index % 2
			? replaceInComment(piece, file.url, address)
			: piece.replace(TAG, (tag) => {
					const given = replaceInMarkup(tag, file.url, address);
					return given === tag ? tag : renumberAll(given, ID_IN_MARKUP);
				}),
	);
	const holders = new Set(owners.filter((_, index) => addressed[index] !== pieces[index]));
	const withIds = (piece: string, index: number) => {
		if (index % 2 === 0 || !holders.has(index)) {
			return piece;
		}
		const markup = addressed
			.filter((_, other) => other % 2 === 0 && owners[other] === index)
			.join('');
		const shown = [...markup.matchAll(/data-id="(?:(-?\d+)|[^"]*)"/g)].map(
			([, id]) => id ?? 'null',
		);
		return renumberAll(piece, ID_IN_COMMENT).replace(/"ids":\s*\[[^\]]*\]/, (ids) => {
			const isSameList = ids.match(LISTED_ID)?.length === shown.length;
			return ids.replace(LISTED_ID, (id) => (isSameList ? shown.shift()! : renumber(id)));
		});
	};
	// How a block is written without a file that was given up, or without its number, only its type knows.
	const given = isSuccess(end) && end.mediaServerId ? addressed.map(withIds) : pieces;
	// The innermost first: a block's text takes the place of all its pieces.
	for (const first of [...holders].sort((one, other) => other - one)) {
		const after = owners.lastIndexOf(first) + 1;
		const text = given.slice(first, after).join('');
		given.fill('', first, after)[first] = withEndChanges(text, file, end);
	}
	return given.join('');
}

/**
 * A post that is being typed as text, with what the ends of its uploads make of the blocks that hold their files.
 * `onEnd` is told of each. No other block of it changes.
 */
export function applyEnds(html: string, onEnd?: (end: MediaUploadPayload) => void): string {
	if (!/(?:file|content|ph):/i.test(html)) {
		return html;
	}
	return filesIn(parse(html)).reduce((text, { id, url }) => {
		const end = id && meetFile({ id, url });
		if (!end) {
			return text;
		}
		onEnd?.(end);
		return applyEnd(text, { id, url }, end);
	}, html);
}
