import { store as coreStore } from '@veltrane/core-data';
import { dispatch, select } from '@veltrane/data';
import { store as noticesStore } from '@veltrane/notices';
import type { ReactNode } from 'react';
import { createRoot } from 'react-dom/client';
import { afterEach, beforeAll, expect, it, onTestFinished } from 'vitest';
import { type Locator, page, userEvent } from 'vitest/browser';
import { readChoices } from '../choices';
import { RestSite } from '../host/site/rest/site';
import { setUpPhone } from '../phone/phone';
import { findBarriers } from '../testing/accessibility';
import { CompletedText } from './completed-text';
import { Workspace } from './workspace';

// The image block comes from the phone's edition. It asks a host from where pictures can be chosen, so the
// tests need one.
setUpPhone(readChoices(''));
const site = new RestSite().connect();
const element = document.body.appendChild(document.createElement('div'));

const named = (role: string) => (name: string | RegExp) =>
	page.getByRole(role, { name, exact: true });
const [button, item, option, dialog] = [
	named('button'),
	named('menuitem'),
	named('option'),
	named('dialog'),
];
const told = (text: string) =>
	expect
		.poll(() =>
			select(noticesStore)
				.getNotices()
				.map(({ content }) => content),
		)
		.toContain(text);
const isAccessible = async () => expect(await findBarriers()).toEqual([]);

/** Presses a control by the keyboard alone. */
async function press(control: Locator, keys = '{Enter}'): Promise<void> {
	await expect.element(control).toBeVisible();
	await expect.element(control).not.toHaveAttribute('aria-disabled', 'true');
	control.element().focus();
	await userEvent.keyboard(keys);
}

async function choose(menu: string, name: string): Promise<void> {
	await expect.element(page.getByRole('menu')).not.toBeInTheDocument();
	await press(button(menu));
	await press(item(name));
}

function draw(view: ReactNode): void {
	const root = createRoot(element);
	root.render(view);
	onTestFinished(() => root.unmount());
}

/** Opens a post. Returns a function that returns the post's content as a save would send it. */
function open(type: string, id: number | string) {
	draw(<Workspace type={type} id={id} />);
	return () => {
		const post = select(coreStore).getEditedEntityRecord('postType', type, id) || {};
		return typeof post.content === 'function' ? post.content(post) : post.content;
	};
}

/** Delays the site's answers about media until the returned function is called. */
function holdMedia(method: 'GET' | 'POST'): () => void {
	const [route, answer] = site.routes.find(([each]) => each.test(`${method} /vt/v2/media`))!;
	let release = () => {};
	const released = new Promise<void>((resolve) => (release = resolve));
	site.routes.unshift([route, (call) => released.then(() => answer(call))]);
	return release;
}

const picture = (name: string) =>
	new File([`<svg xmlns="http://www.w3.org/2000/svg" id="${name}" width="8" height="6"/>`], name, {
		type: 'image/svg+xml',
	});
const giveFiles = (within: string, files: File[]) =>
	userEvent.upload(document.querySelector(`${within} input[type=file]`)!, files);

function dropFiles(on: string, files: File[]): void {
	const dataTransfer = new DataTransfer();
	files.forEach((file) => dataTransfer.items.add(file));
	document
		.querySelector(on)!
		.dispatchEvent(new DragEvent('drop', { bubbles: true, cancelable: true, dataTransfer }));
}

beforeAll(() => page.viewport(1280, 900));
afterEach(() => void dispatch(noticesStore).removeAllNotices('snackbar'));

it("previews patterns legibly on the theme's background", async () => {
	const styles = [{ css: 'body { background: #111; color: #eee }' }];
	draw(<Workspace type="page" id={108} settings={{ styles }} />);
	const words = page.getByText('Follow the quay to its end.');
	await expect.element(words).toHaveStyle({ color: 'rgb(238, 238, 238)' });
});

