import { toDeclarations } from '@veltrane/style-rules';
import { __experimentalGetGapCSSValue as getGapCSSValue } from '@veltrane/block-editor/browser';

export type BlockGap = string | { top?: string; left?: string } | undefined;

const DEFAULT_GAP =
	'var( --vt--style--gallery-gap-default, var( --gallery-block--gutter-size, var( --vt--style--block-gap, 0.5em ) ) )';

/** Returns the gaps between the rows and between the columns of a gallery, as CSS lengths. */
export function getGaps(blockGap: BlockGap): { row: string; column: string } {
	const { top, left } =
		typeof blockGap === 'string' ? { top: blockGap, left: blockGap } : (blockGap ?? {});
	return { row: getGapCSSValue(top) || DEFAULT_GAP, column: getGapCSSValue(left) || DEFAULT_GAP };
}

export function getGapRule(blockGap: BlockGap, clientId: string): string {
	const { row, column } = getGaps(blockGap);
	// Themes calculate with this length, for which a 0 needs a unit.
	const length = column === '0' ? '0px' : column;
	const gap = row === column ? row : `${row} ${column}`;
	const declarations = toDeclarations([
		['--vt--style--unstable-gallery-gap', length],
		['gap', gap],
	]);
	return `#block-${clientId}{${declarations.join(';')}}`;
}
