import { group } from '@veltrane/icons';
import { mountEditor } from '@veltrane/preview/testing/mount-editor';
import { tapAfter } from '@veltrane/preview/testing/tap';
import { beforeAll, expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { addBoxBlock, box, paragraph } from '../../testing';

beforeAll(() =>
	addBoxBlock({
		icon: group,
		attributes: { label: { type: 'string' } },
		__experimentalLabel: ({ label }) => label,
	}),
);

const navigateUp = page.getByLabelText('Navigate Up');
/** Returns the toolbar's hidden element while the toolbar isn't shown. */
const getHidden = (part = navigateUp) => part.element().closest('[aria-hidden="true"]');

test('says where the selected block stands, and leads out of there', async () => {
	const fits = 'A name of exactly thirty-five signs';
	await mountEditor({
		html: [
			paragraph('Outside'),
			box({ label: fits }, box({ label: `${fits}!` }, paragraph('Inside'))),
		].join('\n\n'),
	});
	await tapAfter('Inside');
	await expect.element(page.getByText('Paragraph')).toBeVisible();
	await userEvent.click(navigateUp);
	await expect.element(page.getByText('A name of exactly thirty-five si...')).toBeVisible();
	await userEvent.click(navigateUp);
	await expect.element(page.getByText(fits)).toBeVisible();
	await expect.element(navigateUp).not.toBeInTheDocument();

	await tapAfter('Outside');
	await expect
		.poll(() => getHidden(page.getByText(fits)))
		.toHaveStyle({ opacity: '0', pointerEvents: 'none' });
});

test('lies neither on the title nor under a notice, and leaves the post as long as it is', async () => {
	const editor = await mountEditor({
		title: 'A title',
		html: [box({}, paragraph('Inside')), paragraph('Outside')].join('\n\n'),
	});
	await tapAfter('Inside');
	await expect.element(navigateUp).toBeVisible();
	const { top } = page.getByText('A title').element().getBoundingClientRect();
	expect(top).toBeGreaterThanOrEqual(navigateUp.element().getBoundingClientRect().bottom);

	editor.host.emit('showNotice', { message: 'Saved' });
	await expect.element(page.getByText('Saved')).toBeVisible();
	await userEvent.click(navigateUp);
	await expect.element(navigateUp).not.toBeInTheDocument();
	await userEvent.click(page.getByText('Saved'));
	await tapAfter('Inside');

	// The height of the post must not change, as all texts would move if the user has scrolled to the end.
	const post = page.getByLabelText('block-list').element().firstElementChild!;
	const height = post.clientHeight;
	await tapAfter('Outside');
	await expect.poll(() => getHidden()).not.toBeNull();
	expect(post.clientHeight).toBe(height);
});