it('begins an empty page with a pattern, and lists the shortcuts', async () => {
	const content = open('page', 108);
	await expect.element(page.getByText('Follow the quay to its end.')).toBeInTheDocument();
	await isAccessible();
	await press(option('Our story'), '{ArrowRight}{Enter}');
	await expect.poll(content).toContain('Follow the quay');
	// The page is empty again, but the patterns aren't offered a second time.
	await press(button('Undo'));
	await expect.poll(content).toBe('');
	expect(dialog('Choose a pattern').query()).toBeNull();

	const toggle = '{Shift>}{Alt>}h{/Alt}{/Shift}';
	await userEvent.keyboard(toggle);
	await expect
		.element(dialog('Keyboard shortcuts'))
		.toHaveTextContent('Redo your last undo.Ctrl+Shift+ZCtrl+Y');
	await expect.element(named('img')('Forward-slash')).toHaveTextContent('/');
	await isAccessible();
	await userEvent.keyboard(toggle);
	await expect.element(dialog('Keyboard shortcuts')).not.toBeInTheDocument();

	// The menu item that opened the dialog is gone when the dialog is closed, so the button of the menu gets
	// the focus.
	await choose('Options', 'Keyboard shortcuts');
	await press(dialog('Keyboard shortcuts'), '{Escape}');
	await expect.element(button('Options')).toHaveFocus();
	await press(button('Close Settings'));
	await expect.element(button('Settings')).toHaveFocus();
	await userEvent.keyboard('{Enter}');
});

it('begins an empty template with what stood in for it', async () => {
	const content = open('vt_template', 'plain//page-contact');
	await expect.element(option('Landing page')).toBeVisible();
	await expect.element(button('Cancel')).toHaveFocus();
	await isAccessible();
	await option('Fallback content').click();
	await expect.poll(content).toContain('The Harbour Pages');
	await expect.element(button('Skip')).not.toBeInTheDocument();
});

it('asks before an override goes, and renames and copies a pattern without saving its edits', async () => {
	const content = open('vt_block', 203);
	for (const answer of ['Cancel', 'Delete']) {
		await page.getByText('Dear reader,').last().click();
		await button('Open Block Actions Menu').click();
		await page.getByText('Remove block').click();
		await expect
			.element(page.getByRole('alertdialog'))
			.toHaveTextContent('allows instance overrides');
		await expect.poll(content).toContain('Dear reader');
		await press(button(answer));
	}
	await expect.poll(content).not.toContain('Dear reader');

	const agree = site.refuse(/^PUT \/vt\/v2\/blocks/);
	await choose('Options', 'Rename pattern');
	await press(named('textbox')('Name'), '{End}x{Control>}z{/Control}s &lt;i>{Enter}');
	await told('You may not do that.');
	expect(content()).not.toContain('Dear reader');
	await isAccessible();
	agree();
	await press(button('Save').last());
	await told('Pattern renamed');
	expect(site.find('blocks', 203)).toMatchObject({
		title: { raw: 'Greetings &lt;i>' },
		content: { raw: expect.stringContaining('Dear reader') },
	});

	await choose('Options', 'Duplicate pattern');
	await press(button('Duplicate'));
	await told('"Greetings <i>" duplicated.');
	expect(site.collections.blocks!.at(-1)).toMatchObject({
		title: { raw: 'Greetings &lt;i> (Copy)' },
		content: { raw: expect.stringMatching(/^<!-- vt:paragraph -->\n<p>Fair winds/) },
	});
});

it('formats a word with keys and with the menu of the browser', async () => {
	const content = open('post', 101);
	await page.getByText('are still.').last().click();
	await userEvent.keyboard('{Home}{Shift>}{ArrowRight}{ArrowRight}{ArrowRight}{/Shift}');
	await userEvent.keyboard('{Control>}b{/Control}');
	await expect.poll(content).toContain('<strong>The</strong>');
	await userEvent.keyboard('{Control>}i{/Control}{Alt>}{Shift>}d{/Shift}{/Alt}');
	await expect.poll(content).toContain('<strong><em><s>The</s></em></strong>');
	const chosen = { inputType: 'formatBold', bubbles: true, cancelable: true };
	document.activeElement!.dispatchEvent(new InputEvent('beforeinput', chosen));
	await expect.poll(content).toContain('<p><em><s>The</s></em>');
	await userEvent.keyboard('{Control>}i{/Control}{Alt>}{Shift>}d{/Shift}{/Alt}');
	await expect.poll(content).toContain('<p>The boats');
});

