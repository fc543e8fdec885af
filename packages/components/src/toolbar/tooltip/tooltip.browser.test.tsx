/*
 * Shows a tooltip over an anchor of known position and measures where its bubble lands, how it
 * appears and what makes it go. `Screen` sets up the slot that bubbles need, an anchor that counts
 * its presses, and a second view to touch. The fades take time, so opacity and absence are polled.
 */
import { useState } from 'react';
import { Pressable, Text, View } from 'react-native';
import { afterEach, expect, it, onTestFinished, vi } from 'vitest';
import { page as browser, userEvent } from 'vitest/browser';

import { Provider as SlotFillProvider } from '../../composition/slot-fill';
import { draw, mockKeyboard, page } from '../../testing';
import { Tooltip } from './index';
import type { TooltipPosition } from './index';

const text = 'Drag to adjust';
/**
 * The views inside the bubble have the same text, but only the bubble itself is positioned
 * absolutely.
 */
const bubble = () =>
	[...page.querySelectorAll('div')].findLast(
		(view) =>
			view.textContent === text &&
			getComputedStyle(view).position === 'absolute' &&
			view.dataset.testid !== 'tooltip-overlay',
	);
const opacity = () => Number(getComputedStyle(bubble()!).opacity);

afterEach(() => vi.restoreAllMocks());

function Screen({ position, onPress }: { position?: TooltipPosition; onPress?: () => void }) {
	const [count, setCount] = useState(0);
	return (
		<SlotFillProvider>
			<Tooltip.Slot>
				<View style={{ position: 'absolute', left: 100, top: 300 }}>
					<Tooltip text={text} position={position} visible>
						<Pressable
							testID="anchor"
							style={{ width: 40, height: 40 }}
							onPress={() => setCount(count + 1)}
						>
							<Text>{count}</Text>
						</Pressable>
					</Tooltip>
				</View>
				<Pressable testID="other" style={{ width: 40, height: 40 }} onPress={onPress} />
			</Tooltip.Slot>
		</SlotFillProvider>
	);
}

// The anchor starts at 100 and is 40 wide, so its middle is 120. A centred bubble starts half its
// width before that, and the other one 16 before it, at 104.
it.each([
	['top', (width: number) => 120 - Math.floor(width / 2)],
	['top right', () => 104],
] as const)('fades in above its anchor, placed at the %s', async (position, left) => {
	await draw(<Screen position={position} />);
	expect(opacity()).toBe(0);
	await expect.poll(opacity).toBe(1);
	const box = bubble()!.getBoundingClientRect();
	expect(box.left).toBe(left(box.width));
	// The bubble has risen by 8 from its first position, 2 above the anchor.
	expect(box.bottom).toBe(290);
});

it('points at its anchor where texts run leftwards, and goes on to the left from there', async () => {
	// The direction belongs to the document that the tests share, so it is reset afterwards.
	document.dir = 'rtl';
	onTestFinished(() => void (document.dir = ''));
	await draw(
		<View {...{ dir: 'rtl' }} style={{ flex: 1 }}>
			<Screen position="top right" />
		</View>,
	);
	await expect.poll(opacity).toBe(1);
	const box = bubble()!.getBoundingClientRect();
	// Mirrored, the inset of 16 lies to the right of the middle: 120 + 16 = 136. The arrow begins
	// 8 further in, at 128, and is 16 wide, which puts its left side at 112.
	expect(box.right).toBe(136);
	// The text is on a single line, and the arrow below it is at the side where the text begins.
	expect(box.height).toBeLessThan(50);
	expect(bubble()!.lastElementChild!.getBoundingClientRect()).toMatchObject({
		left: 112,
		width: 16,
	});
});

it('goes for good at a touch anywhere, which reaches the view beneath', async () => {
	const onPress = vi.fn();
	await draw(<Screen onPress={onPress} />);
	await expect.poll(opacity).toBe(1);
	await userEvent.click(browser.getByTestId('other'));
	expect(onPress).toHaveBeenCalledOnce();
	await expect.poll(bubble).toBeUndefined();
	// This press renders the tooltip again with `visible` still set, and the bubble must stay away
	// all the same.
	await userEvent.click(browser.getByTestId('anchor'));
	expect(browser.getByTestId('anchor').element().textContent).toBe('1');
	expect(bubble()).toBeUndefined();
});

it('keeps the anchor’s press by which it goes', async () => {
	await draw(<Screen />);
	await userEvent.click(browser.getByTestId('anchor'));
	await expect.poll(bubble).toBeUndefined();
	// The count would be back at 0 if the anchor were mounted anew when its bubble goes.
	expect(browser.getByTestId('anchor').element().textContent).toBe('1');
});

it('goes when the keyboard does', async () => {
	const keyboard = mockKeyboard();
	await draw(<Screen />);
	await expect.poll(opacity).toBe(1);
	keyboard.tell('keyboardDidHide');
	await expect.poll(bubble).toBeUndefined();
	// The tooltip is still mounted here, so its listeners must go with the bubble.
	expect(keyboard.listeners.size).toBe(0);
});
