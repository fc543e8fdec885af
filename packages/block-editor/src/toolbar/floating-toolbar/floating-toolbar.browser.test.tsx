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
		.poll(() => page.getByText(fits).element().closest('[aria-hidden="true"]'))
		.toHaveStyle({ opacity: '0', pointerEvents: 'none' });
});