it('highlights a word, downloads the post, and makes, detaches and deletes a pattern', async () => {
	const content = open('post', 101);
	const text = page.getByText('are still.').last();
	await text.click();
	await userEvent.keyboard('{Home}{Shift>}{ArrowRight}{ArrowRight}{ArrowRight}{/Shift}');
	await expect.element(named('menuitemcheckbox')('Highlight')).toBeVisible();
	await isAccessible();
	await press(named('menuitemcheckbox')('Highlight'));
	await press(option('Sea'));
	await expect.element(page.getByText('The', { exact: true })).toHaveStyle({ color: '#0b5c8a' });
	await press(named('tab')('Text'), '{ArrowRight}');
	await option('Foam').click();
	await expect
		.poll(content)
		.toMatch(/<mark style="background-color:#ffffff[^>]*has-sea-color">The<\/mark>/);
	const below =
		dialog('Highlight').element().getBoundingClientRect().top -
		text.element().getBoundingClientRect().bottom;
	expect(Math.abs(below)).toBeLessThan(24);
	await isAccessible();
	await press(named('tab')('Background'), '{Escape}{Tab}');

	const download = new Promise<[string, Promise<string>]>((resolve) =>
		addEventListener('click', function catchLink(event) {
			if (!(event.target instanceof HTMLAnchorElement)) return;
			removeEventListener('click', catchLink);
			event.preventDefault();
			resolve([event.target.download, fetch(event.target.href).then((file) => file.text())]);
		}),
	);
	await choose('Options', 'Download as HTML');
	const [name, html] = await download;
	expect([name, await html]).toEqual(['post.html', expect.stringContaining('</mark> boats')]);
	expect(document.querySelector('a[download]')).toBeNull();

	async function makePattern(title: string): Promise<void> {
		await text.click();
		await press(button('Block options'));
		await expect.element(item('Create pattern')).toHaveFocus();
		await userEvent.keyboard('{Enter}');
		await expect.element(named('textbox')('Name')).toBeVisible();
		// Somebody else goes on with the text while the name is chosen.
		const post = ['postType', 'post', 101] as const;
		const { blocks } = select(coreStore).getEditedEntityRecord(...post) || {};
		const [{ attributes, ...block }] = blocks;
		const longer = { ...block, attributes: { ...attributes, content: `${attributes.content}!` } };
		await dispatch(coreStore).editEntityRecord(...post, { blocks: [longer] });
		await press(named('textbox')('Name'), `${title}{Enter}`);
		await expect.poll(content).toMatch(/^<!-- vt:block {"ref":\d+} \/-->$/);
	}
	await makePattern('Boats');
	await choose('Block options', 'Detach');
	await expect.poll(content).toContain('</mark> boats');

	await makePattern('More boats');
	const { id } = site.collections.blocks!.at(-1)!;
	await choose('Block options', 'Delete pattern');
	await isAccessible();
	await press(button('Delete'));
	await expect.poll(content).not.toContain('vt:block');
	expect(site.find('blocks', id)?.status ?? 'trash').toBe('trash');
});

it('fills a gallery from the library and from files', async () => {
	const tell = holdMedia('GET');
	const content = open('page', 109);
	site.find('media', 1)!.caption = { raw: 'Last <b onclick="ran()">boat</b>' };
	await press(button('Document Overview'));
	await page.getByText('Gallery', { exact: true }).last().click();
	const gallery = document.querySelector('.vt-block-gallery')!;
	await expect.poll(() => getComputedStyle(gallery.closest('[data-block]')!).gap).toBe('24px');
	await expect.element(page.getByText('Loading options…')).toBeVisible();
	await isAccessible();
	tell();
	await expect.element(named('combobox')('Resolution')).toBeVisible();
	await choose('Add', 'Open Media Library');
	await expect.element(button('Dunes')).toHaveAttribute('aria-disabled', 'true');
	await press(button('Night'));
	await press(button('Harbour'));
	await isAccessible();
	await press(button('Select'));
	await expect.poll(content).toMatch(/"id":3.*"id":6,"sizeSlug":"large".*"id":1,/s);
	expect(content()).toContain('Last <b>boat</b>');

	// If the post is saved during an upload, the saved text contains none of the new files. The upload
	// doesn't disturb the user, who goes on writing.
	const before = content();
	const deliver = holdMedia('POST');
	dropFiles('.vt-block-gallery', [picture('a.svg'), picture('b.svg')]);
	await expect.element(named('status')('Uploading…')).toBeVisible();
	await press(button('Save draft'));
	await expect.poll(() => site.find('pages', 109)!.content).toMatchObject({ raw: before });
	const text = named('textbox')(/./).filter({ hasText: 'Beside the picture.' });
	await press(text, '{End}');
	await expect.element(text).toHaveFocus();
	deliver();
	await expect.poll(content).toMatch(/("id":10\d\d,"sizeSlug":"large".*){2}/s);
	await expect.element(text).toHaveFocus();
	expect(
		select(noticesStore)
			.getNotices()
			.filter(({ status }) => status === 'error'),
	).toEqual([]);
	const after = content();
	await press(button('Undo'));
	await expect.poll(content).toBe(before);
	await press(button('Redo'));
	await expect.poll(content).toBe(after);

	await page.getByText('Gallery', { exact: true }).last().click();
	const agree = site.refuse(/^POST \/vt\/v2\/media/);
	await giveFiles('.shell__tools', [
		picture('c.svg'),
		new File(['a'], 'a.txt', { type: 'text/plain' }),
	]);
	await told('If uploading to a gallery all files need to be image formats');
	await told('Error while uploading file c.svg to the media library. You may not do that.');
	await expect.element(named('status')('Uploading…')).not.toBeInTheDocument();
	expect(content()).toBe(after);
	agree();

	const deliverLate = holdMedia('POST');
	dropFiles('.vt-block-gallery', [picture('late.svg')]);
	await expect.element(named('status')('Uploading…')).toBeVisible();
	await dispatch(coreStore).editEntityRecord('postType', 'page', 109, { blocks: [] });
	deliverLate();
	await told('Block has been deleted or is unavailable.');
	await press(button('Undo'));
	await expect.poll(content).toBe(after);
});

