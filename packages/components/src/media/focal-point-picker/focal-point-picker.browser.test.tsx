import { useNavigation } from '@react-navigation/native';
import type { ParamListBase } from '@react-navigation/native';
import type { StackNavigationProp } from '@react-navigation/stack';
import { installHost } from '@veltrane/host';
import { addPicture } from '@veltrane/preview/testing/pictures';
import { pointOn, tap, touch } from '@veltrane/preview/testing/touch';
import { Text } from 'react-native';
import { beforeEach, expect, it, onTestFinished, vi } from 'vitest';
import { page as browser, userEvent } from 'vitest/browser';

import { BottomSheet } from '../../sheet/bottom-sheet';
import { Provider as SlotFillProvider } from '../../composition/slot-fill';
import { draw, settled } from '../../testing';
import { FocalPointSettingsPanel } from './index';
import type { FocalPointSettings } from './index';

const onFocalPointChange = vi.fn();
const remembered = vi.fn();

let isHintKnown = true;

beforeEach(() => {
	vi.clearAllMocks();
	isHintKnown = true;
	installHost({
		requestConnectionStatus() {},
		requestFocalPointPickerTooltipShown: (answer) => answer(isHintKnown),
		setFocalPointPickerTooltipShown: remembered,
	});
});

const { NavigationContainer, NavigationScreen } = BottomSheet;

function Opener(settings: FocalPointSettings) {
	const navigation = useNavigation<StackNavigationProp<ParamListBase>>();
	return <Text onPress={() => navigation.navigate('FocalPoint', settings)}>Open</Text>;
}

/** Opens the panel with a picture that is shown 300 wide and 200 high, and returns its upper left corner. */
async function open() {
	const url = await addPicture(600, 400);
	await draw(
		<SlotFillProvider>
			<BottomSheet isVisible hideHeader hasNavigation contentStyle={{ paddingHorizontal: 0 }}>
				<NavigationContainer main>
					<NavigationScreen name="Settings">
						<Opener {...{ url, onFocalPointChange }} focalPoint={{ x: 0.5, y: 0.5 }} />
					</NavigationScreen>
					<NavigationScreen name="FocalPoint" fullScreen>
						<FocalPointSettingsPanel />
					</NavigationScreen>
				</NavigationContainer>
			</BottomSheet>
		</SlotFillProvider>,
	);
	await settled();
	await userEvent.click(browser.getByText('Open'));
	await expect.element(handle).toBeInTheDocument();
	await settled();
	// The handle is in the middle of the picture until it is moved.
	const { x, y } = pointOn(handle.element());
	return { left: x - 150, top: y - 100 };
}

const handle = browser.getByTestId('focal-point-picker-handle');
const apply = async () => {
	await userEvent.click(browser.getByRole('button', { name: 'Apply' }));
	return onFocalPointChange.mock.lastCall?.[0];
};

it('follows the finger, stays inside, and hands over the point when it is applied', async () => {
	const { left, top } = await open();
	const finger = await touch({ x: left + 150, y: top + 100 });
	await finger.moveTo({ x: left + 75, y: top + 50 });
	await expect.poll(() => pointOn(handle.element())).toEqual({ x: left + 75, y: top + 50 });
	await finger.moveTo({ x: left + 75, y: top - 40 });
	await expect.poll(() => pointOn(handle.element())).toEqual({ x: left + 75, y: top });
	await finger.lift();
	await settled();
	await expect.element(browser.getByText('25', { exact: true })).toBeVisible();
	expect(onFocalPointChange).not.toHaveBeenCalled();
	expect(await apply()).toEqual({ x: '0.25', y: '0.00' });
});

it('moves to where it is tapped, and leaves the post alone after a cancel', async () => {
	const { left, top } = await open();
	await tap({ x: left + 240, y: top + 50 });
	await expect.poll(() => pointOn(handle.element())).toEqual({ x: left + 240, y: top + 50 });
	await userEvent.click(browser.getByRole('button', { name: 'Go back' }));
	await settled();
	expect(onFocalPointChange).not.toHaveBeenCalled();
});

it('has a slider that runs as the picture does, also where texts run from the right', async () => {
	document.dir = 'rtl';
	onTestFinished(() => void (document.dir = ''));
	await open();
	await userEvent.click(browser.getByTestId('Slider X-Axis Position'), {
		position: { x: 30, y: 20 },
	});
	expect(Number((await apply()).x)).toBeLessThan(0.3);
});

it('keeps what was dragged when the system takes the touch away', async () => {
	const { left, top } = await open();
	const finger = await touch({ x: left + 150, y: top + 100 });
	await finger.moveTo({ x: left + 30, y: top + 100 });
	await finger.cancel();
	await settled();
	expect(await apply()).toEqual({ x: '0.10', y: '0.50' });
});

it('tells what the handle is for once, until the first touch', async () => {
	isHintKnown = false;
	const { left, top } = await open();
	const hint = browser.getByText('Drag to adjust focal point');
	await expect.element(hint).toBeVisible();
	expect(remembered).toHaveBeenCalledExactlyOnceWith(true);
	await tap({ x: left + 30, y: top + 20 });
	await expect.poll(() => hint.query()).toBeNull();
	expect(await apply()).toEqual({ x: '0.10', y: '0.10' });
});
