const GRID_BASE = '4px';

const isMargin = (value: string) =>
	typeof CSS !== 'undefined' && typeof CSS.supports === 'function' && CSS.supports('margin', value);

/** Converts a number to that many steps of the grid. A CSS length is returned unchanged. */
export function space(value?: string | number | null): string | undefined {
	if (value === undefined || value === null) {
		return undefined;
	}
	if (!value) {
		return '0';
	}
	const text = String(value);
	return Number.isNaN(Number(value)) || isMargin(text) ? text : `calc(${GRID_BASE} * ${text})`;
}
