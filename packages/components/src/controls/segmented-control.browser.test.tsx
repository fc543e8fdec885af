import { Dimensions, View } from 'react-native';
import { expect, it, vi } from 'vitest';
import { page as browser, userEvent } from 'vitest/browser';

import { draw, page, settled } from '../testing';
import { SegmentedControl } from './segmented-control';

const { get } = Dimensions;

it('tells what is chosen, to begin with and at every press, and marks it', async () => {
	// The control must ignore what the handler returns.
	const onChoice = vi.fn().mockResolvedValue('done');
	await draw(
		<SegmentedControl segments={['Blocks', 'Synced patterns']} segmentHandler={onChoice} />,
	);
	const segment = (name: string) => browser.getByRole('button', { name }).element();
	const box = (element: Element) => {
		const { x, width } = element.getBoundingClientRect();
		return [Math.round(x), Math.round(width)];
	};
	const indicator = () => segment('Blocks').previousElementSibling!;

	await settled();
	expect(box(indicator())).toEqual(box(segment('Blocks')));
	expect(segment('Blocks').clientHeight).toBe(44);
	for (const name of ['Synced patterns', 'Synced patterns']) {
		await userEvent.click(segment(name));
		await expect.poll(() => box(indicator())).toEqual(box(segment(name)));
		expect(segment(name).ariaPressed).toBe('true');
	}
	expect(onChoice.mock.calls.flat()).toEqual(['Blocks', 'Synced patterns', 'Synced patterns']);
	expect(page.querySelectorAll('[aria-pressed=true]')).toHaveLength(1);
	await draw(null);
});

it.each([100, 250])(
	'on a narrow phone it never lies on a neighbour of %i points',
	async (width) => {
		vi.spyOn(Dimensions, 'get').mockImplementation((name) => ({ ...get(name), width: 360 }));
		page.style.width = '360px';
		await draw(
			<SegmentedControl
				segments={['Colour', 'Gradient']}
				segmentHandler={() => {}}
				addonLeft={<View style={{ width: 24, height: 24 }} />}
				addonRight={<View testID="reset" style={{ width, height: 28 }} />}
			/>,
		);
		const last = browser
			.getByRole('button', { name: 'Gradient' })
			.element()
			.getBoundingClientRect();
		const reset = browser.getByTestId('reset').element().getBoundingClientRect();
		expect(reset.right).toBe(360 - 16);
		expect(reset.left >= last.right || reset.top >= last.bottom).toBe(true);
	},
);
