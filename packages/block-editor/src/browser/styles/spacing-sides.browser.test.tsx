import { expect, test } from 'vitest';
import {
	getPresetValueFromCustomValue,
	getSliderValueFromPreset,
} from '../../styles/supports/presets/spacing';
import { ALL_SIDES, getAllRawValue, getInitialView, getSupportedMenuItems } from './spacing-sides';

test.each([
	[{}, ['top', 'bottom'], 'axial'],
	[{}, ['top'], 'top'],
	[{ top: '1px', bottom: '1px' }, ALL_SIDES, 'axial'],
	[{ left: '1px' }, ALL_SIDES, 'left'],
	[{ top: '1px', bottom: '2px' }, ALL_SIDES, 'custom'],
])('%j of the sides %j opens as %s', (values, sides, view) => {
	expect(getInitialView(values, sides)).toBe(view);
});

test('offers the views that the sides allow', () => {
	expect(Object.keys(getSupportedMenuItems(ALL_SIDES))).toEqual(['axial', ...ALL_SIDES, 'custom']);
	expect(getSupportedMenuItems(['horizontal'])).toMatchObject({ axial: { label: 'Horizontal' } });
	expect(getAllRawValue({ top: 'a', right: 'b', bottom: 'a', left: 'b' })).toBe('b');
});

test("finds a length among the theme's sizes", () => {
	const sizes = [
		{ slug: '0', size: 0 },
		{ slug: 40, size: 16 },
	];
	const reference = getPresetValueFromCustomValue('16', sizes);
	expect(reference).toBe('var:preset|spacing|40');
	const places = [reference, '0px', '12px'].map((value) => getSliderValueFromPreset(value, sizes));
	expect(places).toEqual([1, 0, NaN]);
});
