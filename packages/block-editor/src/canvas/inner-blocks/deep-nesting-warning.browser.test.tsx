/*
 * Mounts two paragraphs inside eleven boxes, opens the details of the warning shown in their
 * place, and ungroups the innermost box. The saved markup must then have ten boxes, with both
 * texts drawn again.
 */
import { mountEditor } from '@veltrane/preview/testing/mount-editor';
import { beforeAll, expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { addBoxBlock, box, paragraph } from '../../testing';

// Reversing the blocks makes it visible in the saved markup that the box's own transform did the
// ungrouping.
beforeAll(() =>
	addBoxBlock({
		transforms: { ungroup: (_attributes, innerBlocks) => [...innerBlocks].reverse() },
	}),
);

const nest = (depth: number, ...texts: string[]): string =>
	depth === 0 ? texts.map(paragraph).join('\n\n') : box({}, nest(depth - 1, ...texts));

test('a block too deep to be drawn says so, and can be brought up', async () => {
	// The eleventh box has ten boxes around it, which reaches the limit.
	const { savedHtml } = await mountEditor({ html: nest(11, 'One', 'Two'), capabilities: {} });
	const warning = page.getByText(/^Block cannot be rendered/);
	// Forced, because the warning lets taps through until its block is selected; this one only
	// selects.
	await userEvent.click(warning, { force: true });
	await expect.element(page.getByLabelText('Open Block Actions Menu')).toBeVisible();
	await userEvent.click(warning);
	await expect.element(page.getByText(/deeper than 10 levels.* web browser\. Alt/)).toBeVisible();

	await userEvent.click(page.getByText('Ungroup block'));
	await expect.element(page.getByText('Block ungrouped')).toBeVisible();
	await expect.element(page.getByText('One')).toBeVisible();
	await expect.element(warning).not.toBeInTheDocument();
	expect(await savedHtml()).toBe(nest(10, 'Two', 'One'));
});
