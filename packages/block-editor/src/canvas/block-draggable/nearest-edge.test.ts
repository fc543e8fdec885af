import { expect, it } from 'vitest';
import {
	getDistanceFromPointToEdge,
	getDistanceToNearestEdge,
	getNearestBlockIndex,
	isPointContainedByRect,
} from './nearest-edge';

const rect = { left: 10, right: 50, top: 20, bottom: 40 };

it('measures from a point to the nearest part of an edge', () => {
	const distance = (x: number, y: number) =>
		(['top', 'bottom', 'left', 'right'] as const).map((edge) =>
			getDistanceFromPointToEdge({ x, y }, rect, edge),
		);
	expect(distance(30, 25)).toEqual([5, 15, 20, 20]);
	expect(distance(53, 16)).toEqual([5, Math.hypot(3, 24), Math.hypot(43, 4), 5]);
	expect(getDistanceToNearestEdge({ x: 30, y: 30 }, rect)).toEqual([10, 'top']);
	expect(getDistanceToNearestEdge({ x: 30, y: 30 }, rect, ['right', 'left'])).toEqual([
		20,
		'right',
	]);
});

it('tells what lies in a block, its edges included', () => {
	const inside = [
		[10, 20],
		[50, 40],
		[9, 30],
		[30, 41],
	].map(([x, y]) => isPointContainedByRect({ x: x!, y: y! }, rect));
	expect(inside).toEqual([true, true, false, false]);
});

const row = [0, 100, 200].map((x) => ({
	clientId: `${x}`,
	rootClientId: 'row',
	x,
	y: 0,
	width: 90,
	height: 40,
}));

it.each([
	['at the start of a block', 110, false, 1],
	['at its end', 180, false, 2],
	['right of the last', 400, false, 3],
	['at the right of a block where lines run leftwards', 180, true, 1],
	['at its left there', 110, true, 2],
])('finds the place in a row %s', (_, x, isRTL, index) => {
	expect(getNearestBlockIndex(row, { x, y: 30 }, 'horizontal', isRTL)).toBe(index);
});
