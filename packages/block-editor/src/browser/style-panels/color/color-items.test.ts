/*
 * Checks which tabs the choices leave, what a reset removes and keeps, and when a value is stored
 * as a reference to a preset.
 */
import { expect, it } from 'vitest';
import { cleanEmptyObject } from '../../../styles/supports/clean-empty-object';
import { toReference } from '../style-values';
import { type ColorChoices, getColorItems, withoutColors } from './color-items';

/**
 * Allows both kinds of value but no subject, so each case names just what it changes.
 */
const NONE: ColorChoices = {
	colors: true,
	gradients: true,
	text: false,
	background: false,
	link: false,
	caption: false,
	button: false,
	heading: false,
};

it.each<[Partial<ColorChoices>, string[]]>([
	[{ text: true, link: true }, ['Text: Text', 'Link: Default,Hover']],
	[{ caption: true, button: true }, ['Captions: Text', 'Button: Text,Background,Gradient']],
	[{ background: true, button: true, colors: false }, ['Background: Gradient', 'Button: Gradient']],
	[{ background: true, gradients: false }, ['Background: Color']],
])('offers the tabs that %j leaves', (choices, expected) => {
	const items = getColorItems({ ...NONE, ...choices });
	expect(
		items.map(({ label, tabs }) => `${label}: ${tabs.map((tab) => tab.label).join()}`),
	).toEqual(expected);
});

it('resets all colours, and nothing else of the elements', () => {
	const color = { text: 'red' };
	const kept = { typography: { fontSize: '1em' } };
	const elements = { link: { color, ':hover': { color }, ...kept }, h6: { color, ...kept } };
	// The reset leaves empty objects and undefined values behind, which are cleaned up before the
	// comparison.
	expect(cleanEmptyObject(withoutColors({ color, elements, ...kept }))).toEqual({
		elements: { link: kept, h6: kept },
		...kept,
	});
	const duotone = ['#000', '#fff'];
	expect(withoutColors({ color: { ...color, duotone } }).color).toEqual({ duotone });
});

// 'blue' belongs to "sea" and "mine", and the first is taken. 'tan' is the theme's "sand", but the
// custom "sand" is gold, so a reference by that slug would change the colour and the plain value
// is kept.
it('refers to the first preset of a value, but not by a slug that leads to another', () => {
	const preset = (slug: string, color: string) => ({ name: slug, slug, color });
	const theme = [preset('sea', 'blue'), preset('sand', 'tan')];
	const custom = [preset('mine', 'blue'), preset('sand', 'gold')];
	const settings = { color: { palette: { theme, custom } } };
	expect(
		['blue', 'tan', undefined].map((color) =>
			toReference(settings, 'color', [...theme, ...custom], color),
		),
	).toEqual(['var:preset|color|sea', 'tan', undefined]);
});
