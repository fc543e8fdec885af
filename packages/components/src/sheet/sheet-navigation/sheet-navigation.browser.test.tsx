import { useNavigation, useRoute } from '@react-navigation/native';
import type { ParamListBase } from '@react-navigation/native';
import type { StackNavigationProp } from '@react-navigation/stack';
import { installHost } from '@veltrane/host';
import { useContext, useEffect, useState } from 'react';
import type { ReactNode } from 'react';
import { Pressable, Text, View } from 'react-native';
import { beforeEach, expect, it, vi } from 'vitest';
import { page as browser, userEvent } from 'vitest/browser';

import { BottomSheet, BottomSheetContext } from '../bottom-sheet';
import type { SheetContext } from '../bottom-sheet';
import { Provider as SlotFillProvider } from '../../composition/slot-fill';
import { BottomSheetSelectControl, BottomSheetTextControl } from '../sub-sheet-controls';
import { draw, mockKeyboard, settled } from '../../testing';

const { NavigationContainer, NavigationScreen, SubSheet } = BottomSheet;
const onClose = vi.fn();

beforeEach(() => {
	vi.clearAllMocks();
	installHost({});
});

const Sheet = ({ children }: { children: ReactNode }) => (
	<SlotFillProvider>
		<BottomSheet isVisible hideHeader hasNavigation onClose={onClose}>
			<NavigationContainer main animate testID="container">
				{children}
			</NavigationContainer>
		</BottomSheet>
	</SlotFillProvider>
);

let context: SheetContext;

/** Content of the given height, with a button for each screen that it leads to. */
function Place({ height, ways = [] }: { height: number; ways?: Array<[string, object?]> }) {
	const value = useContext(BottomSheetContext);
	useEffect(() => {
		context = value;
	});
	const navigation = useNavigation<StackNavigationProp<ParamListBase>>();
	const { name, params } = useRoute();
	return (
		<View style={{ height }}>
			<Text>{`${name} ${JSON.stringify(params ?? {})}`}</Text>
			{ways.map(([to, given]) => (
				<Pressable key={to} role="button" onPress={() => navigation.navigate(to, given)}>
					<Text>{`to ${to}`}</Text>
				</Pressable>
			))}
		</View>
	);
}

const boxOf = (testID: string) => browser.getByTestId(testID).element().getBoundingClientRect();
const height = () => Math.round(boxOf('container').height);
const tap = async (text: string) => {
	await userEvent.click(browser.getByRole('button', { name: text }));
	await settled();
};
const back = async () => {
	await userEvent.keyboard('{Escape}');
	await settled();
};
/** Returns the text of the focused screen. */
const shown = () =>
	browser
		.getByTestId(/^navigation-screen-/)
		.elements()
		.at(-1)!.textContent;

it('is as high as the screen shown, and leads back through the screens', async () => {
	await draw(
		<Sheet>
			<NavigationScreen name="one">
				<Place height={200} ways={[['two', { a: 1 }]]} />
			</NavigationScreen>
			<NavigationScreen name="two">
				<Place height={300} ways={[['three']]} />
			</NavigationScreen>
			<NavigationScreen name="three" fullScreen>
				<Place height={100} ways={[['two', { b: 2 }]]} />
			</NavigationScreen>
		</Sheet>,
	);
	await settled();
	expect(height()).toBe(216);
	await tap('to two');
	expect([shown(), height()]).toEqual(['two {"a":1}to three', 316]);
	await tap('to three');
	expect(boxOf('bottom-sheet-header').top).toBe(8);
	expect(height()).toBeGreaterThan(800);
	// Navigating to a screen that is still in the stack goes back to it, and keeps its earlier parameters.
	await tap('to two');
	expect([shown(), height()]).toEqual(['two {"a":1,"b":2}to three', 316]);
	await back();
	expect([shown(), height()]).toEqual(['one {}to two', 216]);
	expect(onClose).not.toHaveBeenCalled();
	await back();
	expect(onClose).toHaveBeenCalledOnce();
});

it('leads the Tab key through the screen shown alone', async () => {
	await draw(
		<Sheet>
			<NavigationScreen name="one">
				<Place height={200} ways={[['two']]} />
			</NavigationScreen>
			<NavigationScreen name="two">
				<Place height={300} ways={[['three'], ['four']]} />
			</NavigationScreen>
		</Sheet>,
	);
	await settled();
	await tap('to two');
	const stops = new Set<string | null>();
	for (let presses = 0; presses < 6; presses++) {
		await userEvent.keyboard('{Tab}');
		if (document.activeElement!.role === 'button') stops.add(document.activeElement!.textContent);
	}
	expect(stops).toEqual(new Set(['to three', 'to four']));
	await back();
	await userEvent.keyboard('{Tab}');
	await tap('to two');
});

