import { setPlatform } from '@veltrane/keycodes';
import { pointOn, tap, touch } from '@veltrane/preview/testing/touch';
import { useState } from 'react';
import type { ComponentProps } from 'react';
import { AccessibilityInfo, Platform } from 'react-native';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { page as browser, userEvent } from 'vitest/browser';
import type { Locator } from 'vitest/browser';

import { RangeControl } from './form-controls';
import { RangeCell } from './range-cell';
import { StepperCell } from './stepper-cell';
import { draw, page } from '../testing';
import { UnitControl } from './unit-control';

const onChange = vi.fn<(value: number) => void>();
const onComplete = vi.fn<(value: number) => void>();
const announce = vi.spyOn(AccessibilityInfo, 'announceForAccessibility');

const platform = vi.spyOn(Platform, 'OS', 'get');

beforeEach(() => {
	vi.clearAllMocks();
	onChange.mockReset();
	platform.mockReturnValue('android');
});
afterEach(() => {
	setPlatform('web');
	vi.useRealTimers();
});

/** Wraps a row in a component that keeps every number that the row reports, and passes it back as the value. */
function owned<Props extends { value?: number; onChange: (value: number) => void }>(
	Row: React.ComponentType<Props>,
) {
	return function Owned({ value: initial, ...props }: Omit<Props, 'onChange'>) {
		const [value, setValue] = useState(initial);
		const take = (next: number) => {
			onChange(next);
			setValue(next);
		};
		return <Row label="Size" {...(props as unknown as Props)} {...{ value, onChange: take }} />;
	};
}
const Range = owned<ComponentProps<typeof RangeCell>>(RangeCell);
const Stepper = owned<ComponentProps<typeof StepperCell>>(StepperCell);
const Unit = owned<ComponentProps<typeof UnitControl>>(UnitControl);

const row = () => browser.getByRole('slider', { name: /^Size\. / });
const slider = () => browser.getByTestId('Slider Size');
const position = () => (slider().element() as HTMLInputElement).valueAsNumber;
const field = () => browser.getByRole('textbox');
const shown = () => (field().query() as HTMLInputElement | null)?.value ?? page.innerText;
const tapOn = (locator: Locator) => tap(pointOn(locator.element()));
/** Taps on the number and deletes it. */
const openField = async (text: string) => {
	await tapOn(browser.getByText(text, { exact: true }));
	await expect.element(field()).toHaveFocus();
	await userEvent.keyboard('{Control>}a{/Control}{Backspace}');
	onChange.mockClear();
};

it('moves one value by finger, by typing and by a screen reader', async () => {
	await draw(<Range value={2} maximumValue={20} step={1} onComplete={onComplete} />);
	const finger = await touch(pointOn(slider().element(), { x: 40, y: 24 }));
	await finger.moveTo(pointOn(slider().element()));
	const slid = position();
	expect(slid).toBeGreaterThan(8);
	expect(onChange).toHaveBeenLastCalledWith(slid);
	expect(onComplete).not.toHaveBeenCalled();
	await finger.lift();
	await expect.poll(() => onComplete.mock.calls).toEqual([[slid]]);
	expect(page.innerText).toContain(String(slid));

	await openField(String(slid));
	await userEvent.keyboard('25');
	// The row reports a number from the first digit on, and limits it to the bounds.
	expect(onChange.mock.calls).toEqual([[2], [20]]);
	await userEvent.keyboard('{Enter}');
	await expect.poll(position).toBe(20);

	(row().element() as HTMLElement).focus();
	await userEvent.keyboard('{ArrowUp}{ArrowDown}{ArrowDown}');
	expect(onChange.mock.calls.slice(2)).toEqual([[19], [18]]);
	await expect.poll(position).toBe(18);
	expect(row().element().ariaLabel).toBe('Size. Value is 18 .');
});

it.each<[string, Partial<ComponentProps<typeof Range>>, number]>([
	['its value', { value: 4, defaultValue: 5 }, 4],
	['the default in place of 0', { value: 0, defaultValue: 5 }, 5],
	['0 amid its range', { value: 0, minimumValue: -10 }, 0],
	['the lower bound', { minimumValue: 3 }, 3],
])('begins with %s', async (_case, props, expected) => {
	await draw(<Range {...props} />);
	expect(position()).toBe(expected);
});

