import type { BlockLayout } from '../block-list/block-list-context';

export type Edge = 'top' | 'bottom' | 'left' | 'right';

interface Point {
	x: number;
	y: number;
}

/** The edges of a rectangle, as in a `DOMRect`. */
type Rect = Readonly<Record<Edge, number>>;

const limit = (value: number, from: number, to: number) => Math.max(from, Math.min(value, to));

/** Returns the distance between a point and an edge of a rectangle. */
export function getDistanceFromPointToEdge({ x, y }: Point, rect: Rect, edge: Edge): number {
	const isUpright = edge === 'left' || edge === 'right';
	return isUpright
		? Math.hypot(x - rect[edge], y - limit(y, rect.top, rect.bottom))
		: Math.hypot(x - limit(x, rect.left, rect.right), y - rect[edge]);
}

const EDGES: readonly Edge[] = ['top', 'bottom', 'left', 'right'];

/** Returns the edge that is nearest to the point, and its distance. Of equally near edges, the first counts. */
export function getDistanceToNearestEdge(
	point: Point,
	rect: Rect,
	edges = EDGES,
): readonly [distance: number, edge: Edge] {
	const distances = edges.map((edge) => getDistanceFromPointToEdge(point, rect, edge));
	const least = Math.min(...distances);
	return [least, edges[distances.indexOf(least)]!];
}

export const isPointWithinTopAndBottomBoundariesOfRect = ({ y }: Point, rect: Rect): boolean =>
	y >= rect.top && y <= rect.bottom;

export const isPointContainedByRect = (point: Point, rect: Rect): boolean =>
	point.x >= rect.left &&
	point.x <= rect.right &&
	isPointWithinTopAndBottomBoundariesOfRect(point, rect);

/** Returns the edges of a block beside which another block can be inserted, in a list of this orientation. */
export const getEdgesOf = (orientation?: 'horizontal' | 'vertical'): readonly Edge[] =>
	orientation === 'horizontal' ? ['left', 'right'] : ['top', 'bottom'];

/** Whether a block that is inserted at this edge follows the other block. */
export const isEndEdge = (edge: Edge, isRTL = false): boolean =>
	edge === 'bottom' || edge === (isRTL ? 'left' : 'right');

/**
 * Returns the index in a list that is nearest to the point, or undefined without layouts. If only some blocks
 * of the list have layouts, `getBlockIndex` has to return their index in the list.
 */
export function getNearestBlockIndex(
	layouts: readonly BlockLayout[],
	position: Point,
	orientation?: 'horizontal' | 'vertical',
	isRTL?: boolean,
	getBlockIndex = (_clientId: string, place: number): number => place,
): number | undefined {
	let least = Infinity;
	let nearest: number | undefined;
	for (const [place, { clientId, x, y, width, height }] of layouts.entries()) {
		const rect = { left: x, top: y, right: x + width, bottom: y + height };
		const [distance, edge] = getDistanceToNearestEdge(position, rect, getEdgesOf(orientation));
		if (distance < least) {
			least = distance;
			nearest = getBlockIndex(clientId, place) + Number(isEndEdge(edge, isRTL));
		}
	}
	return nearest;
}
