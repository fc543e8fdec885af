import { store } from '@veltrane/block-editor/store';
import { dispatch, select } from '@veltrane/data';
import { mountEditor } from '@veltrane/preview/testing/mount-editor';
import { expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';

const picture = (name: string, href: string) =>
	`<!-- vt:image {"linkDestination":"custom"} -->\n<figure class="vt-block-image"><a href="${href}"><img src="https://tessaro.example/${name}.jpg" alt=""/></a><figcaption class="vt-element-caption"><em>${name}</em> &amp; more</figcaption></figure>\n<!-- /vt:image -->`;

test('a picture’s link is changed by nothing but what is chosen for it', async () => {
	const { savedHtml } = await mountEditor({
		html: `${picture('one', 'me@example.com')}\n\n${picture('two', 'gallery/two.html')}`,
	});
	await expect.element(page.getByLabelText('Image caption. one & more')).toBeInTheDocument();
	const readLinks = async () => (await savedHtml()).match(/(?<=href=")[^"]*/g);
	const [first, second] = select(store).getBlockOrder();
	const sheet = page.getByRole('dialog', { name: 'Block settings' });
	const shownLink = (name: string) => sheet.getByRole('button', { name: `Link to, ${name}` });

	dispatch(store).selectBlock(first!);
	await userEvent.click(page.getByLabelText('Open Settings'));
	await expect.element(shownLink('Custom URL')).toBeInTheDocument();
	expect(await readLinks()).toEqual(['me@example.com', 'gallery/two.html']);

	await userEvent.click(shownLink('Custom URL'));
	await userEvent.click(sheet.getByRole('button', { name: 'Media File' }));
	await expect.element(shownLink('Media File')).toBeInTheDocument();
	dispatch(store).selectBlock(second!);
	await expect.element(shownLink('Custom URL')).toBeInTheDocument();
	expect(await readLinks()).toEqual(['https://tessaro.example/one.jpg', 'gallery/two.html']);
});
