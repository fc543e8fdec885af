import { setLocaleData } from '@veltrane/i18n';
import { afterEach, expect, it } from 'vitest';

import { getOptimalTextColor, getOptimalTextShade, rgba } from './colors';
import { boxSizingReset, breakpoint, font, rtl } from './index';
import { convertLTRToRTL } from './rtl';
import { space } from './space';

const RTL = { 'text direction\u0004ltr': ['rtl'] };

afterEach(() => setLocaleData({ 'text direction\u0004ltr': ['ltr'] }));

it.each([
	[2, 'calc(4px * 2)'],
	['2', 'calc(4px * 2)'],
	[0, '0'],
	['', '0'],
	['1em', '1em'],
	[undefined, undefined],
	[null, undefined],
])('spaces %o as %o', (value, expected) => {
	expect(space(value)).toBe(expected);
});

it('mirrors the names of styles, one pair of words each', () => {
	const styles = {
		'margin-left': 1,
		paddingRight: 2,
		left: 3,
		right: 4,
		top: 5,
		borderTopLeftRadius: 6,
	};
	expect(convertLTRToRTL(styles)).toEqual({
		'margin-right': 1,
		paddingLeft: 2,
		right: 3,
		left: 4,
		top: 5,
		borderTopRightRadius: 6,
	});
});

it('follows the direction of the locale whenever its styles are asked for', () => {
	const mirrored = rtl({ marginLeft: '4px' });
	const own = rtl({ marginLeft: '4px' }, { marginLeft: '8px' });
	expect([mirrored(), own(), rtl.watch()]).toEqual(['margin-left:4px;', 'margin-left:4px;', false]);
	setLocaleData(RTL);
	expect([mirrored(), own(), rtl.watch()]).toEqual(['margin-right:4px;', 'margin-left:8px;', true]);
});

it.each([
	['#fff', '#000000', 'dark'],
	['navy', '#ffffff', 'light'],
	['var(--unknown)', '#ffffff', 'light'],
	[undefined, '#ffffff', 'light'],
])('writes on %s in %s', (background, color, shade) => {
	expect(getOptimalTextColor(background)).toBe(color);
	expect(getOptimalTextShade(background)).toBe(shade);
});

it('answers for fonts, pages and colours', () => {
	expect([font('default.fontSize'), font('missing')]).toEqual(['13px', '']);
	expect(breakpoint('medium')).toBe('@media (min-width: 782px)');
	expect(boxSizingReset).toContain('inherit');
	expect(rgba('#000', 0.5)).toBe('rgba(0, 0, 0, 0.5)');
});
