import { plus } from '@veltrane/icons';
import { holdUntil } from '@veltrane/preview/testing/touch';
import { Text, View } from 'react-native';
import { GestureHandlerRootView } from 'react-native-gesture-handler';
import { expect, it, vi } from 'vitest';
import { page as browser, userEvent } from 'vitest/browser';

import { Provider as SlotFillProvider } from '../../composition/slot-fill';
import { draw, page } from '../../testing';
import { Tooltip } from '../tooltip';
import { Button } from './index';

const button = () => browser.getByRole('button');

it.each([
	['at rest', {}, { opacity: '1', 'aria-pressed': null }],
	['pressed', { isPressed: true }, { opacity: '1', 'aria-pressed': 'true' }],
	[
		'disabled in either way',
		{ disabled: false, 'aria-disabled': true, isPressed: true },
		{
			opacity: '0.3',
			'aria-pressed': 'true',
			'aria-disabled': 'true',
		},
	],
])('tells and shows that it is %s', async (_state, props, expected) => {
	await draw(<Button icon={plus} label="Add" {...props} />);
	const element = button().element();
	for (const [name, value] of Object.entries(expected)) {
		const found =
			name === 'opacity'
				? getComputedStyle(element.firstElementChild!).opacity
				: element.getAttribute(name);
		expect(found, name).toBe(value);
	}
	expect(element.getAttribute('aria-label')).toBe('Add');
	const { width, height } = element.getBoundingClientRect();
	expect(Math.min(width, height)).toBeGreaterThanOrEqual(44);
});

it('is pressed by a tap, unless it is disabled', async () => {
	const onClick = vi.fn();
	await draw(<Button icon={plus} onClick={onClick} />);
	await userEvent.click(button());
	expect(onClick).toHaveBeenCalledOnce();
	await draw(<Button icon={plus} onClick={onClick} disabled />);
	await userEvent.click(button(), { force: true });
	expect(onClick).toHaveBeenCalledOnce();
});

it('takes a long press for itself, and not for a press', async () => {
	const onClick = vi.fn();
	const onLongPress = vi.fn();
	await draw(
		<GestureHandlerRootView>
			<Button icon={plus} onClick={onClick} onLongPress={onLongPress} />
		</GestureHandlerRootView>,
	);
	await holdUntil(button().element(), () => expect.poll(() => onLongPress).toHaveBeenCalled());
	expect(onLongPress).toHaveBeenCalledOnce();
	expect(onClick).not.toHaveBeenCalled();
	await userEvent.click(button());
	expect(onClick).toHaveBeenCalledOnce();
	expect(onLongPress).toHaveBeenCalledOnce();
});

it('tells its content how it stands, and sets the subscript after it', async () => {
	const Content = (props: { isPressed?: boolean; colorScheme?: string }) => (
		<Text>{`${props.isPressed} ${props.colorScheme} `}</Text>
	);
	await draw(
		<Button isPressed data-subscript="2" fixedRatio={false}>
			<Content />
		</Button>,
	);
	expect(page.textContent).toBe('true light 2');
});

it.each([
	['a shown tooltip', { label: 'Add', showTooltip: true }, true],
	['no tooltip unless asked', { label: 'Add' }, false],
	['no tooltip without a label', { showTooltip: true }, false],
	['no tooltip when disabled', { label: 'Add', showTooltip: true, disabled: true }, false],
])('has %s', async (_case, props, expected) => {
	await draw(
		<SlotFillProvider>
			<Tooltip.Slot>
				<View style={{ marginTop: 100, marginLeft: 100 }}>
					<Button icon={plus} {...props} />
				</View>
			</Tooltip.Slot>
		</SlotFillProvider>,
	);
	expect(page.textContent).toBe(expected ? 'Add' : '');
});
