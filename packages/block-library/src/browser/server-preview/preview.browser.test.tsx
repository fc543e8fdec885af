import { setFetchHandler } from '@veltrane/fetch';
import { act } from 'react';
import { createRoot } from 'react-dom/client';
import { expect, it, onTestFinished, vi } from 'vitest';
import { ServerBlockPreviewBase } from '.';

it('asks once changes have come to rest, and spins only while the latest request is slow', async () => {
	const answers: ((answer: object) => void)[] = [];
	setFetchHandler(() => new Promise((answer) => answers.push(answer)));
	vi.stubGlobal('IS_REACT_ACT_ENVIRONMENT', true);
	vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
	onTestFinished(() => void vi.useRealTimers());
	const element = document.createElement('div');
	const root = createRoot(element);
	async function show(page: number, time: number): Promise<void> {
		await act(async () =>
			root.render(<ServerBlockPreviewBase block="core/rss" urlQueryArgs={{ page }} />),
		);
		await act(() => vi.advanceTimersByTimeAsync(time));
	}
	const answer = (index: number, body: object) => act(async () => answers[index]!(body));
	const state = () => [
		answers.length,
		/<div>(\w+)<\/div>/.exec(element.querySelector('iframe')?.srcdoc ?? '')?.[1] ??
			element.textContent,
		Boolean(element.querySelector('[role=progressbar]')),
	];

	await show(1, 0);
	await show(2, 200);
	await show(3, 500);
	await answer(1, { rendered: 'Third' });
	await answer(0, { rendered: 'First' });
	await show(3, 2000);
	expect(state()).toEqual([2, 'Third', false]);

	await show(4, 1499);
	expect(state()).toEqual([3, 'Third', false]);
	await show(4, 1);
	expect(state()).toEqual([3, 'Third', true]);
	await answer(2, { rendered: '' });
	expect(state()).toEqual([3, 'Block rendered as empty.', false]);

	await show(5, 500);
	await answer(3, {});
	expect(state()).toEqual([4, expect.stringMatching(/^Error loading block/), false]);
});
