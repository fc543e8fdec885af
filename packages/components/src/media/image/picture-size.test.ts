import { expect, it } from 'vitest';

import { getBoxWidth, getImageWithFocalPointStyles } from './picture-size';

const container = { width: 400, height: 300 };
const wide = { width: 2000, height: 1000 };
const narrow = { width: 300, height: 200 };

it.each([
	['fills its container when it is large', {}, wide, '100%'],
	['is never blown up by itself', {}, narrow, 300],
	['is as wide as asked', { width: 200 }, wide, 200],
	['is no wider than there is room', { width: 500 }, wide, '100%'],
	['is blown up when asked', { width: '100%' }, narrow, '100%'],
	['fills its container when cut or fitted', { resizeMode: 'cover', width: 200 }, narrow, '100%'],
] as const)('a picture %s', (_, layout, image, width) => {
	expect(getBoxWidth(layout, image, container)).toBe(width);
});

const frame = { width: 300, height: 200 };
const across = { width: 1200, height: 400 };
const down = { width: 600, height: 800 };

it.each([
	[across, { x: 0.5, y: 0.5 }, { left: -150 }],
	[across, { x: 0, y: 0.5 }, { left: 0 }],
	[across, { x: '1.00', y: 0.5 }, { left: -300 }],
	[down, { x: 0.5, y: '0.25' }, { top: 0 }],
	[down, { x: 0.5, y: 0.75 }, { top: -200 }],
	[{ width: 600, height: 400 }, { x: 1, y: 1 }, {}],
])('a picture of %o keeps %o in view', (image, focalPoint, place) => {
	const style = getImageWithFocalPointStyles(focalPoint, frame, image);
	expect(style).toEqual({ resizeMode: 'stretch', ...place });
});