it('puts a picture or a video beside a text, or above it in a narrow window', async () => {
	const content = open('page', 109);
	await expect.element(button('Media Library')).toBeVisible();
	// If the user chooses another file during an upload, the uploaded file is ignored when it arrives.
	const release = holdMedia('POST');
	await press(button('Document Overview'));
	await page.getByText('Media & Text', { exact: true }).last().click();
	await giveFiles('.vt-block-media-text', [picture('late.svg')]);
	await expect.poll(() => document.querySelector('figure.is-transient img')).not.toBeNull();
	await expect.poll(content).not.toContain('blob:');
	await choose('Replace', 'Open Media Library');
	await press(button('Lighthouse'));
	release();
	await expect.poll(() => site.collections.media![0]!.title).toMatchObject({ raw: 'late.svg' });

	await press(button('Media width'), '{ArrowLeft>20/}');
	await expect.poll(content).toContain('"mediaId":5,"mediaType":"image","mediaWidth":15');
	await userEvent.dragAndDrop(button('Media width'), page.getByText('Beside the picture.').last());
	await expect.poll(content).toMatch(/"mediaWidth":[4-6]\d/);
	await isAccessible();

	await choose('Replace', 'Open Media Library');
	await press(button('Waves'));
	await expect.poll(content).toContain('<video controls');
	await page.viewport(500, 900);
	await expect.element(button('Media width')).not.toBeInTheDocument();
	const video = document.querySelector<HTMLElement>('.vt-block-media-text video')!;
	expect(video.offsetWidth).toBe(video.closest('.vt-block-media-text')!.clientWidth);
	await page.viewport(1280, 900);

	await press(button('Replace'));
	await press(named('menuitemcheckbox')('Use featured image'));
	await expect.element(page.getByAltText('Three lemons in a white bowl')).toBeVisible();
	await expect.poll(content).not.toContain('mediaId');
});

it('completes links and blocks in a text of the page', async () => {
	draw(<CompletedText />);
	const line = named('textbox')('Line');
	await press(line.first(), 'See [[[[the');
	await expect.element(option('Walking the old quay')).toBeVisible();
	await userEvent.keyboard('{ArrowDown}');
	await expect
		.element(line.first())
		.toHaveAttribute('aria-activedescendant', option('Walking the old quay').element().id);
	await isAccessible();
	await userEvent.keyboard('{Enter}');
	await expect.element(named('link')('Walking the old quay')).toBeVisible();

	// When the caret moves away, the options disappear. Then Enter must not choose one of them.
	await userEvent.keyboard(' [[[[the');
	await expect.element(option('Walking the old quay')).toBeVisible();
	getSelection()!.modify('move', 'backward', 'character');
	await expect.element(page.getByRole('listbox')).not.toBeInTheDocument();
	await userEvent.keyboard('{Enter}');
	expect(line.first().element().querySelectorAll('a')).toHaveLength(1);

	await press(line.last(), '/sep');
	await option('Separator').click();
	await expect.element(page.getByRole('status')).toHaveTextContent('<!-- vt:separator -->');
});
