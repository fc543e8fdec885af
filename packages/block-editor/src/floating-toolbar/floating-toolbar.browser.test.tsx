import { registerBlockType } from '@veltrane/blocks';
import { addAction } from '@veltrane/hooks';
import { group } from '@veltrane/icons';
import { mountEditor } from '@veltrane/preview/testing/mount-editor';
import { tapAfter } from '@veltrane/preview/testing/tap';
import { beforeAll, expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { InnerBlocks } from '..';

const paragraph = (text: string) => `<!-- vt:paragraph -->\n<p>${text}</p>\n<!-- /vt:paragraph -->`;
const box = (label: string, content: string) =>
	`<!-- vt:test/box {"label":"${label}"} -->\n${content}\n<!-- /vt:test/box -->`;

beforeAll(() => {
	addAction('native.post-register-core-blocks', 'test/box', () =>
		registerBlockType('test/box', {
			title: 'Box',
			category: 'design',
			icon: group,
			apiVersion: 3,
			attributes: { label: { type: 'string' } },
			__experimentalLabel: ({ label }) => label,
			edit: () => <InnerBlocks />,
			save: () => <InnerBlocks.Content />,
		}),
	);
});

const navigateUp = page.getByLabelText('Navigate Up');

test('says where the selected block stands, and leads out of there', async () => {
	const fits = 'A name of exactly thirty-five signs';
	await mountEditor({
		html: [paragraph('Outside'), box(fits, box(`${fits}!`, paragraph('Inside')))].join('\n\n'),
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
