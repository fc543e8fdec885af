import { WORDS, findWords } from './same-blocks';
import { type ListParts, hasWords } from './shared-list';
import type { Dated } from './shared-text';

/** The text as if some words had never been there. */
function omitFromText(html: string, isLeftOut: (word: string) => boolean): string {
	const omit = (piece: string) => {
		if (piece[0] === '<') return piece;
		const rest = piece.replace(WORDS, (word) => (isLeftOut(word) ? '' : word));
		// What stands at a word goes with it.
		return rest === piece || findWords(rest).size > 0 ? rest : '';
	};
	return html.replace(/<[^>]*>|\s?[^\s<]+/g, omit);
}

/** The parts as if some words had never been there: nobody seems to have deleted them then. */
export const omitWords = (parts: ListParts, isLeftOut: (word: string) => boolean): ListParts =>
	Object.fromEntries(
		Object.entries(parts).map(([entry, value]) => [
			entry,
			hasWords(entry) ? omitFromText(value as string, isLeftOut) : value,
		]),
	);

/**
 * Of the new words of a version, those that somebody who has saved without them hasn't heard of: the others they have
 * deleted. Nothing if they may not know the version at all.
 */
export function findUnheard(
	news: readonly string[],
	there: ReadonlySet<string>,
	dates: ReadonlyMap<string, Dated>,
): Set<string> | undefined {
	const found = news.flatMap((word) => (there.has(word) && dates.get(word)) || []);
	// Who has a word has heard of all that its author wrote before.
	const heard = new Map<number, number>();
	for (const { author, count } of found) {
		heard.set(author, Math.max(count, heard.get(author) ?? 0));
	}
	const missing = news.filter((word) => !there.has(word));
	const unheard = missing.filter((word) => {
		const { author = 0, count = 0 } = dates.get(word) ?? {};
		return count >= (heard.get(author) ?? 0);
	});
	// They can have written some of the same words themselves.
	const isKnown = missing.length * 3 <= news.length && unheard.length < missing.length;
	return isKnown || missing.length === 0 ? new Set(unheard) : undefined;
}
