import removeAccents from 'remove-accents';

import type { Completer } from './types';

/** The maximal length of the text after a trigger. A longer text isn't a search for an option. */
const LONGEST = 50;

const countSpaces = (text: string) => text.match(/\s/g)?.length ?? 0;

interface Situation {
	before: string;
	after: string;
	completers: readonly Completer[];
	/** Whether the open completer has any options. */
	hasOptions: boolean;
	isBackspacing: boolean;
}

interface Found {
	completer: Completer;
	/** The text that was typed after the trigger, without accents. */
	filterValue: string;
}

/**
 * Finds the completer for the texts before and after the caret. Returns null if there is none, and undefined
 * if an open completer should stay as it is.
 */
export function findCompletion(situation: Situation): Found | null | undefined {
	const { before, after, completers, hasOptions, isBackspacing } = situation;

	let completer: Completer | undefined;
	let start = -1;
	for (const candidate of completers) {
		const index = before.lastIndexOf(candidate.triggerPrefix);
		if (index > start) {
			completer = candidate;
			start = index;
		}
	}
	if (!completer) {
		return null;
	}

	const { triggerPrefix, allowContext } = completer;
	const typed = before.slice(start + triggerPrefix.length);
	if (typed.length > LONGEST) {
		return undefined;
	}
	// Several words without a matching option are a normal sentence, unless the user is deleting them.
	const spaces = countSpaces(typed);
	if (!hasOptions && spaces > 0 && !(isBackspacing && spaces <= 2)) {
		return null;
	}
	if (allowContext && !allowContext(before.slice(0, start), after)) {
		return null;
	}
	if (/^\s|\s\s$/.test(typed)) {
		return null;
	}

	const folded = removeAccents(before);
	const end = folded.lastIndexOf(triggerPrefix);
	return { completer, filterValue: end < 0 ? '' : folded.slice(end + triggerPrefix.length) };
}
