import { createRegistry } from '@veltrane/data';
import { RegistryProvider } from '@veltrane/data/react';
import { store } from '@veltrane/notices';
import { beforeEach, expect, it, vi } from 'vitest';
import { page as browser, userEvent } from 'vitest/browser';

import { draw, page } from '../../testing';
import { NoticeList } from './index';

let registry: ReturnType<typeof createRegistry>;
const ids = () =>
	registry
		.select(store)
		.getNotices()
		.map(({ id }) => id);

beforeEach(async () => {
	registry = createRegistry([store]);
	await draw(
		<RegistryProvider value={registry}>
			<NoticeList />
		</RegistryProvider>,
	);
});

it('shows the notices over each other, each for its own time', async () => {
	const { createSuccessNotice, createErrorNotice } = registry.dispatch(store);
	const start = performance.now();
	expect(page.textContent).toBe('');
	createSuccessNotice('Block copied', { id: 'copy' });
	createErrorNotice('Invalid URL.', { id: 'url' });
	await expect.poll(() => page.textContent).toBe('Block copiedInvalid URL.');
	const places = ['Block copied', 'Invalid URL.'].map((text) =>
		browser.getByText(text).element().parentElement!.getBoundingClientRect(),
	);
	expect(places[0]).toEqual(places[1]);

	// A notice that replaces one with the same id disappears when the first one would have.
	await new Promise((resolve) => setTimeout(resolve, 1500));
	createSuccessNotice('Block cut', { id: 'copy' });
	const replaced = performance.now();
	await expect.poll(() => page.textContent).toBe('Invalid URL.Block cut');
	await expect.poll(ids).toEqual([]);
	expect(performance.now() - start).toBeGreaterThan(3400);
	expect(performance.now() - replaced).toBeLessThan(3400);
	expect(page.textContent).toBe('');
});

it('hides a notice at a tap, also while it is coming, and removes it once', async () => {
	const onRemove = vi.fn();
	registry.dispatch(store).createInfoNotice('Saved', { id: 'saved' });
	const [notice] = registry.select(store).getNotices();
	await draw(<NoticeList notices={[notice!]} onRemove={onRemove} />);
	await userEvent.dblClick(browser.getByText('Saved'));
	await expect.poll(() => onRemove.mock.calls).toEqual([['saved']]);
	await new Promise((resolve) => setTimeout(resolve, 400));
	expect(onRemove).toHaveBeenCalledOnce();
});
