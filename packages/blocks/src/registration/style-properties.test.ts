import { expect, it } from 'vitest';

import { __EXPERIMENTAL_STYLE_PROPERTY } from './style-properties';

it('lists the style properties in the order in which they are walked', () => {
	const names = Object.keys(__EXPERIMENTAL_STYLE_PROPERTY);
	expect(names).toHaveLength(47);
	expect([0, 11, 12, 23, 24, 46].map((index) => names[index])).toEqual([
		'--vt--style--color--link',
		'borderWidth',
		'borderTopColor',
		'borderLeftWidth',
		'color',
		'--vt--style--root--padding',
	]);
	const having = (flag: 'requiresOptOut' | 'rootOnly') =>
		names.filter((name) => __EXPERIMENTAL_STYLE_PROPERTY[name]![flag]);
	expect(having('requiresOptOut')).toEqual(['backgroundColor', 'color']);
	expect(having('rootOnly')).toEqual(['--vt--style--root--padding']);
	expect(__EXPERIMENTAL_STYLE_PROPERTY.borderLeftStyle).toEqual({
		value: ['border', 'left', 'style'],
		support: ['__experimentalBorder', 'style'],
		useEngine: true,
	});
});
