import removeAccents from 'remove-accents';

import type { Completer } from './types';

/** More than this after a trigger isn't the search for an option. */
const LONGEST = 50;

const countSpaces = (text: string) => text.match(/\s/g)?.length ?? 0;

interface Situation {
	before: string;
	after: string;
	completers: readonly Completer[];
	/** Whether the open completion offers anything. */
	hasOptions: boolean;
	isBackspacing: boolean;
}

interface Found {
	completer: Completer;
	/** What was typed after the trigger, without accents. */
	filterValue: string;
}

/**
 * The completion that the texts before and after the caret ask for; null when there is none, nothing
 * when an open one is to stay as it is.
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
	// Words that match nothing are a sentence, unless they are being taken back.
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
