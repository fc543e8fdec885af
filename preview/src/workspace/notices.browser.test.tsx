import { KitProvider } from '@veltrane/components/browser';
import { dispatch, select } from '@veltrane/data';
import { store } from '@veltrane/notices';
import { createRoot } from 'react-dom/client';
import { expect, it, onTestFinished } from 'vitest';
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
	dispatch(store).createSuccessNotice('Saved', { type: 'snackbar' });
	dispatch(store).createErrorNotice('Broken');
	await expect.element(page.getByText('Saved')).toBeVisible();
	await expect
		.poll(() =>
			select(store)
				.getNotices()
				.map(({ content }) => content),
		)
		.toEqual(['Broken']);
});
