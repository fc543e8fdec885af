import { KitProvider } from '@veltrane/components/browser';
import { dispatch, select } from '@veltrane/data';
import { store } from '@veltrane/notices';
import { createRoot } from 'react-dom/client';
import { expect, it, onTestFinished, vi } from 'vitest';
import { page } from 'vitest/browser';
import { Notices } from './notices';

it('lets a notice go by itself, unless something is to be done about it', async () => {
	const root = createRoot(document.body.appendChild(document.createElement('div')));
	onTestFinished(() => {
		root.unmount();
		dispatch(store).removeAllNotices();
	});
	root.render(
		<KitProvider>
			<Notices />
		</KitProvider>,
	);
	const restore = vi.fn();
	const notices = () =>
		select(store)
			.getNotices()
			.map(({ content }) => content);
	dispatch(store).createSuccessNotice('Saved', { actions: [{ label: 'View', url: '/view' }] });
	dispatch(store).createErrorNotice('Broken');
	dispatch(store).createWarningNotice('Gone', {
		actions: [{ label: 'Restore', onClick: restore }],
	});
	await expect.element(page.getByRole('link', { name: /^View/ })).toHaveAttribute('href', '/view');
	await expect.poll(notices).toEqual(['Broken', 'Gone']);
	await page.getByRole('button', { name: 'Restore' }).click();
	expect(restore).toHaveBeenCalledOnce();
	expect(notices()).toEqual(['Broken']);
});
