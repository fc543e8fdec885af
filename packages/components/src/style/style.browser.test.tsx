import { installHost } from '@veltrane/host';
import { colord, extend } from 'colord';
import a11y from 'colord/plugins/a11y';
import { Text } from 'react-native';
import { expect, it } from 'vitest';

import { draw, page } from '../testing';
import { colors, createStyles } from './index';

extend([a11y]);

it.each(['light', 'dark'] as const)('has colours that can be read in the %s scheme', (scheme) => {
	// The contrast that accessibility requires: 4.5 for small text, 3 for large text, icons and the borders
	// of fields.
	const ratios = { text: 4.5, secondaryText: 4.5, danger: 3, accent: 3, field: 3 } as const;
	for (const under of ['background', 'surface', 'well'] as const) {
		for (const [role, ratio] of Object.entries(ratios)) {
			const color = colord(colors[scheme][role as keyof typeof ratios]);
			expect(color.contrast(colors[scheme][under]), `${role} on ${under}`).toBeGreaterThan(ratio);
		}
	}
});

it.each(['light', 'dark'] as const)(
	'has words to press that can be read on %s sheets',
	(scheme) => {
		const { accent, danger, surface } = colors[scheme];
		for (const color of [accent, danger]) {
			expect(colord(color).contrast(surface), color).toBeGreaterThanOrEqual(4.5);
		}
	},
);

it('makes styles once a scheme and follows the preferred one', async () => {
	const host = installHost({});
	let made = 0;
	const useStyles = createStyles(({ text }) => {
		made++;
		return { label: { color: text } };
	});
	const seen = new Set<object>();
	function Label() {
		const { label } = useStyles();
		seen.add(label);
		return <Text style={label}>label</Text>;
	}
	const colorOf = () => colord(getComputedStyle(page.querySelector('div')!).color).toHex();
	await draw([<Label key="a" />, <Label key="b" />]);
	expect(colorOf()).toBe(colors.light.text);
	host.emit('preferredColorScheme', { isPreferredColorSchemeDark: true });
	await expect.poll(colorOf).toBe('#ffffff');
	host.emit('preferredColorScheme', { isPreferredColorSchemeDark: false });
	await expect.poll(colorOf).toBe(colors.light.text);
	expect([made, seen.size]).toEqual([2, 2]);
});
