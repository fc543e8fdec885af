import { expect, test } from 'vitest';
import { getActiveStyle, getRenderedStyles, replaceActiveStyle } from './style-class';

const rounded = { name: 'rounded', label: 'Rounded' };
const styles = getRenderedStyles([rounded]);
const [normal] = styles;

test('a type without a default style gets one, and a type without styles none', () => {
	expect(styles.map(({ name }) => name)).toEqual(['default', 'rounded']);
	expect(getRenderedStyles(styles)).toBe(styles);
	expect(getRenderedStyles()).toEqual([]);
});

test.each([
	['foo is-style-rounded bar', rounded, normal!, 'foo bar is-style-default'],
	['', normal, rounded, 'is-style-rounded'],
	['is-style-rounded', rounded, rounded, 'is-style-rounded'],
	['is-style-of-a-theme', normal, rounded, 'is-style-of-a-theme is-style-rounded'],
])('“%s” changes its style', (className, active, chosen, expected) => {
	expect(getActiveStyle(styles, className)).toBe(active);
	expect(replaceActiveStyle(className, active, chosen)).toBe(expected);
});
