/*
 * Pins the class names that saved posts carry for presets, and the undefined that an empty or
 * missing slug or context gives.
 */
import { expect, it } from 'vitest';
import { getColorClassName, getFontSizeClass, getGradientClass } from '../index';

// Digits are split off in kebab case, so accent1 gives accent-1, but a gradient's slug stays as
// stored.
it.each([
	[getColorClassName('background-color', 'vivid-red'), 'has-vivid-red-background-color'],
	[getColorClassName('color', 'accent1'), 'has-accent-1-color'],
	[getColorClassName('color', "it's"), 'has-its-color'],
	[getColorClassName('color', ''), undefined],
	[getColorClassName('', 'vivid-red'), undefined],
	[getFontSizeClass('xLarge2'), 'has-x-large-2-font-size'],
	[getFontSizeClass(''), undefined],
	[getGradientClass('coolToWarm2'), 'has-coolToWarm2-gradient-background'],
	[getGradientClass(undefined), undefined],
])('names a preset as saved posts do: %s', (className, expected) => {
	expect(className).toBe(expected);
});
