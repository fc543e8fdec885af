/*
 * Takes the social icons through one session in a mounted editor: the row is inserted and aligned,
 * one icon is linked, another is added, and the row is deselected. Each step builds on the ones
 * before it, and the counts at the end depend on all of them.
 */
import { mountEditor } from '@veltrane/preview/testing/mount-editor';
import { tapAfter } from '@veltrane/preview/testing/tap';
import { expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';

/**
 * Finds the icons by the end of their accessibility label. The placeholder circles have no label
 * and so aren't counted.
 */
const icons = () => page.getByLabelText(/ social icon$/).elements();

/**
 * The address reaches the block only when the sheet closes, so this waits until the sheet is gone.
 * Reading the saved markup earlier could miss the address.
 */
async function enterAddress(text: string) {
	await userEvent.click(page.getByText('URL', { exact: true }));
	await userEvent.fill(page.getByPlaceholder('Add URL'), text);
	await userEvent.keyboard('{Enter}');
	await expect.element(page.getByTestId('link-settings-navigation')).not.toBeInTheDocument();
}

test(
	'social icons are added, linked and placed; those without a link hide but stay',
	{ timeout: 150_000 },
	async () => {
		const { savedHtml } = await mountEditor({
			html: '<!-- vt:paragraph -->\n<p>One</p>\n<!-- /vt:paragraph -->',
		});
		const read = savedHtml;
		await tapAfter('One');
		await userEvent.keyboard('{Enter}/social');
		await userEvent.click(page.getByText('Social Icons', { exact: true }));
		await expect.poll(icons).toHaveLength(4);

		const left = () => icons()[0]!.getBoundingClientRect().left;
		const start = left();
		await userEvent.click(page.getByRole('button', { name: 'Align', exact: true }));
		await userEvent.click(page.getByText('Align right'));
		await expect.poll(left).toBeGreaterThan(start + 40);

		await userEvent.click(page.getByLabelText('Facebook social icon'));
		await userEvent.click(page.getByLabelText('Add link to Facebook'));
		await enterAddress('facebook.com/us');
		expect(await read()).toContain('{"url":"http://facebook.com/us","service":"facebook"');

		await userEvent.click(page.getByTestId('appender-button'));
		await userEvent.click(page.getByText('Bandcamp', { exact: true }));
		await enterAddress('https://us.bandcamp.com');
		expect(await read()).toContain('<!-- vt:social-link-bandcamp {"url":"https://us.bandcamp.com"');

		await tapAfter('One');
		// Tapping the paragraph has deselected the row, which leaves the linked icons in view: the
		// first one of the template, Facebook and Bandcamp.
		await expect.poll(icons).toHaveLength(3);
		// Four icons from the template and the added one make five. The space or hyphen in the
		// pattern keeps out the comment of the row itself, whose name goes on with an "s".
		expect((await read()).match(/<!-- vt:social-link[ -]/g)).toHaveLength(5);
	},
);
