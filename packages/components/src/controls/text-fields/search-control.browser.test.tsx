import { useState } from 'react';
import { Platform } from 'react-native';
import { afterEach, expect, it, vi } from 'vitest';
import { page as browser, userEvent } from 'vitest/browser';

import { draw, mockKeyboard, page } from '../../testing';
import { SearchControl } from './search-control';

const onChange = vi.fn();
function Search() {
	const [value, setValue] = useState('');
	onChange.mockImplementation(setValue);
	return <SearchControl value={value} onChange={onChange} />;
}

const field = () => browser.getByPlaceholder('Search blocks');
const text = () => (field().element() as HTMLInputElement).value;
const buttons = () =>
	[...page.querySelectorAll('[role=button]')].map((button) => button.getAttribute('aria-label'));

afterEach(() => vi.restoreAllMocks());

it.each([
	['android', ['Cancel search', 'Clear search']],
	['ios', ['Clear search', 'Cancel search']],
] as const)('searches, clears and cancels on %s', async (system, expected) => {
	vi.spyOn(Platform, 'OS', 'get').mockReturnValue(system);
	await draw(<Search />);
	expect(buttons()).toEqual([]);
	await userEvent.type(field(), 'quote');
	await expect.poll(buttons).toEqual(expected);
	await userEvent.click(browser.getByLabelText('Clear search'));
	await expect.poll(text).toBe('');
	expect(buttons()).toEqual(['Cancel search']);
	await userEvent.type(field(), 'list');
	await userEvent.click(browser.getByLabelText('Cancel search'));
	await expect.poll(buttons).toEqual([]);
	expect(text()).toBe('');
	expect(document.activeElement).toBe(document.body);
});

it.each([
	['android', ''],
	['ios', 'quote'],
] as const)(
	'on %s keeps %j of the search when the keyboard is hidden',
	async (system, expected) => {
		vi.spyOn(Platform, 'OS', 'get').mockReturnValue(system);
		const keyboard = mockKeyboard();
		await draw(<Search />);
		await userEvent.type(field(), 'quote');
		keyboard.tell('keyboardDidHide');
		await new Promise((resolve) => setTimeout(resolve, 50));
		expect(text()).toBe(expected);
	},
);
