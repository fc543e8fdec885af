/** The boundaries between words within a run of letters and digits, in the order in which they are applied. */
const WORD_BREAKS = [
	// The first two expressions don't split ordinals such as "2nd".
	/(?!(?:1ST|2ND|3RD|[4-9]TH)(?![a-z]))([a-z0-9])([A-Z])/g,
	/(?!(?:1st|2nd|3rd|[4-9]th)(?![a-z]))([0-9])([a-z])/g,
	/([A-Za-z])([0-9])/g,
	/([A-Z])([A-Z][a-z])/g,
];

/**
 * Returns the words of the value's text in lower case, joined by hyphens. Class names in saved posts are made
 * with this function, so its result for a given text must never change.
 */
export function kebabCase(value: unknown): string {
	const text = String(value?.toString?.() ?? '').replace(/['\u2019]/, '');
	return WORD_BREAKS.reduce((words, wordBreak) => words.replace(wordBreak, '$1 $2'), text)
		.split(/[^A-Za-z0-9]+/)
		.filter(Boolean)
		.join('-')
		.toLowerCase();
}
