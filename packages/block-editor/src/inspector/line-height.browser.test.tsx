import { createRoot } from 'react-dom/client';
import { expect, onTestFinished, test } from 'vitest';
import { page } from 'vitest/browser';
import { LineHeightControl } from './line-height';

test.each([
	[undefined, '1.5'],
	['normal', '1.5'],
	['1.8', '1.8'],
	['32px', '2'],
	['120%', '1.2'],
])('a line height of %s shows as %s', async (value, shown) => {
	const container = document.body.appendChild(document.createElement('div'));
	const root = createRoot(container);
	onTestFinished(() => {
		root.unmount();
		container.remove();
	});
	root.render(<LineHeightControl value={value} onChange={() => {}} />);
	await expect
		.element(page.getByRole('slider'))
		.toHaveAccessibleName(`Line Height. Value is ${shown} .`);
	await expect.element(page.getByRole('button', { name: 'Increase' })).toBeEnabled();
});
