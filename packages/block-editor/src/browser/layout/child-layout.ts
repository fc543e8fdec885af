import type { CSSProperties } from 'react';
import type { Layout } from '../../styles/layout';
import { boundTracks } from '../../styles/layout/grid';

/** The size and the position of a block in the row or grid that contains it. */
interface ChildLayout {
	selfStretch?: string;
	flexSize?: string | null;
	columnStart?: number | string;
	columnSpan?: number | string;
	rowStart?: number | string;
	rowSpan?: number | string;
}

const toLines = (start?: number | string, span?: number | string) =>
	[start && boundTracks(start), span && `span ${boundTracks(span)}`].filter(Boolean).join(' / ') ||
	undefined;

/** Returns the CSS for a block's own size and position in a container with this layout. */
export function getChildLayoutStyle(
	own: ChildLayout | null | undefined,
	{ type }: Layout,
): CSSProperties | undefined {
	if (own && type === 'grid') {
		return {
			gridColumn: toLines(own.columnStart, own.columnSpan),
			gridRow: toLines(own.rowStart, own.rowSpan),
		};
	}
	if (!own || type !== 'flex') return undefined;
	if (own.selfStretch === 'fill') return { flexGrow: 1 };
	return own.selfStretch === 'fixed' && own.flexSize ? { flexBasis: own.flexSize } : undefined;
}
