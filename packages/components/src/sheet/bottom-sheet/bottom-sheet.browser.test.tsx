import { installHost } from '@veltrane/host';
import { useContext, useEffect, useState } from 'react';
import type { ReactNode } from 'react';
import { Platform, Text, TextInput, View } from 'react-native';
import { beforeEach, expect, it, vi } from 'vitest';
import { page as browser, userEvent } from 'vitest/browser';

import { draw, mockKeyboard, settled } from '../../testing';
import { BottomSheet, BottomSheetContext } from './index';
import type { BottomSheetProps, SheetContext } from './index';

const onClose = vi.fn();
const onDismiss = vi.fn();
const showAndroidSoftKeyboard = vi.fn();
let host: ReturnType<typeof installHost>;

beforeEach(async () => {
	vi.restoreAllMocks();
	vi.clearAllMocks();
	host = installHost({ showAndroidSoftKeyboard }, { isTextInputFocused: () => true });
	await browser.viewport(390, 844);
});

/** A sheet with a caller that closes it at every `onClose`. */
function Owned({ children, ...props }: BottomSheetProps) {
	const [isVisible, setIsVisible] = useState(true);
	return (
		<BottomSheet
			isVisible={isVisible}
			onClose={() => {
				onClose();
				setIsVisible(false);
			}}
			onDismiss={onDismiss}
			{...props}
		>
			{children}
		</BottomSheet>
	);
}

let context: SheetContext;
function Content({ height = 200, children }: { height?: number; children?: ReactNode }) {
	const value = useContext(BottomSheetContext);
	useEffect(() => {
		context = value;
	});
	return <View style={{ height }}>{children ?? <Text>content</Text>}</View>;
}

const sheet = (name = 'bottom-sheet') => browser.getByTestId(name);
const header = () => browser.getByTestId('bottom-sheet-header');
const top = () => header().element().getBoundingClientRect().top;
const tapBehind = () => userEvent.click(sheet(), { position: { x: 100, y: 60 } });

it('is nothing while it is hidden, and comes and goes as its owner says', async () => {
	let drawn = 0;
	const Counting = () => {
		drawn++;
		return null;
	};
	const content = (isVisible: boolean) => (
		<BottomSheet {...{ isVisible, onClose, onDismiss }}>
			<Counting />
		</BottomSheet>
	);
	await draw(content(false));
	expect(sheet().query()).toBeNull();
	expect(drawn).toBe(0);
	await draw(content(true));
	await settled();
	expect(drawn).toBeGreaterThan(0);
	await draw(content(false));
	expect(sheet().query()).not.toBeNull();
	await expect.poll(() => sheet().query()).toBeNull();
	expect([onDismiss.mock.calls.length, onClose.mock.calls.length]).toEqual([1, 1]);
	expect(showAndroidSoftKeyboard).toHaveBeenCalledOnce();
});

it('closes at a tap beside it: the closing handler runs once, the owner is asked twice', async () => {
	const onClosing = vi.fn();
	await draw(
		<Owned>
			<Content />
		</Owned>,
	);
	context.onHandleClosingBottomSheet(onClosing);
	await settled();
	await userEvent.click(browser.getByText('content'));
	expect(onClose).not.toHaveBeenCalled();
	await tapBehind();
	expect(onClosing).toHaveBeenCalledBefore(onClose);
	await expect.poll(() => sheet().query()).toBeNull();
	expect([onClosing.mock.calls.length, onClose.mock.calls.length]).toEqual([1, 2]);
});

it('has the focus as soon as it is open, and is closed by no key that was meant for what is in it', async () => {
	await draw(
		<Owned accessibilityLabel="Settings">
			<Content />
		</Owned>,
	);
	await settled();
	expect(document.activeElement?.ariaLabel).toBe('Settings');
	await userEvent.keyboard('{Enter}');
	expect(onClose).not.toHaveBeenCalled();
});

it.each([
	['android', 'header', 40, false],
	['android', 'header', 160, true],
	['android', 'content', 160, false],
	['ios', 'content', 160, true],
] as const)(
	'on %s: dragged by its %s for %i points, is closed: %s',
	async (os, part, way, isClosed) => {
		vi.spyOn(Platform, 'OS', 'get').mockReturnValue(os);
		await draw(
			<Owned title="Title">
				<Content height={400} />
			</Owned>,
		);
		await settled();
		const start = top();
		const grip = part === 'header' ? header() : browser.getByText('content');
		await userEvent.dragAndDrop(grip, document.body, {
			sourcePosition: { x: 20, y: 10 },
			targetPosition: { x: 60, y: grip.element().getBoundingClientRect().top + 10 + way },
			steps: 8,
		});
		await settled();
		expect(header().query()?.getBoundingClientRect().top).toBe(isClosed ? undefined : start);
		expect(onClose).toHaveBeenCalledTimes(isClosed ? 2 : 0);
	},
);

