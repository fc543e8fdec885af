import { pointOn, touch } from '@veltrane/preview/testing/touch';
import { beforeEach, expect, it, vi } from 'vitest';
import { page as browser, userEvent } from 'vitest/browser';

import { draw, page, settled } from '../../testing';
import { ColorPicker } from './index';
import type { ColorPickerProps } from './index';

const setColor = vi.fn();
const onLeave = vi.fn();
const enableScroll = vi.fn();
const limitHeight = vi.fn();
let closingHandler: (() => void) | null;
let backHandler: (() => boolean) | null;

beforeEach(() => vi.clearAllMocks());

const open = (props: Partial<ColorPickerProps>) =>
	draw(
		<ColorPicker
			setColor={setColor}
			onNavigationBack={onLeave}
			isBottomSheetContentScrolling={false}
			shouldEnableBottomSheetScroll={enableScroll}
			shouldEnableBottomSheetMaxHeight={limitHeight}
			onHandleClosingBottomSheet={(handler) => (closingHandler = handler)}
			onHandleHardwareButtonPress={(handler) => (backHandler = handler)}
			{...props}
		/>,
	);

/** The pad is 358 wide and 200 high, 16 from the edge; the hue bar below the pad is 44 high. */
const controls = () => browser.getByTestId('hsv-color-picker');
const drag = async (from: [number, number], to: [number, number]) => {
	const box = controls().element().getBoundingClientRect();
	await userEvent.dragAndDrop(controls(), document.body, {
		sourcePosition: { x: from[0], y: from[1] },
		targetPosition: { x: box.left + to[0], y: box.top + to[1] },
		steps: 6,
	});
	await settled();
};
const press = (name: string) => userEvent.click(browser.getByRole('button', { name }));
const last = () => setColor.mock.lastCall?.[0];

it('changes the colour while a finger moves, and the sheet keeps still meanwhile', async () => {
	await open({ activeColor: '#00ff00' });
	await drag([100, 100], [500, -50]);
	expect(setColor.mock.calls.length).toBeGreaterThan(2);
	expect(last()).toBe('#00ff00');
	expect(enableScroll.mock.calls).toEqual([[false], [true]]);
	await drag([300, 222], [195, 300]);
	expect(last()).toBe('#00ffff');
	await userEvent.click(controls(), { position: { x: 195, y: 100 } });
	await expect.poll(last).toBe('#408080');
	expect(page.textContent).toContain('#408080');
});

it('has the sheet scroll again when the phone takes the touch away', async () => {
	await open({ activeColor: '#00ff00' });
	const finger = await touch(pointOn(controls().element()));
	await finger.moveTo(pointOn(controls().element(), { x: 100, y: 50 }));
	await expect.poll(() => enableScroll.mock.lastCall).toEqual([false]);
	await finger.cancel();
	await expect.poll(() => enableScroll.mock.lastCall).toEqual([true]);
});

const ways = {
	apply: () => press('Apply'),
	cancel: () => press('Cancel'),
	back: () => expect(backHandler?.()).toBe(false),
	close: () => closingHandler?.(),
};

it.each<[keyof typeof ways, Partial<ColorPickerProps>, unknown]>([
	['apply', { activeColor: '#123456' }, '#ff0000'],
	['cancel', { activeColor: '#123456' }, '#123456'],
	['back', { activeColor: '#123456' }, '#123456'],
	['close', { activeColor: '#123456' }, '#123456'],
	[
		'cancel',
		{ activeColor: 'linear-gradient(red, blue)', isGradientColor: true },
		'linear-gradient(red, blue)',
	],
	['cancel', {}, undefined],
	['close', {}, '#ff0000'],
])('left by %s, opened with %o: leaves %s', async (way, props, color) => {
	await open(props);
	expect(limitHeight.mock.calls).toEqual([[false]]);
	await drag([100, 222], [-50, 222]);
	await drag([100, 100], [400, -50]);
	expect(last()).toBe('#ff0000');
	await ways[way]();
	expect(last()).toBe(color);
});

it('leaves a colour that nobody has changed as it was written', async () => {
	await open({ activeColor: '#0693E3' });
	await press('Apply');
	expect(setColor.mock.calls).toEqual([['#0693E3']]);
	expect(onLeave).toHaveBeenCalledBefore(setColor);
	expect(closingHandler).toBeNull();
});

it('can be adjusted without a finger', async () => {
	await open({ activeColor: '#ff0000' });
	const scale = (name: string) => browser.getByRole('slider', { name });
	(scale('Saturation').element() as HTMLElement).focus();
	await userEvent.keyboard('{ArrowDown}');
	expect(last()).toBe('#ff0d0d');
	(scale('Hue').element() as HTMLElement).focus();
	await userEvent.keyboard('{ArrowUp}');
	expect(last()).toBe('#ff210d');
});
