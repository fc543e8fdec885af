import { installHost } from '@veltrane/host';
import { useState } from 'react';
import { beforeEach, expect, it, vi } from 'vitest';
import { page as browser, userEvent } from 'vitest/browser';

import { PickerCell } from '../../sheet/picker';
import { draw, page, settled } from '../../testing';
import {
	ColorCell,
	CyclePickerCell,
	LinkCell,
	LinkSuggestionItemCell,
	RadioCell,
	SwitchCell,
} from './index';

const onChange = vi.fn();

beforeEach(() => {
	vi.clearAllMocks();
	installHost({});
});

it('is switched once, by the row and by the switch', async () => {
	function Setting({ help }: { help?: string }) {
		const [isOn, setIsOn] = useState(false);
		return (
			<SwitchCell
				label="Date"
				help={help}
				value={isOn}
				onValueChange={(value) => {
					onChange(value);
					setIsOn(value);
				}}
			/>
		);
	}
	await draw(<Setting />);
	const label = () => page.firstElementChild!.ariaLabel;
	expect(label()).toBe('Date. Off');
	await userEvent.click(browser.getByText('Date'));
	expect(label()).toBe('Date. On');
	await userEvent.click(browser.getByRole('switch'));
	expect(onChange.mock.calls).toEqual([[true], [false]]);
	await draw(<Setting help="Below the title" />);
	expect(label()).toBe('Date, Below the title. Off');
});

it.each([
	[3, 'Three', [[1]]],
	[1, 'One', [[2]]],
	[9, '', []],
])('takes the option after %s', async (value, name, calls) => {
	const options = ['One', 'Two', 'Three'].map((text, index) => ({ name: text, value: index + 1 }));
	await draw(<CyclePickerCell label="Level" {...{ options, value }} onChangeValue={onChange} />);
	expect(page.textContent).toBe(`Level${name}`);
	await userEvent.click(browser.getByText('Level'));
	expect(onChange.mock.calls).toEqual(calls);
});

it('opens a list of its options, and closes it at a choice or without one', async () => {
	const options = [
		{ value: 'a', label: 'Grid', separated: true },
		{ value: 'b', label: 'List', disabled: true },
	];
	const open = async (value: string) => {
		await draw(<PickerCell label="Layout" {...{ options, value }} onChangeValue={onChange} />);
		await userEvent.click(browser.getByText('Layout'));
		await settled();
	};
	const sheet = () => browser.getByTestId('bottom-sheet').query();

	await open('unknown');
	expect(page.textContent).toBe('Layoutunknown');
	await userEvent.click(browser.getByRole('button', { name: 'List' }), { force: true });
	expect(sheet()).not.toBeNull();
	await userEvent.click(browser.getByText('Cancel'));
	await expect.poll(sheet).toBeNull();
	expect(onChange).not.toHaveBeenCalled();

	await open('b');
	expect(page.textContent).toBe('LayoutList');
	await userEvent.click(browser.getByRole('button', { name: 'Grid' }));
	await expect.poll(sheet).toBeNull();
	expect(onChange.mock.calls).toEqual([['a']]);
});

it.each([
	['no colour', <ColorCell label="Text" />, 'TextDefault'],
	['a colour', <ColorCell label="Text" color="#f00" />, 'Text'],
	['a link', <LinkCell value="https://a.example" />, 'Link tohttps://a.example'],
	['a masked link', <LinkCell value="https://a.example" valueMask="Page" />, 'Link toPage'],
	['no link', <LinkCell />, 'Link toSearch or type URL'],
	[
		'what was found',
		<LinkSuggestionItemCell
			suggestion={{ url: 'https://a.example', title: 'A page', type: 'page' }}
			onLinkPicked={onChange}
		/>,
		'A pagehttps://a.example',
	],
	[
		'what was typed',
		<LinkSuggestionItemCell
			suggestion={{ url: 'tel:555', type: 'tel', isDirectEntry: true }}
			onLinkPicked={onChange}
		/>,
		'tel:555Add this telephone link',
	],
])('shows %s', async (_case, cell, expected) => {
	await draw(cell);
	expect(page.textContent).toBe(expected);
});

it('tells which choice is taken', async () => {
	await draw([
		<RadioCell key="1" label="Grid" selected onPress={onChange} />,
		<RadioCell key="2" label="List" onPress={onChange} />,
	]);
	const radio = (name: string) => browser.getByRole('radio', { name });
	expect(radio('Grid').element().getAttribute('aria-checked')).toBe('true');
	await userEvent.click(radio('List'));
	expect(onChange).toHaveBeenCalledOnce();
});
