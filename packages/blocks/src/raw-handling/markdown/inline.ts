import type { StateInline } from 'markdown-it';

function keepAsText(state: StateInline, length: number, isSilent: boolean): true {
	if (!isSilent) state.pending += state.src.slice(state.pos, state.pos + length);
	state.pos += length;
	return true;
}

function lengthOfRun({ src, pos, posMax }: StateInline): number {
	let end = pos;
	while (end < posMax && src[end] === src[pos]) end++;
	return end - pos;
}

/** Matches the text since the last white space if it begins a path on a drive or a server. */
const BEGINS_PATH = /(?:^|[\s"'(])(?:[a-z]:|\\)\\\S*$/i;

/**
 * Keeps every backslash that doesn't protect a sign from being read as formatting, such as those in paths and
 * emoticons.
 */
export function keepBackslashes(state: StateInline, isSilent: boolean): boolean {
	const { src, pos } = state;
	if (src[pos] !== '\\') return false;
	const length = lengthOfRun(state);
	if (length > 1 || !/[*_`[\]~#|]/.test(src[pos + 1] ?? ''))
		return keepAsText(state, length, isSilent);
	const isPart =
		/[:¯]/.test(src[pos - 1] ?? '') || BEGINS_PATH.test(src.slice(Math.max(0, pos - 200), pos));
	return isPart && keepAsText(state, 2, isSilent);
}

/** The letters and digits of scripts that separate words by spaces. */
const WORD = '\\dA-Za-z\\u00c0-\\u0dff\\u1e00-\\u1fff';
const ENDS_TERM = new RegExp(`[${WORD})]`);
const BEGINS_TERM = new RegExp(`[${WORD}(]`);

/**
 * Keeps asterisks and backticks inside a word or a calculation such as "2*3*4", where they aren't formatting.
 * Markdown itself keeps only underscores there.
 */
export function keepSignsInWords(state: StateInline, isSilent: boolean): boolean {
	const { src, pos } = state;
	if ((src[pos] !== '*' && src[pos] !== '`') || !ENDS_TERM.test(src[pos - 1] ?? '')) return false;
	const length = lengthOfRun(state);
	return BEGINS_TERM.test(src[pos + length] ?? '') && keepAsText(state, length, isSilent);
}

const REST_OF_ADDRESS = /:\/\/[^\s<>"`]+/y;

/**
 * Returns the address without the punctuation that ends the sentence, and without brackets and formatting
 * around the address.
 */
function trimAddress(address: string): string {
	let unopened = address.split(')').length - address.split('(').length;
	let end = address.length;
	while (/[.,;:!?*~'\]]/.test(address[end - 1]!) || (address[end - 1] === ')' && unopened-- > 0))
		end--;
	return address.slice(0, end);
}

/** Turns a web address into a link, so that no sign in the address is read as formatting. */
export function linkAddresses(state: StateInline, isSilent: boolean): boolean {
	const { src, pos } = state;
	if (isSilent || state.linkLevel > 0 || !src.startsWith('://', pos)) return false;
	const scheme = /\bhttps?$/i.exec(src.slice(Math.max(0, pos - 6), pos))?.[0];
	REST_OF_ADDRESS.lastIndex = pos;
	const rest = scheme && state.pending.endsWith(scheme) && REST_OF_ADDRESS.exec(src)?.[0];
	if (!rest) return false;
	// An address in a shortcode stays text, as the markup of a link would become a part of the address.
	const before = src.slice(Math.max(0, pos - scheme.length - 2), pos - scheme.length);
	if (/=["']?$/.test(before) || rest.includes('[/')) {
		return keepAsText(state, rest.length, isSilent);
	}
	const address = trimAddress(scheme + rest);
	state.pending = state.pending.slice(0, -scheme.length);
	state.push('link_open', 'a', 1).attrs = [['href', address]];
	state.push('text', '', 0).content = address;
	state.push('link_close', 'a', -1);
	state.pos += address.length - scheme.length;
	return true;
}