it('asks the content first when the phone’s back button is pressed', async () => {
	await draw(
		<Owned>
			<Content />
		</Owned>,
	);
	await settled();
	const onBack = vi.fn(() => true);
	context.onHandleHardwareButtonPress(onBack);
	await userEvent.keyboard('{Escape}');
	expect([onBack.mock.calls.length, onClose.mock.calls.length]).toEqual([1, 0]);
	onBack.mockReturnValue(false);
	await userEvent.keyboard('{Escape}');
	expect(onBack).toHaveBeenCalledTimes(2);
	await expect.poll(() => sheet().query()).toBeNull();
});

it('closes with the host’s windows on Android', async () => {
	await draw(<Owned />);
	host.emit('notifyModalClosed');
	await expect.poll(() => sheet().query()).toBeNull();
});

it('brings the keyboard back when its owner drops it open', async () => {
	await draw(<BottomSheet isVisible={false} />);
	await draw(null);
	expect(showAndroidSoftKeyboard).not.toHaveBeenCalled();
	await draw(<BottomSheet isVisible />);
	await draw(null);
	expect(showAndroidSoftKeyboard).toHaveBeenCalledOnce();
});

it('is as high as its content, within the room that the keyboard and the screen leave', async () => {
	const keyboard = mockKeyboard();
	const onKeyboardShow = vi.fn();
	const content = (height: number) => (
		<BottomSheet isVisible hideHeader onKeyboardShow={onKeyboardShow}>
			<Content height={height} />
		</BottomSheet>
	);
	const bottom = () => browser.getByText('content').element().getBoundingClientRect().bottom;

	await draw(content(100));
	await settled();
	const headerHeight = header().element().getBoundingClientRect().height;
	expect(top()).toBe(844 - 100 - 20 - headerHeight);
	await draw(content(2000));
	expect(top()).toBeCloseTo(844 - 0.59 * 844, 0);

	keyboard.tell('keyboardDidShow', { top: 444 });
	await expect.poll(top).toBeCloseTo(444 - 0.95 * (444 - headerHeight) - headerHeight, 0);
	expect(onKeyboardShow).toHaveBeenCalledOnce();
	// The sheet makes no room for a floating keyboard.
	keyboard.tell('keyboardDidShow', { top: 444, width: 300 });
	await expect.poll(bottom).toBeGreaterThan(444);
	keyboard.tell('keyboardDidHide');
	await expect.poll(top).toBeCloseTo(844 - 0.59 * 844, 0);

	await browser.viewport(844, 390);
	await expect.poll(top).toBeCloseTo(0.05 * (390 - headerHeight), 0);
	expect(sheet().element().querySelector('[data-testid=bottom-sheet-header]')!.clientWidth).toBe(
		512,
	);
	context.setIsFullScreen(true);
	await expect.poll(top).toBe(8);
	context.setIsFullScreen(false);
	await expect.poll(top).toBeCloseTo(0.05 * (390 - headerHeight), 0);
});

it('scrolls to the field that is typed into when the keyboard would cover it', async () => {
	const keyboard = mockKeyboard();
	await draw(
		<BottomSheet isVisible hideHeader>
			<View style={{ height: 300 }} />
			<TextInput aria-label="last" style={{ height: 44 }} />
		</BottomSheet>,
	);
	await settled();
	const field = browser.getByLabelText('last').element() as HTMLElement;
	field.focus({ preventScroll: true });
	keyboard.tell('keyboardDidShow', { top: 244 });
	await expect.poll(() => field.getBoundingClientRect().bottom).toBeLessThanOrEqual(244);
});

it('waits on iOS until the sheet before it has gone', async () => {
	vi.spyOn(Platform, 'OS', 'get').mockReturnValue('ios');
	const content = (first: boolean, second: boolean) => [
		<BottomSheet key="1" testID="first" isVisible={first} onDismiss={onDismiss} />,
		<BottomSheet key="2" testID="second" isVisible={second} />,
	];
	await draw(content(true, false));
	await settled();
	await draw(content(false, true));
	expect(sheet('second').query()).toBeNull();
	await expect.poll(() => sheet('second').query()).not.toBeNull();
	expect(sheet('first').query()).toBeNull();
	expect(onDismiss).toHaveBeenCalledOnce();
});
