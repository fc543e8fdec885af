import { expect, it } from 'vitest';
import type { Background } from '../../../styles/supports/features/background';
import {
	backgroundPositionToCoords,
	coordsToBackgroundPosition,
	getShownImage,
	getSizing,
	withImage,
	withSize,
} from './background-values';

it('converts between positions and points', () => {
	const points = [{ x: 0.5, y: 0.25 }, { y: 0 }, { x: NaN }, undefined];
	expect(points.map(coordsToBackgroundPosition)).toEqual([
		'50% 25%',
		'50% 0%',
		undefined,
		undefined,
	]);
	expect(['50% 0', '25%', 'center', undefined].map(backgroundPositionToCoords)).toEqual([
		{ x: 0.5, y: 0 },
		{ x: 0.25, y: 0.25 },
		{},
		{},
	]);
});

it('places a new picture only where it is tiled and has no place yet', () => {
	const owns = [{}, { backgroundSize: 'cover' }, { backgroundPosition: '1% 2%' }];
	expect(owns.map((own) => withImage(own, { url: 'a' }).backgroundPosition)).toEqual([
		'50% 0',
		undefined,
		'1% 2%',
	]);
});

it('shows the inherited picture unless the style has switched it off', () => {
	const inherited = { backgroundImage: { url: 'a' } };
	expect(getShownImage({}, inherited)).toEqual({ url: 'a' });
	expect(getShownImage({ backgroundImage: 'none' }, inherited)).toEqual({});
});

const placed = { backgroundPosition: '1% 2%', backgroundRepeat: 'repeat' };

it.each<[Background, size: string, expected: (string | undefined)[]]>([
	[placed, 'contain', ['contain', undefined, 'no-repeat']],
	[placed, 'cover', ['cover', undefined, undefined]],
	[{ ...placed, backgroundImage: { id: 1 } }, 'auto', ['auto', '50% 0', undefined]],
	[{ ...placed, backgroundImage: { url: 'a' } }, 'auto', ['auto', '1% 2%', undefined]],
	[{ ...placed, backgroundSize: 'auto' }, '20px', ['20px', '1% 2%', 'repeat']],
	[{ ...placed, backgroundSize: '20px' }, '', ['auto', '1% 2%', 'repeat']],
])('gives %j, which covers by default, the size %j', (own, size, expected) => {
	const sized = withSize(own, getSizing(own, {}, 'cover'), size);
	expect([sized.backgroundSize, sized.backgroundPosition, sized.backgroundRepeat]).toEqual(
		expected,
	);
});
