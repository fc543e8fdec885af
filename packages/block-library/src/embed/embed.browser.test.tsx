import { paragraphs } from '@veltrane/blocks/testing/markup';
import { mountEditor } from '@veltrane/preview/testing/mount-editor';
import { paste } from '@veltrane/preview/testing/paste';
import { tapAfter } from '@veltrane/preview/testing/tap';
import { pointOn, tap } from '@veltrane/preview/testing/touch';
import { expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';

const embed = (url: string) =>
	`<!-- vt:embed {"url":"${url}"} -->\n<figure class="vt-block-embed"><div class="vt-block-embed__wrapper">\n${url}\n</div></figure>\n<!-- /vt:embed -->`;

async function open(...blocks: string[]) {
	const html = blocks.join('\n\n');
	const editor = await mountEditor({ html });
	const read = editor.savedHtml;
	const countFetches = (part: string) =>
		editor.requests('fetchRequest').filter((request) => JSON.stringify(request).includes(part))
			.length;
	return { ...editor, html, read, countFetches };
}

const frames = () => [...document.querySelectorAll('iframe')];
const choose = (name: string) => userEvent.click(page.getByText(name, { exact: true }));

async function enterAddress(text: string) {
	await choose('YouTube link');
	await userEvent.fill(page.getByPlaceholder('Add link'), text);
	await userEvent.keyboard('{Enter}');
}

test(
	'a pasted address is previewed, captioned, changed, tried again and made a link',
	{ timeout: 150_000 },
	async () => {
		const { read, countFetches } = await open(paragraphs('One'));
		await tapAfter('One');
		await userEvent.keyboard('{Enter}');
		paste({ text: 'https://youtu.be/a' });
		await choose('Create embed');
		// The site names the provider "Youtu", and the editor corrects this.
		await expect
			.poll(read)
			.toContain(
				'"type":"video","providerNameSlug":"youtube","responsive":true,"className":"vt-embed-aspect-16-9 vt-has-aspect-ratio"}',
			);
		await expect.poll(frames).toHaveLength(1);
		const [frame] = frames();
		await userEvent.click(page.getByLabelText('Embed caption. Empty').getByRole('textbox'));
		await userEvent.keyboard('Look');
		expect(await read()).toContain('>Look</figcaption>');
		expect(frames()[0]).toBe(frame);

		await userEvent.click(page.getByLabelText('Open Settings'));
		await choose('Resize for smaller devices');
		await expect.poll(read).toContain('"allowResponsive":false,"responsive":true}');
		await enterAddress('https://youtu.be/missing');

		await choose('More options');
		await choose('Retry');
		await expect.poll(() => countFetches('missing')).toBe(2);
		await choose('More options');
		await choose('Edit link');
		await enterAddress('no address');
		await expect
			.element(page.getByText('Invalid URL. Please enter a valid URL.').first())
			.toBeVisible();
		await choose('More options');
		await choose('Convert to link');
		await expect
			.poll(read)
			.toMatch(/<p><a href="https:\/\/youtu.be\/missing">.*<\/a><br ?\/?>Look<\/p>/);
	},
);

test('opening a post tries other spellings and follows frames, and changes nothing', async () => {
	const { html, host, countFetches } = await open(
		embed('https://x.com/me/status/1'),
		embed('https://blog.test/posts/1'),
		embed('https://vimeo.com/private/1/'),
	);
	await expect.poll(frames).toHaveLength(2);
	await expect.poll(() => frames()[1]!.clientHeight).toBe(160);
	await expect.poll(() => countFetches('private')).toBe(2);
	await expect.element(page.getByText('Unable to embed media')).toBeVisible();
	expect(countFetches('twitter.com')).toBe(1);
	expect(await host.requestHtml()).toMatchObject({ html, changed: false });
});

test('an address that no spelling helps stays as it was typed', async () => {
	const { read, countFetches } = await open(paragraphs('One'), embed('https://x.com/missing'));
	await expect.poll(() => countFetches('twitter.com')).toBe(1);
	await expect.element(page.getByText('Unable to embed media')).toBeVisible();
	await tapAfter('One');
	await userEvent.keyboard('!');
	await expect.poll(read).toContain('One!');
	expect(await read()).toContain(embed('https://x.com/missing'));
});

test(
	'undoing what was typed before an answer came leaves the preview',
	{ timeout: 150_000 },
	async () => {
		const { host, html, read } = await open(paragraphs('One'), embed('https://vimeo.com/missing'));
		const failure = page.getByText('Unable to embed media');
		await expect.element(failure).toBeVisible();
		await tapAfter('One');
		await userEvent.keyboard('!');
		const request = host.site.request.bind(host.site);
		host.site.request = (method, path, data) => request(method, path.replace('missing', '1'), data);
		await tap(pointOn(failure.element()));
		await choose('More options');
		await choose('Retry');
		await expect.poll(read).toContain('is-provider-vimeo');

		host.emit('onUndoPressed');
		await expect.element(page.getByText('One', { exact: true })).toBeVisible();
		expect(await read()).toBe(html);
		await expect.poll(frames).toHaveLength(1);
		host.emit('onRedoPressed');
		await expect.poll(read).toContain('One!');
		await expect.poll(frames).toHaveLength(1);
	},
);

test('a provider without previews leads to the preview of the host', async () => {
	const { requests } = await open(embed('https://www.ted.com/talks/1'));
	const notice = page.getByText('TED previews not yet available');
	await expect.element(notice).toBeVisible();
	await tap(pointOn(notice.element()));
	for (const [choice, count] of [
		['Dismiss', 0],
		['Preview post', 1],
	] as const) {
		await userEvent.click(notice);
		await choose(choice);
		await expect.element(page.getByTestId('embed-no-preview-modal')).not.toBeInTheDocument();
		await expect.poll(() => requests('requestPreview')).toHaveLength(count);
	}
});

test('only embeds near the screen have a web view', async () => {
	const { countFetches } = await open(
		embed('https://vimeo.com/1'),
		paragraphs('A line<br>'.repeat(250)),
		embed('https://vimeo.com/1'),
	);
	await expect.poll(() => page.getByLabelText('Embed caption. Empty').elements()).toHaveLength(2);
	await expect.poll(frames).toHaveLength(1);
	const [first] = frames();
	const list = page.getByLabelText('block-list').element();
	list.scrollTop = list.scrollHeight;
	await expect.poll(() => first!.isConnected).toBe(false);
	await expect.poll(frames).toHaveLength(1);
	expect(countFetches('vimeo')).toBe(1);
});
