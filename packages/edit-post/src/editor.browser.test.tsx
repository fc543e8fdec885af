import { paragraphs } from '@veltrane/blocks/testing/markup';
import { type MountOptions, mountEditor } from '@veltrane/preview/testing/mount-editor';
import { compose } from '@veltrane/preview/testing/keyboard';
import { paste } from '@veltrane/preview/testing/paste';
import { tapAfter } from '@veltrane/preview/testing/tap';
import { store as blockEditorStore } from '@veltrane/block-editor/store';
import { select } from '@veltrane/data';
import { addFilter, removeFilter } from '@veltrane/hooks';
import type { ComponentType } from 'react';
import { expect, onTestFinished, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';

interface EditProps {
	clientId: string;
	attributes: Record<string, unknown>;
}

async function open(options: MountOptions) {
	const editor = await mountEditor({ title: 'Title', ...options });
	const handOver = async () => {
		const { html, title, changed } = await editor.host.requestHtml();
		return { html, title, changed };
	};
	return { ...editor, handOver };
}

test('what is typed, split, joined and taken back is what the host gets', async () => {
	const { host, handOver } = await open({ html: paragraphs('One two', 'Three') });
	expect(await handOver()).toEqual({
		html: paragraphs('One two', 'Three'),
		title: 'Title',
		changed: false,
	});

	await tapAfter('One');
	await userEvent.keyboard('!{Enter}And');
	expect(await handOver()).toEqual({
		html: paragraphs('One!', 'And two', 'Three'),
		title: 'Title',
		changed: true,
	});
	expect((await handOver()).changed).toBe(false);

	await tapAfter('Thr');
	await userEvent.keyboard('{Home}{Backspace}; {End}.');
	expect((await handOver()).html).toBe(paragraphs('One!', 'And two; Three.'));

	await expect.poll(() => host.state.canUndo).toBe(true);
	const seen: string[] = [];
	for (let html = ''; html !== paragraphs('One two', 'Three') && seen.length < 9; seen.push(html)) {
		host.emit('onUndoPressed');
		html = (await handOver()).html;
	}
	expect(seen).toContain(paragraphs('One!', 'And two', 'Three'));
	expect(seen.at(-1)).toBe(paragraphs('One two', 'Three'));
	await expect.poll(() => host.state.canUndo).toBe(false);
	seen.forEach(() => host.emit('onRedoPressed'));
	expect((await handOver()).html).toBe(paragraphs('One!', 'And two; Three.'));
});

test('bold goes over a selection, and composed characters stay whole', async () => {
	const { handOver } = await open({ html: paragraphs('One two') });
	await tapAfter('One two');
	await userEvent.keyboard('{Shift>}{ArrowLeft}{ArrowLeft}{ArrowLeft}{/Shift}');
	await userEvent.click(page.getByLabelText('Bold'));
	expect((await handOver()).html).toBe(paragraphs('One <strong>two</strong>'));
	await tapAfter('One');
	await compose('に', 'にほ', '日本');
	expect((await handOver()).html).toBe(paragraphs('One日本 <strong>two</strong>'));
});

test('the title is written, and Enter in it begins the post', async () => {
	const { handOver, host } = await open({ html: paragraphs('One'), title: '' });
	host.emit('setFocusOnTitle');
	await expect.poll(() => document.activeElement?.getAttribute('contenteditable')).toBe('true');
	await userEvent.keyboard('Tea & bread{Enter}First');
	expect(await handOver()).toEqual({
		html: paragraphs('First', 'One'),
		title: 'Tea &amp; bread',
		changed: true,
	});
});

test('the host may change the post while it is written', async () => {
	const { handOver, host, requests } = await open({ html: paragraphs('One', 'Two') });
	await tapAfter('One');
	await userEvent.keyboard('!');
	host.emit('setTitle', { title: 'New' });
	await userEvent.keyboard('?');
	expect(await handOver()).toEqual({
		html: paragraphs('One!?', 'Two'),
		title: 'New',
		changed: true,
	});
	await expect.poll(() => requests('editorDidAutosave').length).toBeGreaterThan(0);

	host.emit('onContentUpdate', { content: 'Three\n\nFour' });
	await userEvent.keyboard('.');
	expect((await handOver()).html).toBe(paragraphs('One!?.', 'Two', 'Three', 'Four'));

	const earlier = paragraphs('All new').replaceAll('vt:paragraph', 'vt:text');
	host.emit('updateHtml', { html: earlier });
	await expect.element(page.getByText('All new')).toBeVisible();
	expect(await handOver()).toEqual({ html: earlier, title: 'New', changed: true });

	host.emit('showNotice', { message: 'Uploaded' });
	await expect.element(page.getByText('Uploaded')).toBeVisible();
});

test('the host may add media, replace a block and grant more while the post is written', async () => {
	const { handOver, host, requests } = await open({
		html: paragraphs('One', 'Two'),
		capabilities: {},
	});
	await tapAfter('One');
	await userEvent.keyboard('!');
	const picture = { mediaType: 'image', mediaId: 5, mediaUrl: 'https://tessaro.example/a.jpg' };
	host.emit('mediaAppend', picture);
	const [, image, two] = select(blockEditorStore).getBlocks();
	expect(image).toMatchObject({ name: 'core/image', attributes: { id: 5, url: picture.mediaUrl } });
	host.emit('replaceBlock', { clientId: image!.clientId, html: paragraphs('Three', 'Four') });
	host.emit('replaceBlock', { clientId: two!.clientId, html: paragraphs('Five') });
	expect((await handOver()).html).toBe(paragraphs('One!', 'Three', 'Four', 'Five'));
	host.emit('replaceBlock', { clientId: two!.clientId, html: paragraphs('Six') });
	await expect.element(page.getByText('Block has been deleted or is unavailable.')).toBeVisible();

	host.emit('mediaAppend', { ...picture, mediaType: 'hologram' });
	await expect.element(page.getByText('File type not supported as a media file.')).toBeVisible();

	await tapAfter('Five');
	await userEvent.keyboard(' @');
	expect(requests('showUserSuggestions')).toHaveLength(0);
	host.emit('updateCapabilities', { mentions: true });
	await userEvent.keyboard(' @');
	await expect.poll(() => requests('showUserSuggestions')).toHaveLength(1);
});

test('the post can be edited as HTML', async () => {
	const { handOver, host } = await open({ html: paragraphs('One') });
	host.emit('toggleHTMLMode');
	const field = page.getByLabelText('html-view-content');
	await expect.element(field).toHaveValue(paragraphs('One'));
	await userEvent.fill(field, paragraphs('Typed'));
	expect((await handOver()).html).toBe(paragraphs('Typed'));
	await userEvent.click(page.getByLabelText('html-view-title'));
	host.emit('onContentUpdate', { content: 'Two\n\nThree' });
	await expect.element(field).toHaveValue(paragraphs('Typed', 'Two', 'Three'));
	host.emit('toggleHTMLMode');
	await expect.element(page.getByText('Typed')).toBeVisible();
	await tapAfter('Typed');
	await userEvent.keyboard('!');
	expect((await handOver()).html).toBe(paragraphs('Typed!', 'Two', 'Three'));

	const earlier = paragraphs('All new').replaceAll('vt:paragraph', 'vt:text');
	host.emit('toggleHTMLMode');
	await expect.element(field).toBeVisible();
	host.emit('updateHtml', { html: earlier });
	await expect.element(field).toHaveValue(paragraphs('All new'));
	expect(await handOver()).toMatchObject({ html: earlier, changed: true });
	host.emit('toggleHTMLMode');
	await expect.element(page.getByText('All new')).toBeVisible();
	expect(await handOver()).toMatchObject({ html: earlier, changed: false });
});

test('the post is as the host sends it while it goes to HTML and back, whatever was typed before', async () => {
	const { handOver, host } = await open({ html: paragraphs('One') });
	const field = page.getByLabelText('html-view-content');
	const first = paragraphs('First').replaceAll('vt:paragraph', 'vt:text');
	const second = first.replace('First', 'Second');
	host.emit('toggleHTMLMode');
	host.emit('updateHtml', { html: first });
	await expect.element(field).toHaveValue(paragraphs('First'));
	expect(await handOver()).toMatchObject({ html: first });

	await userEvent.fill(field, paragraphs('Typed'));
	host.emit('updateHtml', { html: second });
	host.emit('toggleHTMLMode');
	await expect.element(page.getByText('Second')).toBeVisible();
	expect(await handOver()).toMatchObject({ html: second });
});

test('undo takes back in one go what was typed in one go, in the title and in the HTML too', async () => {
	const { handOver, host } = await open({ html: paragraphs('One') });
	host.emit('setFocusOnTitle');
	await expect.poll(() => document.activeElement?.getAttribute('contenteditable')).toBe('true');
	await userEvent.keyboard('{End} new');
	host.emit('toggleHTMLMode');
	await userEvent.click(page.getByLabelText('html-view-content'));
	await expect.poll(() => host.state.canUndo).toBe(false);
	await userEvent.keyboard('{Control>}{Home}{/Control}Two');
	host.emit('toggleHTMLMode');
	await expect.element(page.getByText('One')).toBeVisible();
	const written = { title: 'Title new', html: `Two${paragraphs('One')}` };
	expect(await handOver()).toMatchObject(written);
	host.emit('onUndoPressed');
	expect(await handOver()).toMatchObject({ title: 'Title new', html: paragraphs('One') });
	host.emit('onUndoPressed');
	expect(await handOver()).toMatchObject({ title: 'Title', html: paragraphs('One') });
	await expect.poll(() => host.state.canUndo).toBe(false);
	host.emit('onRedoPressed');
	host.emit('onRedoPressed');
	expect(await handOver()).toMatchObject(written);
});

test('a post can be closed while its HTML is written', async () => {
	const onError = vi.fn((event: Event) => event.preventDefault());
	addEventListener('error', onError);
	onTestFinished(() => removeEventListener('error', onError));
	const { host, close } = await open({ html: paragraphs('One') });
	host.emit('toggleHTMLMode');
	await userEvent.fill(page.getByLabelText('html-view-content'), 'Typed');
	close();
	expect(onError).not.toHaveBeenCalled();

	const next = await open({ html: paragraphs('Two') });
	expect(await next.handOver()).toMatchObject({ html: paragraphs('Two'), changed: false });
	next.host.emit('toggleHTMLMode');
});

test('a second mount shows and gives back its own post', async () => {
	const first = await open({ html: paragraphs('First') });
	await tapAfter('First');
	await userEvent.keyboard('!');
	first.close();
	const second = await open({ html: paragraphs('Second'), title: 'Other' });
	await expect.element(page.getByText('Second')).toBeVisible();
	expect(second.host.state.canUndo).toBe(false);
	expect(await second.handOver()).toEqual({
		html: paragraphs('Second'),
		title: 'Other',
		changed: false,
	});
});

test.each([
	[
		'formats',
		{ html: '<p>a <b>bold</b> one</p>', text: 'a bold one' },
		['One a <strong>bold</strong> one!'],
	],
	['paragraphs', { text: 'a\n\nb' }, ['One ', 'a', 'b!']],
	['signs of HTML', { text: 'a < b & "c"' }, ['One a &lt; b &amp; "c"!']],
])('pasted %s go in where the caret is', async (_kind, pasted, expected) => {
	const { handOver } = await open({ html: paragraphs('One ') });
	await tapAfter('One');
	await userEvent.keyboard('{End}');
	paste(pasted);
	await userEvent.keyboard('!');
	expect((await handOver()).html).toBe(paragraphs(...expected));
});

test('an address pasted over a selection links it', async () => {
	const { handOver } = await open({ html: paragraphs('One two') });
	await tapAfter('One two');
	await userEvent.keyboard('{Shift>}{ArrowLeft}{ArrowLeft}{ArrowLeft}{/Shift}');
	paste({ text: 'https://tessaro.example/?a=1&b=2' });
	expect((await handOver()).html).toBe(
		paragraphs('One <a href="https://tessaro.example/?a=1&amp;b=2">two</a>'),
	);
});

test('an address pasted alone becomes a link, behind which the text goes on', async () => {
	const { handOver } = await open({ html: paragraphs('One') });
	await tapAfter('One');
	await userEvent.keyboard('{Enter}');
	const address = 'https://www.youtube.com/watch?v=a';
	paste({ text: address });
	await userEvent.click(page.getByText('Create link'));
	await expect.poll(handOver).toMatchObject({ html: expect.stringContaining('<a') });
	await expect.poll(() => document.activeElement?.textContent).toBe(address);
	await userEvent.keyboard('!');
	expect((await handOver()).html).toBe(paragraphs('One', `<a href="${address}">${address}</a>!`));
});

test('"/" turns an empty text into another block, and "[[" links a post of the site', async () => {
	const { handOver } = await open({ html: paragraphs('One') });
	await tapAfter('One');
	await userEvent.keyboard('{Enter}/head');
	await userEvent.click(page.getByText('Heading'));
	await userEvent.keyboard('Two [[[[bread');
	await userEvent.click(page.getByText('How we bake our bread'));
	await userEvent.keyboard('!');
	const { html } = await handOver();
	expect(html).toContain('<h2 class="vt-block-heading">Two <a href=');
	expect(html).toContain('>How we bake our bread</a>!</h2>');
});

test.each([
	['nothing', ''],
	['classic text', 'One<br>two\n\n<div class="x">three</div>\n\n\n<script>\n\na\n</script>'],
	[
		'blocks that nobody knows',
		`<!-- vt:acme/map {"zoom":3,"a":"\\u003c"} -->\n<div   class='m'>\n\n\n  <p>x</p></div>\n<!-- /vt:acme/map -->\n\n${paragraphs('One')}\n\n<!-- vt:acme/empty /-->`,
	],
	[
		'attributes without a control',
		'<!-- vt:paragraph {"align":"center","className":"is-style-x y","metadata":{"name":"Lead"},"lock":{"move":true},"style":{"spacing":{"padding":{"top":"1px"}}}} -->\n<p class="has-text-align-center is-style-x y" style="padding-top:1px">One</p>\n<!-- /vt:paragraph -->',
	],
	[
		'a block of an earlier version',
		'<!-- vt:heading {"align":"right"} -->\n<h2 style="text-align:right">One</h2>\n<!-- /vt:heading -->',
	],
	[
		'a block whose markup was changed by hand',
		'<!-- vt:paragraph -->\n<p id=a>One</b>\n<!-- /vt:paragraph -->',
	],
])('an untouched post comes back letter for letter: %s', async (_kind, html) => {
	const { handOver } = await open({ html });
	expect(await handOver()).toEqual({ html, title: 'Title', changed: false });
});

test('a tap into a text leaves it as it was written', async () => {
	const html = paragraphs('One <b>two</b>\n\tthree', 'Four');
	const { handOver } = await open({ html });
	await tapAfter('One');
	await tapAfter('Four');
	expect(await handOver()).toEqual({ html, title: 'Title', changed: false });
	await tapAfter('Four');
	await userEvent.keyboard('!');
	expect((await handOver()).html).toBe(html.replace('Four', 'Four!'));
});

test('what a site has added to a block stays when the block is written in and cut in two', async () => {
	const write = (text: string) =>
		`<!-- vt:paragraph {"acme":3} -->\n<p>${text}</p>\n<!-- /vt:paragraph -->`;
	const { handOver } = await open({ html: write('One two') });
	await tapAfter('One');
	await userEvent.keyboard('!{Enter}');
	expect((await handOver()).html).toBe([write('One!'), write(' two')].join('\n\n'));
});

test('typing draws nothing but its own block anew', async () => {
	const drawn: string[] = [];
	addFilter('editor.BlockEdit', 'test/drawn', (BlockEdit: ComponentType<EditProps>) => {
		return function Counted(props: EditProps) {
			drawn.push(props.clientId);
			return <BlockEdit {...props} />;
		};
	});
	onTestFinished(() => void removeFilter('editor.BlockEdit', 'test/drawn'));
	await open({ html: paragraphs('One', 'Two', 'Three', 'Four') });
	await tapAfter('Two');
	await userEvent.keyboard('a');
	drawn.length = 0;
	await userEvent.keyboard('bcd');
	// On a slow machine there may be a pause between the keys, after which the block is rendered once.
	expect(new Set(drawn).size).toBeLessThanOrEqual(1);
	expect(drawn.length).toBeLessThanOrEqual(9);
});

test('a block whose view fails says so, the host learns of it, and the rest goes on', async () => {
	addFilter('editor.BlockEdit', 'test/failing', (BlockEdit: ComponentType<EditProps>) => {
		return function Failing(props: EditProps) {
			if (String(props.attributes.content) === 'Two') throw new Error('The view fails.');
			return <BlockEdit {...props} />;
		};
	});
	onTestFinished(() => void removeFilter('editor.BlockEdit', 'test/failing'));
	vi.spyOn(console, 'error').mockReturnValue(undefined);
	const { handOver, requests } = await open({ html: paragraphs('One', 'Two') });
	await expect
		.element(page.getByText('This block has encountered an error and cannot be previewed.'))
		.toBeVisible();
	expect(requests('logException')).toEqual([
		[expect.objectContaining({ message: 'The view fails.' }), expect.anything()],
	]);
	await tapAfter('One');
	await userEvent.keyboard('!');
	expect((await handOver()).html).toBe(paragraphs('One!', 'Two'));
});
