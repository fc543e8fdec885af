import { mountEditor } from '@veltrane/preview/testing/mount-editor';
import { pointOn, tap } from '@veltrane/preview/testing/touch';
import { expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';

const choose = (text: string) => userEvent.click(page.getByText(text, { exact: true }));

test('the card is selected by one tap, and leads to the settings with the next', async () => {
	const { host, savedHtml } = await mountEditor({ html: '<!-- vt:latest-posts /-->' });
	await expect.element(page.getByText('CUSTOMIZE')).toBeVisible();
	await tap(pointOn(page.getByText('CUSTOMIZE').element()));
	await expect.element(page.getByLabelText('Open Settings')).toBeVisible();
	await expect.element(page.getByText('Post content')).not.toBeInTheDocument();

	await choose('CUSTOMIZE');
	await choose('Show post content');
	await expect.element(page.getByText('Excerpt length (words)')).toBeVisible();
	await choose('Only show excerpt');
	await expect.element(page.getByText('Excerpt length (words)')).not.toBeInTheDocument();
	await choose('Order by');
	await choose('A → Z');
	await expect
		.poll(savedHtml)
		.toBe(
			'<!-- vt:latest-posts {"displayPostContent":true,"displayPostContentRadio":"full_post","order":"asc","orderBy":"title"} /-->',
		);
	host.emit('onUndoPressed');
	await expect
		.poll(savedHtml)
		.toBe(
			'<!-- vt:latest-posts {"displayPostContent":true,"displayPostContentRadio":"full_post"} /-->',
		);
});
