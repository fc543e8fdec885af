/** A change of every match, or of the first one where the pattern isn't global. */
export type Step = readonly [pattern: RegExp, replacement: string];

export function apply(text: string, steps: readonly Step[]): string {
	return steps.reduce(
		(changed, [pattern, replacement]) => changed.replace(pattern, replacement),
		text,
	);
}

/**
 * White space in front of a match, looked for only where it begins: looked for at each of its
 * blanks, a long run would cost the square of its length.
 */
export const BLANKS = '(?:(?<!\\s)\\s+)?';

export const pattern = (source: string, flags = 'g') => new RegExp(source, flags);
