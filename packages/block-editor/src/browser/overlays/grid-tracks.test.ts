import { expect, test } from 'vitest';
import { getGridTracks, getSpan } from './grid-tracks';

test.each([
	['the nearer end', 0, 156, 2],
	['the earlier end when half-way', 0, 155, 1],
	['tracks of any size', 110, 260, 2],
	['the nearer start', 50, 270, 3],
	['one track when it is dragged to nothing', 110, 120, 1],
])('a dragged item takes %s', (_name, start, end, span) => {
	expect(getSpan(getGridTracks('100px 100px 50px', 10), { start, end })).toBe(span);
});
