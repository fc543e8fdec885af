import { Platform } from 'react-native';
import { afterEach, expect, it, vi } from 'vitest';
import { page as browser, userEvent } from 'vitest/browser';

import { colorsUtils } from '../color-kinds';
import { draw, page } from '../../testing';
import { ColorPalette } from './index';
import type { ColorPaletteProps } from './index';

const RED = '#ff0000';
const GRADIENT = 'linear-gradient(red, blue)';
const OWN = 'radial-gradient(red, blue)';
const [colorSegment, gradientSegment] = colorsUtils.segments;
const red = { name: 'Red', color: RED };
const blue = { name: 'Blue', color: '#0000ff' };

const open = (props: Partial<ColorPaletteProps>) =>
	draw(
		<ColorPalette
			defaultSettings={{
				colors: [red, red, { name: 'Unnamed', color: '#ffffff' }],
				allColors: [red, blue],
				gradients: [{ name: 'Fire', gradient: GRADIENT }],
				allGradients: [{ name: 'Fire', gradient: GRADIENT }],
			}}
			setColor={() => {}}
			shouldEnableBottomSheetScroll={() => {}}
			enableCustomColor
			currentSegment={colorSegment}
			isGradientColor={colorsUtils.isGradient(props.activeColor)}
			{...props}
		/>,
	);
const buttons = () =>
	browser
		.getByRole('button')
		.elements()
		.map((button) => `${button.ariaPressed === 'true' ? '* ' : ''}${button.ariaLabel}`);
const UNNAMED = 'Unlabeled color. #ffffff';

afterEach(() => vi.restoreAllMocks());

it.each<[string, Partial<ColorPaletteProps>, string[]]>([
	['nothing', {}, ['Red', UNNAMED, 'Custom']],
	['one of its colours', { activeColor: RED }, ['* Red', UNNAMED, 'Custom']],
	['a colour of another row', { activeColor: '#0000ff' }, ['Red', UNNAMED, 'Custom']],
	['a colour of one’s own', { activeColor: '#123456' }, ['Red', UNNAMED, '* Custom']],
	['a gradient', { activeColor: GRADIENT }, ['Red', UNNAMED, 'Custom']],
	['no entry for others', { enableCustomColor: false }, ['Red', UNNAMED]],
	['a gradient of its own', { activeColor: GRADIENT, currentSegment: gradientSegment }, ['* Fire']],
	['another gradient', { activeColor: OWN, currentSegment: gradientSegment }, ['Fire', '* Custom']],
])('marks %s', async (_case, props, expected) => {
	await open(props);
	expect(buttons()).toEqual(expected);
});

it('tells what is pressed', async () => {
	const setColor = vi.fn();
	const onCustomPress = vi.fn();
	await open({ setColor, onCustomPress, activeColor: '#123456' });
	await userEvent.click(browser.getByRole('button', { name: 'Red' }));
	await userEvent.click(browser.getByRole('button', { name: 'Custom' }));
	expect(setColor.mock.calls).toEqual([[RED]]);
	expect(onCustomPress).toHaveBeenCalledOnce();
});

it('has the chosen colour of one’s own in sight, and the start of what is shown next', async () => {
	vi.spyOn(Platform, 'OS', 'get').mockReturnValue('ios');
	const many = Array.from({ length: 20 }, (_, index) => ({
		name: '',
		color: `#0000${index + 10}`,
	}));
	const row = () => page.querySelector('[data-testid=color-palette]')!;
	await open({ defaultSettings: { colors: many }, activeColor: '#123456' });
	await expect.poll(() => row().scrollLeft).toBeGreaterThan(600);
	const gradients = many.map(({ color }) => ({
		name: '',
		gradient: `linear-gradient(${color}, red)`,
	}));
	await open({ defaultSettings: { gradients }, currentSegment: gradientSegment });
	expect(row().scrollLeft).toBe(0);
});
