const ROOT_SIZE = 16;

/**
 * Converts a line height to a factor of the font size, which is in pixels. Returns nothing for values that
 * only CSS can compute.
 */
export function toLineHeightFactor(
	value: string | number | undefined,
	fontSize = ROOT_SIZE,
): number | undefined {
	const [, amount, unit = ''] = /^([\d.]+)(em|rem|%|px)?$/.exec(String(value).trim()) ?? [];
	/** How many of each unit make up one font size. */
	const units: Record<string, number> = {
		'': 1,
		em: 1,
		rem: fontSize / ROOT_SIZE,
		'%': 100,
		px: fontSize,
	};
	const factor = Number(amount) / units[unit]!;
	return Number.isNaN(factor) ? undefined : factor;
}
