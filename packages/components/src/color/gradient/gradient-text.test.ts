import { describe, expect, it } from 'vitest';

import { getColorLocations, getGradientAngle, getGradientColorGroup } from './color-stops';
import {
	DEFAULT_GRADIENT,
	getGradientAstWithDefault,
	getGradientType,
	serializeGradient,
} from './gradient-text';

it.each([
	['linear-gradient(#fff, #000)', 'linear-gradient'],
	['linear-gradient(#fff, #000), radial-gradient(red, blue)', 'radial-gradient'],
	['#fff', false],
	[undefined, false],
])('tells what kind %s is', (text, type) => {
	expect(getGradientType(text)).toBe(type);
});

it.each([
	['linear-gradient(135deg, red, blue)', 135],
	['linear-gradient(to right top, red, blue)', 45],
	['linear-gradient(to  right, red, blue)', undefined],
	['linear-gradient(hsl(120deg 50% 50%), blue)', 180],
	['linear-gradient(-45deg, red, blue)', 180],
	['radial-gradient(red, blue)', 180],
])('draws %s at %s degrees', (text, angle) => {
	expect(getGradientAngle(text)).toBe(angle);
});

it.each([
	[
		'linear-gradient(135deg,rgba(6, 147, 227, 1) 0%,rgb(155,81,224) 100%)',
		['rgba(6,147,227,1)', 'rgb(155,81,224)'],
		[0, 1],
	],
	['linear-gradient(#fff 70%, rgba(255, 255, 255, 0))', ['#fff', 'rgba(255,255,255,0)'], [0.7, 1]],
	['linear-gradient(to right, tomato, hsl(9 9% 9%), #000)', 3, [0, 0.5, 1]],
	['linear-gradient(red 0% 50%, blue 50%)', ['red', 'red', 'blue'], [0, 0.5, 0.5]],
	['linear-gradient(red, 30%, blue)', ['red', 'blue'], [0, 1]],
	['radial-gradient(circle at 10% 10%, red 20px, blue)', ['red', 'blue'], [NaN, 1]],
	['linear-gradient(red, blue), linear-gradient(lime, cyan)', 4, [0, 1, 0, 1]],
	['linear-gradient(red)', ['red'], [0]],
	['linear-gradient(red, blue', [], []],
])('reads the colours of %s', (text, colors, locations) => {
	const group = getGradientColorGroup(text);
	const drawn = group.map(([color]) => color);
	expect(typeof colors === 'number' ? drawn.length : drawn).toEqual(colors);
	expect(getColorLocations(group)).toEqual(locations);
});

describe('a gradient taken apart', () => {
	it.each([
		DEFAULT_GRADIENT,
		'linear-gradient(var(--a, rgb(1, 2, 3)) 0% 10%, 30%, color-mix(in srgb, red, blue))',
		'radial-gradient(circle at 20% 30%, red, blue 4px)',
		'repeating-linear-gradient(360deg, red, blue 10%)',
	])('is put together as it was: %s', (text) => {
		expect(serializeGradient(getGradientAstWithDefault(text).gradientAST)).toBe(text);
	});

	it.each([
		['linear-gradient(to left, red, blue)', '270'],
		['linear-gradient(-0.125turn, red, blue)', '315'],
		['linear-gradient(red, blue)', undefined],
		['#fff', '135'],
		[undefined, '135'],
	])('has its angle in degrees: %s', (text, angle) => {
		expect(getGradientAstWithDefault(text).gradientAST.orientation?.value).toBe(angle);
	});
});
