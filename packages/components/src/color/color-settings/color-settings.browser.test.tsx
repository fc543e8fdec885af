import { installHost } from '@veltrane/host';
import { beforeEach, expect, it, vi } from 'vitest';
import { page as browser, userEvent } from 'vitest/browser';

import { BottomSheet } from '../../sheet/bottom-sheet';
import { Provider as SlotFillProvider } from '../../composition/slot-fill';
import { draw, settled } from '../../testing';
import { ColorSettings } from './index';
import type { ColorSettingsParams } from './index';

const onColorChange = vi.fn();
const onGradientChange = vi.fn();
const onColorCleared = vi.fn();
const onClose = vi.fn();

beforeEach(() => {
	vi.clearAllMocks();
	installHost({});
});

const BLUE = 'linear-gradient(135deg,#00f 0%,#0ff 100%)';
const SUN = 'radial-gradient(#ff0, #f00)';
const CONE = 'conic-gradient(#012, #345)';
const colors = ['#ff0000', '#00ff00'].map((color) => ({ name: color, color }));
const gradients = [BLUE, SUN, CONE].map((gradient) => ({ name: gradient, gradient }));

async function open(settings: Partial<ColorSettingsParams>) {
	await draw(
		<SlotFillProvider>
			<BottomSheet
				isVisible
				hideHeader
				hasNavigation
				contentStyle={{ paddingHorizontal: 0 }}
				onClose={onClose}
			>
				<BottomSheet.NavigationContainer main animate>
					<BottomSheet.NavigationScreen name="Color">
						<ColorSettings
							label="Background"
							defaultSettings={{
								colors: [
									{ name: 'Theme', colors },
									{ name: 'Default', colors },
								],
								gradients: [{ name: 'Default', gradients }],
								allAvailableColors: colors,
							}}
							{...{ onColorChange, onColorCleared }}
							{...settings}
						/>
					</BottomSheet.NavigationScreen>
				</BottomSheet.NavigationContainer>
			</BottomSheet>
		</SlotFillProvider>,
	);
	await settled();
}

const button = (name: string) => browser.getByRole('button', { name, exact: true });
const press = async (name: string) => {
	await userEvent.click(button(name).last());
	await settled();
};
const calls = () =>
	[onColorChange, onGradientChange, onColorCleared].map(({ mock }) => mock.calls.flat());
const isShown = (text: string) => browser.getByText(text).query() !== null;

it('offers colours where only those are taken', async () => {
	await open({});
	expect(isShown('Select a color above')).toBe(true);
	expect(button('Custom').elements()).toHaveLength(1);
	await press('#00ff00');
	expect(isShown('#00FF00')).toBe(true);
	await press('Clear selected color');
	expect(isShown('Select a color above')).toBe(true);
	expect(calls()).toEqual([['#00ff00'], [], []]);
	expect(onColorCleared).toHaveBeenCalledOnce();
});

it('offers gradients beside colours, and tells each to whom it concerns', async () => {
	await open({ colorValue: BLUE, onGradientChange });
	await press(SUN);
	await press(CONE);
	await press('Color');
	await press('#ff0000');
	expect(calls()).toEqual([['#ff0000'], [SUN, CONE], []]);
});

it.each([BLUE, CONE])(
	'brings %s back when a colour of one’s own is cancelled',
	async (gradient) => {
		await open({ colorValue: gradient, onGradientChange });
		await press('Color');
		await press('Custom');
		await userEvent.click(browser.getByTestId('hsv-color-picker'), { position: { x: 350, y: 5 } });
		expect(onColorChange).toHaveBeenCalledOnce();
		await press('Cancel');
		expect(onColorChange).toHaveBeenCalledOnce();
		expect(onGradientChange.mock.calls).toEqual([[gradient]]);
		expect(isShown('Background')).toBe(true);
		expect(onClose).not.toHaveBeenCalled();
	},
);

it('shows an applied colour when it leads back to the palette', async () => {
	await open({ colorValue: '#ff0000' });
	await press('Custom');
	await userEvent.click(browser.getByTestId('hsv-color-picker'), { position: { x: 195, y: 100 } });
	await press('Apply');
	expect(onColorChange.mock.lastCall).toEqual(['#804040']);
	expect(isShown('#804040')).toBe(true);
	expect(button('Custom').element().ariaPressed).toBe('true');
});

it('closes altogether when the phone’s back button is pressed over the picker', async () => {
	await open({ colorValue: '#ff0000' });
	await press('Custom');
	await userEvent.click(browser.getByTestId('hsv-color-picker'), { position: { x: 195, y: 100 } });
	await userEvent.keyboard('{Escape}');
	expect(onColorChange.mock.lastCall).toEqual(['#ff0000']);
	expect(onClose).toHaveBeenCalledOnce();
});

it('turns a gradient, and gives it back its angle after it was radial', async () => {
	await open({ colorValue: BLUE, onGradientChange });
	await press('Customize Gradient');
	const choose = (name: string) => userEvent.click(browser.getByRole('radio', { name }));
	await choose('Radial');
	expect(browser.getByText('Angle').query()).toBeNull();
	await choose('Linear');
	const angle = browser.getByRole('slider', { name: 'Angle' });
	(angle.element() as HTMLElement).focus();
	await userEvent.keyboard('{ArrowUp}');
	expect(onGradientChange.mock.calls.flat()).toEqual([
		'radial-gradient(#00f 0%, #0ff 100%)',
		'linear-gradient(135deg, #00f 0%, #0ff 100%)',
		'linear-gradient(140deg, #00f 0%, #0ff 100%)',
	]);
	await press('Go back');
	expect(isShown('Background')).toBe(true);
});
