/*
 * Opens the menu of the collapsed control twice and chooses first the current value, then another
 * one. The allowed values are passed in a different order from that of the menu, so the text of
 * the sheet shows which order wins.
 */
import { createRoot } from 'react-dom/client';
import { expect, onTestFinished, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { JustifyContentControl } from './justify-content-control';

test('offers what is allowed in one order, and clears the value when it is chosen again', async () => {
	const container = document.body.appendChild(document.createElement('div'));
	const root = createRoot(container);
	onTestFinished(() => {
		root.unmount();
		container.remove();
	});
	const onChange = vi.fn();
	root.render(
		<JustifyContentControl
			allowedControls={['stretch', 'right', 'left']}
			value="right"
			onChange={onChange}
		/>,
	);
	const choose = async (option: string) => {
		await userEvent.click(page.getByLabelText('Change items justification'));
		const sheet = page.getByTestId('bottom-sheet');
		await expect.element(sheet.getByText(option)).toBeVisible();
		// Read before the click, because choosing an option closes the sheet.
		const text = sheet.element().textContent;
		await userEvent.click(sheet.getByText(option));
		// Without this wait, the next call could find the sheet that is still closing.
		await expect.element(sheet).not.toBeInTheDocument();
		return text;
	};
	expect(await choose('Justify items right')).toMatch(
		/Justify items leftJustify items rightStretch items$/,
	);
	await choose('Stretch items');
	expect(onChange.mock.calls).toEqual([[undefined], ['stretch']]);
});
