/** A replacement of every match, or of the first match only if the pattern isn't global. */
export type Step = readonly [pattern: RegExp, replacement: string];

export function apply(text: string, steps: readonly Step[]): string {
	return steps.reduce(
		(changed, [pattern, replacement]) => changed.replace(pattern, replacement),
		text,
	);
}

/**
 * Matches optional white space before the rest of a pattern, but only from the beginning of that white space.
 * If each blank could begin a match, a long run of blanks would take quadratic time.
 */
export const BLANKS = '(?:(?<!\\s)\\s+)?';

export const pattern = (source: string, flags = 'g') => new RegExp(source, flags);
