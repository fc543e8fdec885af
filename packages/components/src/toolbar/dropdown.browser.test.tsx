/*
 * Drives a dropdown by clicks in a browser. Toggle and content are plain texts, so the page's text
 * shows the state, while a spy collects the reports.
 */
import { Text } from 'react-native';
import { expect, it, vi } from 'vitest';
import { page as browser, userEvent } from 'vitest/browser';

import { draw, page } from '../testing';
import { Dropdown } from './dropdown';

it('opens and closes its content, and tells of each change, going away included', async () => {
	const onToggle = vi.fn();
	await draw(
		<Dropdown
			onToggle={onToggle}
			renderToggle={(args) => <Text onPress={args.onToggle}>toggle</Text>}
			renderContent={({ isOpen, onClose }) => <Text onPress={onClose}>{`open ${isOpen}`}</Text>}
		/>,
	);
	expect(page.textContent).toBe('toggle');
	await userEvent.click(browser.getByText('toggle'));
	await userEvent.click(browser.getByText('open true'));
	await expect.poll(() => page.textContent).toBe('toggle');
	await userEvent.click(browser.getByText('toggle'));
	await expect.poll(() => onToggle.mock.calls.flat()).toEqual([true, false, true]);
	await draw(null);
	// Unmounting while the content is open runs the cleanup of the dropdown's effect, which adds
	// the last `false`.
	expect(onToggle.mock.calls.flat()).toEqual([true, false, true, false]);
});
