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

test('lies neither on the title nor under a notice, and leaves the end of a post where it is', async () => {
	const lines = Array.from({ length: 40 }, (_, index) => paragraph(`Line ${index}.`));
	const editor = await mountEditor({
		title: 'A title',
		html: [box({}, paragraph('Inside')), ...lines, box({}, paragraph('At the end'))].join('\n\n'),
	});
	await tapAfter('Inside');
	await expect.element(navigateUp).toBeVisible();
	const pill = navigateUp.element().closest('[aria-hidden]')!;
	const { top } = page.getByText('A title').element().getBoundingClientRect();
	expect(top).toBeGreaterThanOrEqual(pill.getBoundingClientRect().bottom);

	editor.host.emit('showNotice', { message: 'Saved' });
	await expect.poll(() => pill).toHaveStyle({ opacity: '0', pointerEvents: 'none' });
	await userEvent.click(page.getByText('Saved'));
	await expect.poll(() => pill).toHaveStyle({ opacity: '1' });

	const list = page.getByLabelText('block-list').element();
	const scrollToEnd = () => list.scrollTo({ top: list.scrollHeight });
	scrollToEnd();
	await tapAfter('At the end');
	scrollToEnd();
	const place = list.scrollTop;
	await tapAfter('Line 39.');
	await expect.poll(() => pill).toHaveStyle({ opacity: '0' });
	expect(list.scrollTop).toBe(place);
});
