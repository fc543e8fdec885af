import { pointOn, tap } from '@veltrane/preview/testing/touch';
import { useState } from 'react';
import { Text } from 'react-native';
import { expect, it, vi } from 'vitest';
import { page as browser } from 'vitest/browser';

import { draw, page } from '../../testing';
import { FooterMessageControl, RadioControl, ToggleControl } from './index';

it('explains what a toggle does, on and off', async () => {
	const Setting = () => {
		const [isOn, setIsOn] = useState(true);
		return (
			<ToggleControl
				label="Crop images"
				help={(checked) => (checked ? 'All alike' : 'Each by itself')}
				checked={isOn}
				onChange={setIsOn}
			/>
		);
	};
	await draw(<Setting />);
	expect(page.innerText).toContain('All alike');
	await tap(pointOn(browser.getByText('Crop images').element()));
	await expect.poll(() => page.innerText).toContain('Each by itself');
});

it('says the help of a row with it, and leaves a note to speak for itself', async () => {
	await draw(
		<>
			<ToggleControl label="Loop" help={<Text>Plays again</Text>} onChange={() => {}} />
			<FooterMessageControl label="Describe the image." />
		</>,
	);
	const labels = [...page.querySelectorAll('[aria-label]')].map(({ ariaLabel }) => ariaLabel);
	expect(labels).toEqual(['Loop, Plays again. Off']);
});

it('marks the option that is just the selected value', async () => {
	const onChange = vi.fn();
	const options = [
		{ label: 'Text', value: '1' },
		{ label: 'Number', value: 1 },
	];
	await draw(<RadioControl<string | number> {...{ options, selected: 1, onChange }} />);
	const isSelected = (name: string) =>
		browser.getByRole('radio', { name }).element().getAttribute('aria-checked');
	expect([isSelected('Text'), isSelected('Number')]).toEqual(['false', 'true']);
	await tap(pointOn(browser.getByText('Text').element()));
	await expect.poll(() => onChange.mock.calls).toEqual([['1']]);
});