it('stays as high as the phone on the way back from one full screen to another', async () => {
	await draw(
		<Sheet>
			<NavigationScreen name="one" fullScreen>
				<Place height={100} ways={[['two']]} />
			</NavigationScreen>
			<NavigationScreen name="two" fullScreen>
				<Place height={100} />
			</NavigationScreen>
		</Sheet>,
	);
	await settled();
	const full = height();
	await tap('to two');
	await back();
	expect([shown(), height()]).toEqual(['one {}to two', full]);
});

it('keeps within the sheet’s limit, also when only the limit changes', async () => {
	await draw(
		<Sheet>
			<NavigationScreen name="one">
				<Place height={650} />
			</NavigationScreen>
		</Sheet>,
	);
	await settled();
	const limited = height();
	expect(limited).toBeLessThan(500);
	context.shouldEnableBottomSheetMaxHeight(false);
	await expect.poll(height).toBe(666);
	context.shouldEnableBottomSheetMaxHeight(true);
	await expect.poll(height).toBe(limited);
});

const nested = (
	<Sheet>
		<NavigationScreen name="settings">
			<Place height={200} ways={[['color']]} />
		</NavigationScreen>
		<NavigationScreen name="color">
			<NavigationContainer>
				<NavigationScreen name="palette" initialParams={{ from: 'start' }}>
					<Place height={250} ways={[['picker']]} />
				</NavigationScreen>
				<NavigationScreen name="picker">
					<Place height={350} />
				</NavigationScreen>
			</NavigationContainer>
		</NavigationScreen>
	</Sheet>
);

it('holds containers within screens', async () => {
	await draw(nested);
	await settled();
	await tap('to color');
	expect([shown(), height()]).toEqual(['palette {"from":"start"}to picker', 266]);
	await tap('to picker');
	expect([shown(), height()]).toEqual(['picker {}', 366]);
	await back();
	expect([shown(), height()]).toEqual(['palette {"from":"start"}to picker', 266]);
	await back();
	expect([shown(), height()]).toEqual(['settings {}to color', 216]);
});

it('keeps its screens in sight above the keyboard, on a screen that is turned', async () => {
	const keyboard = mockKeyboard();
	await draw(nested);
	await settled();
	await tap('to color');
	await tap('to picker');
	const edges = () => {
		const { top, bottom } = boxOf('container');
		return [top, bottom].map(Math.round);
	};
	await expect.poll(edges).toEqual([844 - 366, 844]);

	keyboard.tell('keyboardDidShow', { top: 500 });
	await settled();
	await expect.poll(edges).toEqual([500 - 366, 500]);
	await browser.viewport(844, 390);
	keyboard.tell('keyboardDidShow', { top: 200 });
	await settled();
	expect(edges()[0]).toBeGreaterThan(0);
	expect(edges()[1]).toBe(200);
	expect(shown()).toBe('picker {}');

	keyboard.tell('keyboardDidHide');
	await browser.viewport(390, 844);
	await settled();
	await expect.poll(edges).toEqual([844 - 366, 844]);
	await back();
	expect([shown(), height()]).toEqual(['palette {"from":"start"}to picker', 266]);
});

const sizes = ['Small', 'Large'].map((label) => ({ label, value: label.toLowerCase() }));

function Controls() {
	const [size, setSize] = useState('small');
	const [ratio, setRatio] = useState('');
	const [text, setText] = useState('');
	return (
		<>
			<BottomSheetSelectControl label="Size" options={sizes} value={size} onChange={setSize} />
			<BottomSheetSelectControl
				label="Ratio"
				options={[{ label: 'Square', value: '1' }]}
				value={ratio}
				onChange={setRatio}
			/>
			<SubSheet showSheet={false} navigationButton={<Text>Leads nowhere</Text>} />
			<BottomSheetTextControl
				label="Alt Text"
				placeholder="Add alt text"
				footerNote="Describe the image."
				initialValue={text}
				onChange={setText}
			/>
		</>
	);
}

it('gives controls a screen of their own, one at a time', async () => {
	await draw(
		<Sheet>
			<NavigationScreen name="settings">
				<Controls />
			</NavigationScreen>
			<NavigationScreen name={SubSheet.screenName}>
				<SubSheet.Slot />
			</NavigationScreen>
		</Sheet>,
	);
	await settled();
	const button = (name: string) => browser.getByRole('button', { name, exact: true });
	const press = async (name: string) => {
		await userEvent.click(button(name));
		await settled();
	};

	expect(shown()).not.toContain('Leads nowhere');
	await press('Size. Currently selected: Small');
	expect(button('Selected: Small').query()).not.toBeNull();
	await press('Large');
	await press('Size. Currently selected: Large');
	await back();
	await press('Ratio. Currently selected: ');
	expect(shown()).toBe('RatioSquare');
	await back();
	// The back button has left both screens without notifying their controls, which must still open them
	// again.
	await press('Size. Currently selected: Large');
	expect(shown()).toBe('SizeSmallLarge');
	await press('Go back');

	await press('Alt Text. Empty');
	await userEvent.click(browser.getByRole('textbox', { name: 'Alt Text' }));
	await userEvent.keyboard('A tree');
	await press('Go back');
	expect(button('Alt Text, A tree').query()).not.toBeNull();
});
