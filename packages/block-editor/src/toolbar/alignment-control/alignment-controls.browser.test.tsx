/*
 * Mounts each of the three alignment toolbars uncollapsed in a real page, with "center" as the
 * current value. Each row gives the labels expected with the default options, then the button to
 * choose and the value that it must report.
 */
import type { ComponentType } from 'react';
import { createRoot } from 'react-dom/client';
import { expect, onTestFinished, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { AlignmentToolbar, BlockAlignmentToolbar, BlockVerticalAlignmentToolbar } from '.';

interface ToolbarProps {
	value?: string;
	onChange: (value: string | undefined) => void;
	isCollapsed: boolean;
}

test.each<[string, unknown, string[], string, string, string]>([
	[
		'a text',
		AlignmentToolbar,
		['Align text left', 'Align text center', 'Align text right'],
		'center',
		'Align text right',
		'right',
	],
	[
		'a block',
		BlockAlignmentToolbar,
		['None', 'Align left', 'Align center', 'Align right', 'Wide width', 'Full width'],
		'center',
		'Wide width',
		'wide',
	],
	[
		'what is in a block',
		BlockVerticalAlignmentToolbar,
		['Align top', 'Align middle', 'Align bottom'],
		'center',
		'Align top',
		'top',
	],
])('%s is aligned, and no longer when the same is chosen again', async (...row) => {
	const [, control, titles, value, chosen, expected] = row;
	const Toolbar = control as ComponentType<ToolbarProps>;
	const container = document.body.appendChild(document.createElement('div'));
	const root = createRoot(container);
	// Registered before the first assertion, so that a failing row doesn't leave its buttons to
	// the next row, which looks for buttons in the whole page.
	onTestFinished(() => {
		root.unmount();
		container.remove();
	});
	const onChange = vi.fn();
	root.render(<Toolbar isCollapsed={false} value={value} onChange={onChange} />);

	const buttons = page.getByRole('button');
	// React may render after render() has returned, hence the polling. The comparison also fixes
	// the order of the buttons.
	await expect
		.poll(() => buttons.all().map((button) => button.element().ariaLabel))
		.toEqual(titles);
	await userEvent.click(container.querySelector('[aria-pressed=true]')!);
	// The mock never changes the value, so "center" is still active at this second click.
	await userEvent.click(page.getByLabelText(chosen));
	expect(onChange.mock.calls).toEqual([[undefined], [expected]]);
});
