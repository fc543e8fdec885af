import { setPlatform } from '@veltrane/keycodes';
import { pointOn, tap } from '@veltrane/preview/testing/touch';
import { useState } from 'react';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { page as browser, userEvent } from 'vitest/browser';
import type { Locator } from 'vitest/browser';

import { NavigationContainer, NavigationScreen, SubSheet } from '../../sheet/sheet-navigation';
import { Provider as SlotFillProvider } from '../../composition/slot-fill';
import { draw, settled } from '../../testing';
import { FontSizePicker } from './index';
import type { FontSizePickerProps } from './index';

const onChange = vi.fn<(value?: string) => void>();

const fontSizes = [
	{ name: 'Medium', size: '1rem', sizePx: '16px' },
	{ name: 'Large', size: 'clamp(1.5rem, 5vw, 2rem)', sizePx: '24px' },
	{ name: 'None', size: 0, sizePx: '0px' },
	{ name: 'Unknown', size: 'var(--size)' },
];

function Setting({ value, ...props }: Partial<FontSizePickerProps>) {
	const [size, setSize] = useState(value);
	const take = (next?: string) => {
		onChange(next);
		setSize(next);
	};
	return <FontSizePicker {...{ fontSizes, value: size, onChange: take }} {...props} />;
}

const show = (props: Partial<FontSizePickerProps>) =>
	draw(
		<SlotFillProvider>
			<NavigationContainer main>
				<NavigationScreen name="Settings">
					<Setting {...props} />
				</NavigationScreen>
				<NavigationScreen name={SubSheet.screenName}>
					<SubSheet.Slot />
				</NavigationScreen>
			</NavigationContainer>
		</SlotFillProvider>,
	);

const row = () => browser.getByRole('button', { name: /^Font Size, / });
const press = async (locator: Locator) => {
	await expect.element(locator).toBeVisible();
	await settled();
	await tap(pointOn(locator.element()));
	await settled();
};

beforeEach(() => {
	onChange.mockClear();
	setPlatform('android');
});
afterEach(() => setPlatform('web'));

it.each([
	[undefined, 'Default', 'Default'],
	['', 'Default', 'Default'],
	['1em', 'Medium (16px)', 'Medium'],
	['1.5em', 'Large (24px)', 'Large'],
	['13px', 'Custom (13px)', 'Custom'],
	['var(--size)', 'Unknown (var(--size))', 'Unknown'],
	['var(--other)', 'Custom (var(--other))', 'Custom'],
])('names the size %j', async (value, text, name) => {
	await show({ value });
	expect(row().element().textContent).toBe(`Font Size${text}`);
	expect(row().element().ariaLabel).toBe(`Font Size, ${name}`);
});

it('offers the sizes that can be told, and goes back with the chosen one', async () => {
	await show({ value: '1em' });
	await press(row());
	expect(browser.getByRole('button', { name: 'Selected: ' }).elements()).toHaveLength(1);
	await expect.element(browser.getByRole('button', { name: 'Selected: Medium' })).toBeVisible();
	expect(browser.getByText(/None|Unknown/).elements()).toHaveLength(0);
	await press(browser.getByText('Large'));
	expect(onChange.mock.calls).toEqual([['24px']]);
	await expect.element(row()).toHaveTextContent('Large (24px)');

	await press(row());
	await press(browser.getByText('Default'));
	expect(onChange).toHaveBeenLastCalledWith(undefined);
});

it('takes any size in any unit, and keeps the size when the unit changes', async () => {
	await show({ value: '24px' });
	await press(row());
	await press(browser.getByLabelText('Current unit is px'));
	await press(browser.getByText('Relative to root font size (rem)'));
	expect(onChange.mock.calls).toEqual([['1.5rem']]);

	await press(browser.getByText('1.5', { exact: true }));
	await userEvent.keyboard('{Control>}a{/Control}{Backspace}0.9');
	// A typed 0 removes the size, but the digits after it still count.
	expect(onChange.mock.calls.slice(1)).toEqual([[undefined], ['0.9rem']]);
});

it('begins from the size that the text has', async () => {
	await show({});
	await press(row());
	await press(browser.getByTestId('Increment'));
	expect(onChange.mock.calls).toEqual([['17px']]);
});
