import { link } from '@veltrane/icons';
import { useState } from 'react';
import { Platform, Text } from 'react-native';
import { beforeEach, expect, it, vi } from 'vitest';
import { page as browser, userEvent } from 'vitest/browser';

import { draw, page } from '../../testing';
import { TextControl } from '../text-fields/text-control';
import { Cell } from './index';
import type { CellProps } from './index';

beforeEach(() => {
	vi.restoreAllMocks();
});

const row = () => page.firstElementChild as HTMLElement;
const field = () => page.querySelector('input');

function Editable({ initial = '', ...props }: CellProps & { initial?: string }) {
	const [value, setValue] = useState(initial);
	return <Cell label="Name" value={value} onChangeValue={setValue} {...props} />;
}

it('shows its value as a text, and as a field while it is edited', async () => {
	const onSubmit = vi.fn();
	await draw(<Editable initial="Oak" onSubmit={onSubmit} />);
	expect([field(), row().ariaLabel]).toEqual([null, 'Name, Oak']);
	await userEvent.click(browser.getByText('Name'));
	expect(document.activeElement).toBe(field());
	await userEvent.keyboard(' tree{Enter}');
	expect(onSubmit).toHaveBeenCalledOnce();
	await expect.poll(field).toBeNull();
	expect(row().ariaLabel).toBe('Name, Oak tree');
});

it('shows its placeholder in a field that a tap on the row reaches', async () => {
	await draw(<Editable valuePlaceholder="Add a name" autoCapitalize="none" />);
	expect([field()?.placeholder, field()?.autocapitalize, row().ariaLabel]).toEqual([
		'Add a name',
		'none',
		'Name. Empty',
	]);
	await userEvent.click(browser.getByText('Name'));
	await userEvent.keyboard('Elm');
	expect(field()?.value).toBe('Elm');
	(document.activeElement as HTMLElement).blur();
	await expect.poll(field).toBeNull();
});

it.each<[string, CellProps, string | null]>([
	['its label alone', { label: 'Reset', onPress() {} }, 'Reset'],
	['label, value and help', { label: 'Width', value: 5, help: 'In points' }, 'Width, 5, In points'],
	['help and no value', { label: 'Width', value: 0, help: 'In points' }, 'Width, In points. Empty'],
	[
		'no value where none can be filled in',
		{ label: 'Linear', value: '', editable: false },
		'Linear',
	],
	['what the caller says', { label: 'Width', value: '5', accessibilityLabel: 'Wide' }, 'Wide'],
	['nothing when it isn’t one element', { label: 'Width', accessible: false }, null],
	['nothing of a label that is no text', { label: <Text>Note</Text>, value: '' }, null],
])('is read out with %s', async (_case, props, expected) => {
	await draw(<Cell {...props} />);
	expect(row().ariaLabel).toBe(expected);
});

it.each<[string, CellProps, 'ios' | 'android', number[]]>([
	['under the label of a row with icon and value', { icon: link, value: '' }, 'ios', [36]],
	['with a wider gap on Android', { icon: link, value: '' }, 'android', [56]],
	['across a row without a value', { icon: link }, 'ios', [0]],
	['where it is told to', { separatorType: 'leftMargin' }, 'ios', [36]],
	['nowhere', { separatorType: 'none' }, 'ios', []],
])('draws its line %s', async (_case, props, os, starts) => {
	vi.spyOn(Platform, 'OS', 'get').mockReturnValue(os);
	await draw(<Cell label="Row" {...props} />);
	const lines = [...row().children].filter((child) => child.clientHeight <= 1);
	expect(lines.map((line) => line.getBoundingClientRect().left)).toEqual(starts);
});

it('puts its value under its label where both don’t fit, with the rest of the row beside them', async () => {
	const top = (text: string) => browser.getByText(text).element().getBoundingClientRect().top;
	await draw([
		<Cell key="1" label="Size" value="Large" />,
		<Cell key="2" icon={link} label={'A'.repeat(30)} value="A long one">
			<Text>›</Text>
		</Cell>,
	]);
	expect(top('Large')).toBe(top('Size'));
	expect(top('A long one')).toBeGreaterThan(top('AAA'));
	expect(top('›')).toBeLessThan(top('A long one'));
});

it('has what it holds beside an icon that has no label', async () => {
	await draw([
		<Cell key="1" icon={link} cellContainerStyle={{ justifyContent: 'flex-start' }}>
			<Text>A page</Text>
		</Cell>,
		<Editable key="2" icon={link} label="" initial="a" valuePlaceholder={'A'.repeat(60)} />,
	]);
	expect(browser.getByText('A page').element().getBoundingClientRect().left).toBeLessThan(48);
	const middleOf = (element: Element) => {
		const { top, height } = element.getBoundingClientRect();
		return top + height / 2;
	};
	const typed = browser.getByText('a', { exact: true }).element();
	expect(middleOf(typed)).toBeCloseTo(middleOf(page.lastElementChild!.querySelector('svg')!), 0);
});

it('does nothing while it is disabled, and tells so', async () => {
	const onPress = vi.fn();
	const onChangeValue = vi.fn();
	await draw([
		<Cell key="1" label="Row" onPress={onPress} disabled />,
		<Cell key="2" label="Name" value="" onChangeValue={onChangeValue} disabled />,
		<TextControl key="3" label="Read" value="only" />,
	]);
	for (const label of ['Row', 'Name', 'Read']) {
		await userEvent.click(browser.getByText(label, { exact: true }), { force: true });
	}
	await userEvent.keyboard('x');
	expect([onPress, onChangeValue].map((handler) => handler.mock.calls)).toEqual([[], []]);
	expect(row().ariaDisabled).toBe('true');
});