it('changes nothing when a number is only touched, and takes a comma for the point', async () => {
	await draw(<Range value={33.33} maximumValue={100} step={0.1} decimalNum={1} />);
	await tapOn(browser.getByText('33.3'));
	await expect.element(field()).toHaveFocus();
	await userEvent.keyboard('{Enter}');
	await expect.poll(() => field().query()).toBeNull();
	expect(onChange).not.toHaveBeenCalled();

	await openField('33.3');
	await userEvent.keyboard('2,75x');
	expect(shown()).toBe('2,75');
	expect(onChange.mock.calls).toEqual([[2], [2], [2.7], [2.8], [2.8]]);
	expect(announce).toHaveBeenLastCalledWith('Current value is 2.8');
	await userEvent.keyboard('{Enter}');
	await expect.poll(shown).toContain('2.8');
});

it('steps while a button is held, ever faster, and stops when it is let go', async () => {
	vi.useFakeTimers();
	await draw(<StepperCell label="Size" value={0} onChange={onChange} />);
	const times: number[] = [];
	onChange.mockImplementation(() => times.push(Date.now()));
	const button = browser.getByTestId('Increment').element();
	const press = (type: string) =>
		button.dispatchEvent(new MouseEvent(type, { bubbles: true, cancelable: true, buttons: 1 }));
	press('mousedown');
	await vi.advanceTimersByTimeAsync(5000);
	press('mouseup');
	const steps = times.map((time) => time - times[0]!);
	expect(steps.slice(0, 4)).toEqual([0, 700, 900, 1100]);
	expect(steps.slice(10, 13)).toEqual([2500, 2600, 2700]);
	expect(steps.at(-1)! - steps.at(-2)!).toBe(16);
	await vi.advanceTimersByTimeAsync(1000);
	expect(onChange).toHaveBeenCalledTimes(steps.length);
	for (const type of ['mousedown', 'mouseup', 'click']) press(type);
	expect(onChange).toHaveBeenCalledTimes(steps.length + 1);
});

it('goes no further than its bounds, held or typed', async () => {
	await draw(<Stepper value={3} min={1} max={4} shouldDisplayTextInput />);
	const finger = await touch(pointOn(browser.getByTestId('Increment').element()), 1000);
	await finger.lift();
	expect(onChange.mock.calls).toEqual([[4]]);
	await openField('4');
	await userEvent.keyboard('9');
	expect(onChange).toHaveBeenLastCalledWith(4);
	await tapOn(browser.getByTestId('Decrement'));
	await expect.poll(shown).toContain('3');
	expect(onChange).toHaveBeenLastCalledWith(3);
});

it('says the last of several quick steps on iOS', async () => {
	platform.mockReturnValue('ios');
	await draw(<Stepper value={3} unitLabel="Pixels (px)" />);
	(row().element() as HTMLElement).focus();
	await userEvent.keyboard('{ArrowUp}{ArrowUp}{ArrowUp}');
	await expect.poll(() => announce.mock.calls).toEqual([['6 Pixels (px) Size']]);
});

it('steps lengths by what their unit asks for, and slides percentages', async () => {
	setPlatform('android');
	const onUnitChange = vi.fn();
	const props = { min: 0, max: 100, onUnitChange };
	await draw(<Unit {...props} value={1.25} unit="em" />);
	await tapOn(browser.getByTestId('Increment'));
	expect(onChange).toHaveBeenCalledWith(1.26);
	expect(row().element().ariaLabel).toBe('Size. Value is 1.26 ems.');
	await tapOn(browser.getByLabelText('Current unit is em'));
	await userEvent.click(browser.getByText('Percentage (%)'));
	expect(onUnitChange).toHaveBeenCalledWith('%');

	await draw(<Unit key="%" {...props} value={50} unit="%" />);
	expect(position()).toBe(50);
	await draw(<Unit key="none" {...props} value={1.5} units={false} step={0.01} />);
	expect(page.textContent).not.toMatch(/[a-z%]$/);
	expect(browser.getByLabelText(/^Current unit/).query()).toBeNull();
});

it('gives a range control the cell of its type', async () => {
	await draw(<RangeControl label="Size" value={0} initialPosition={5} onChange={onChange} />);
	expect(position()).toBe(5);
	await draw(
		<RangeControl label="Size" type="stepper" value={3} max={3} help="Help" onChange={onChange} />,
	);
	expect(page.innerText).not.toContain('Help');
	await tapOn(browser.getByTestId('Increment'));
	expect(onChange).not.toHaveBeenCalled();
});
