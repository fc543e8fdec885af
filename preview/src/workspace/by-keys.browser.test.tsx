import { store as blockStore } from '@veltrane/block-editor/store';
import { store } from '@veltrane/editor/browser';
import { expect, it, onTestFinished, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { builtInMedia } from '../host/site/media';
import { compose } from '../testing/keyboard';
import { clickText, standStill } from '../testing/mouse';
import { paste, replaceClipboard } from '../testing/paste';
import { clickPoint, pointOn, sweep, tap } from '../testing/touch';
import { addPost, button, control, notices, open, press, site, told } from './scene';

const block = (name: string, html: string) => `<!-- vt:${name} -->\n${html}\n<!-- /vt:${name} -->`;
const paragraph = (text: string) => block('paragraph', `<p>${text}</p>`);
const keys = (...strokes: string[]) => userEvent.keyboard(strokes.join(''));

replaceClipboard();

/** Returns the name by which a screen reader calls the focused element. */
function focused(): string {
	const { activeElement: at, body } = document;
	return at === body ? '' : (at?.getAttribute('aria-label') ?? at?.textContent ?? '');
}

/** Presses a key until an element with this name has the focus. */
async function goTo(name: string | RegExp, key = '{Tab}'): Promise<void> {
	const passed: string[] = [];
	while (passed.length < 40 && !focused().match(name)) {
		await keys(key);
		passed.push(focused().slice(0, 60));
	}
	expect(focused(), passed.join('\n')).toMatch(name);
}

it('writes a post by keys alone', async () => {
	const picture = block(
		'image',
		'<figure class="vt-block-image"><img src="/dunes.jpg" alt="Dunes"/></figure>',
	);
	const raw = [paragraph('One'), picture, paragraph('Three')].join('\n\n');
	const { registry } = await open(addPost(901, { content: { raw } }), 'post');
	const html = () => String(registry.select(store).getEditedPostContent());

	await goTo(/^Post title/);
	await goTo(/Row 1/);
	await keys('{Enter}');
	await expect.poll(() => document.activeElement?.textContent).toBe('One');
	await keys(
		'{End} two{Control>}{Shift>}{ArrowLeft}{/Shift}{/Control}{Control>}k{/Control}example.com{Enter} more',
	);
	await expect.poll(html).toContain('<a href="http://example.com">two</a> more');

	// On the way from the picture to its settings, the Tab key passes the paragraph below the picture, but
	// doesn't select it.
	await goTo(/Row 2/);
	await keys('{Enter}');
	await goTo(/^Alt Text/);
	await keys('{Enter}');
	await expect.poll(() => document.activeElement?.tagName).toBe('TEXTAREA');
	await keys(' at dusk');
	await expect.poll(html).toContain('alt="Dunes at dusk"');

	await goTo('Align', '{Shift>}{Tab}{/Shift}');
	await goTo(/^Move block up/, '{ArrowRight}');
	await keys('{Enter}');
	await expect.poll(html).toMatch(/^<!-- vt:image/);
	await expect
		.poll(() => document.querySelector('[data-live-announcer]')!.textContent)
		.toMatch(/^Image Block. Row 1/);
	await keys('{Escape}');
	expect(focused()).toBe('Add caption');

	await goTo(/Row 3/);
	await keys('{Enter}');
	await expect.poll(() => document.activeElement?.textContent).toBe('Three');
	await keys('{Shift>}{Tab}{/Shift}{Enter}');
	await expect.poll(() => document.activeElement?.textContent).toBe('Three');
	await keys('{End}!{Alt>}{Shift>}2{/Shift}{/Alt}');
	await expect.poll(html).toContain('<h2 class="vt-block-heading">Three!</h2>');
	await keys(' {Control>}u{/Control}four{Control>}u{/Control}');
	await expect.poll(html).toContain('Three! <u>four</u></h2>');
	await keys('{Alt>}{Shift>}0{/Shift}{/Alt}');
	await expect.poll(html).toContain('<p>Three! <u>four</u></p>');
	await keys(' [[[[quay');
	await expect.element(button(/quay/)).toBeVisible();
	await keys('{Enter}');
	await expect.poll(html).toMatch(/<a href="[^"]+">Walking the old quay<\/a><\/p>/);
	await keys('{Enter}/sep');
	await expect.element(button('Separator block')).toBeVisible();
	await keys('{Enter}');
	await expect.poll(focused).toBe('Separator Block. Row 4');
});

it('removes a selected block that has no text, and goes on in the one before, or in the next without one', async () => {
	const separator = block('separator', '<hr class="vt-block-separator"/>');
	const raw = [separator, paragraph('One'), separator, separator].join('\n\n');
	const { registry } = await open(addPost(900, { content: { raw } }), 'post');
	const html = () => String(registry.select(store).getEditedPostContent());
	await goTo(/Row 4/);
	await keys('{Enter}{Delete}');
	await expect.poll(focused).toBe('Separator Block. Row 3');
	await keys('{Backspace}');
	await expect.poll(() => document.activeElement?.textContent).toBe('One');
	await keys('!');
	await goTo(/Row 1/, '{Shift>}{Tab}{/Shift}');
	await keys('{Enter}{Delete}');
	await expect.poll(() => document.activeElement?.textContent).toBe('One!');
	await keys('!');
	await expect.poll(html).toBe(paragraph('One!!'));
});

it('removes a selected block beside a list or in a group, and then nothing but letters', async () => {
	const separator = block('separator', '<hr class="vt-block-separator"/>');
	const raw = [
		separator,
		block('list', `<ul class="vt-block-list">${block('list-item', '<li>One</li>')}</ul>`),
		separator,
		block(
			'group',
			`<div class="vt-block-group">${[separator, paragraph('Two')].join('\n\n')}</div>`,
		),
	].join('\n\n');
	const { registry } = await open(addPost(795, { content: { raw } }), 'post');
	const texts = () =>
		String(registry.select(store).getEditedPostContent()).match(/(?<=<(?:p|li)>)[^<]*|<hr/g);
	for (const left of [
		['One', '<hr', '<hr', 'Two'],
		['On', '<hr', 'Two'],
		['O', 'Two'],
	]) {
		await userEvent.click(document.querySelector('[aria-label^="Separator"]')!);
		await keys('{Delete}');
		await expect.poll(texts).toEqual(left);
		await keys('{Backspace}');
	}
	await expect.poll(texts).toEqual(['O', 'Tw']);
});

it('removes a selected group, not a letter of the text in it that one has left for another block', async () => {
	const separator = block(
		'separator',
		'<hr class="vt-block-separator has-alpha-channel-opacity"/>',
	);
	const group = block('group', `<div class="vt-block-group">${paragraph('One')}</div>`);
	const raw = [group, separator].join('\n\n');
	const { registry } = await open(addPost(791, { content: { raw } }), 'post');
	await page.getByText('One').last().click();
	await userEvent.click(document.querySelector('[aria-label^="Separator"]')!);
	await button('Document Overview').click();
	await control('treeitem', 'Group').click();
	await keys('{Backspace}');
	await expect.poll(() => registry.select(store).getEditedPostContent()).toBe(separator);
});

it('deletes letters while a key is held, but no columns and no separator', async () => {
	const column = (text: string) =>
		block('column', `<div class="vt-block-column">${paragraph(text)}</div>`);
	const columns = ['One', 'Two'].map(column).join('\n\n');
	const raw = [
		block('columns', `<div class="vt-block-columns">${columns}</div>`),
		block('separator', '<hr class="vt-block-separator"/>'),
		paragraph('Three'),
	].join('\n\n');
	const { registry } = await open(addPost(853, { content: { raw } }), 'post');
	for (const text of ['Two', 'Three']) {
		await page.getByText(text, { exact: true }).click();
		await keys('{End}{Backspace>9/}');
	}
	const html = String(registry.select(store).getEditedPostContent());
	const left = html.match(/(?<=<!-- vt:)\S+/g)?.join(' ');
	expect(left).toBe('columns column paragraph column paragraph separator');
	expect(html).toContain('<p>One</p>');
});

it('goes on at the end of a verse after the emptied paragraph behind it is removed', async () => {
	const raw = [block('verse', '<pre class="vt-block-verse">One</pre>'), paragraph('X')].join(
		'\n\n',
	);
	const { registry } = await open(addPost(862, { content: { raw } }), 'post');
	await page.getByText('X', { exact: true }).click();
	await keys('{End}{Backspace}{Backspace}');
	await expect.poll(() => document.activeElement?.textContent).toBe('One');
	await keys('!');
	await expect.poll(() => registry.select(store).getEditedPostContent()).toContain('One!</pre>');
});

it('keeps the caret between the same letters when a text that ends in an empty line is divided and joined', async () => {
	const { registry } = await open(addPost(864, { content: { raw: paragraph('One<br>') } }), 'post');
	await page.getByText('One').last().click();
	await keys('{Control>}{Home}{/Control}{ArrowRight}{Enter}!{Backspace}{Backspace}!');
	await expect.poll(() => registry.select(store).getEditedPostContent()).toContain('O!ne<br>');
});

it('keeps the keys of formats from the browser where a text has none, as in the title', async () => {
	await open(addPost(863, { content: { raw: paragraph('One') } }), 'post');
	await userEvent.click(document.querySelector('.editor-styles-wrapper [contenteditable]')!);
	expect(document.activeElement!.textContent).toBe('Tides');
	const untaken: string[] = [];
	const note = (event: KeyboardEvent) => event.defaultPrevented || untaken.push(event.key);
	window.addEventListener('keydown', note);
	await keys('{Control>}biuk{/Control}');
	window.removeEventListener('keydown', note);
	expect(untaken).toEqual([]);
});

it('goes from block to block in a selected group with the Tab key', async () => {
	const blocks = ['One', 'Two'].map(paragraph).join('\n\n');
	const raw = block('group', `<div class="vt-block-group">${blocks}</div>`);
	await open(addPost(874, { content: { raw } }), 'post');
	await goTo(/^Group Block/);
	await keys('{Enter}{Tab}');
	expect(focused()).toMatch(/Row 1. One/);
	await keys('{Tab}');
	expect(focused()).toMatch(/Row 2. Two/);
});

it('goes on from a picture that was chosen by keys', async () => {
	const image = block('image', '<figure class="vt-block-image"><img alt=""/></figure>');
	const raw = [paragraph('One'), image].join('\n\n');
	await open(addPost(878, { content: { raw } }), 'post');
	await goTo(/Row 2/);
	await keys('{Enter}');
	await press(button('Add image'));
	await press(button('Take a Photo'));
	await expect.poll(() => document.querySelector('.is-root-container img')).not.toBeNull();
	await expect.poll(focused).toMatch(/Row 2/);
});

it('removes a picture that was clicked after its caption was written', async () => {
	const caption = '<figcaption class="vt-element-caption">Home</figcaption>';
	const figure = `<img src="${builtInMedia[0]!.url}" alt="Boat"/>${caption}`;
	const image = block('image', `<figure class="vt-block-image">${figure}</figure>`);
	const raw = [paragraph('One'), image].join('\n\n');
	const { registry } = await open(addPost(884, { content: { raw } }), 'post');
	await page.getByText('Home').last().click();
	await keys('!');
	await userEvent.click(document.querySelector('.is-root-container img')!);
	// Beside a field in which one has just written, the key means a letter.
	await button(/^Alt Text/).click();
	await keys('s');
	await page.getByText(/read time/).click();
	await keys('{Backspace}{Backspace}');
	await page.getByText(/^H.*!/).last().click();
	await userEvent.click(document.querySelector('.is-root-container img')!);
	// The first key only closes the menu.
	await button('Block options').click();
	await keys('{Backspace}');
	await expect.element(control('menu', 'Block options')).not.toBeInTheDocument();
	expect(registry.select(store).getEditedPostContent()).toContain('<img');
	await keys('{Backspace}');
	await expect.poll(() => registry.select(store).getEditedPostContent()).toBe(paragraph('One'));
});

it('leaves the texts below in place when one goes there from an empty caption or a selected container', async () => {
	const figure = `<figure class="vt-block-image"><img src="${builtInMedia[0]!.url}" alt=""/></figure>`;
	const quote = '<figure class="vt-block-pullquote"><blockquote><p>Gulls</p></blockquote></figure>';
	const words = [paragraph('Kelp'), paragraph('Fog')];
	const column = block('column', `<div class="vt-block-column">${paragraph('Sand')}</div>`);
	const raw = [
		block('columns', `<div class="vt-block-columns">${column}</div>`),
		block('group', `<div class="vt-block-group">${paragraph('Reef')}</div>`),
		paragraph('Wrack'),
		block('image', figure),
		words[0],
		block('pullquote', quote),
		words[1],
	].join('\n\n');
	const { registry, blocks } = await open(addPost(797, { content: { raw } }), 'post');
	await page.getByText('Kelp').last().click();
	const onWord = { position: { x: 9, y: 9 } };
	await userEvent.click(document.querySelector('.is-root-container img')!);
	await expect.element(page.getByText('Add caption')).toBeVisible();
	await page.getByText('Kelp').last().dblClick(onWord);
	await keys('Salt');
	await page.getByText('Gulls').last().click();
	await expect.element(page.getByText('Add citation')).toBeVisible();
	await page.getByText('Fog').last().dblClick(onWord);
	await keys('Mist');
	const wrack = page.getByText('Wrack').last();
	const { top } = wrack.element().getBoundingClientRect();
	for (const name of ['core/columns', 'core/column', 'core/group']) {
		const [container] = blocks.getBlocksByName(name);
		registry.dispatch(blockStore).selectBlock(container!);
		await standStill();
		expect(blocks.getSelectedBlockClientId()).toBe(container);
		expect(wrack.element().getBoundingClientRect().top).toBe(top);
	}
	// The button of the group hides no words.
	const [reef, add] = [page.getByText('Reef').last(), button(/^Add block, Group/)].map((each) =>
		each.element().getBoundingClientRect(),
	);
	expect(add!.top).toBeGreaterThan(reef!.bottom - 6);
	await wrack.click();
	await standStill();
	expect(wrack.element().getBoundingClientRect().top).toBe(top);
	const html = () => registry.select(store).getEditedPostContent();
	await expect.poll(html).toMatch(/<p>Salt<[^]*<p>Gulls<[^]*<p>Mist</);
});

it('copies and cuts a selected block that has no text, whatever is still selected in another', async () => {
	const separator = block(
		'separator',
		'<hr class="vt-block-separator has-alpha-channel-opacity"/>',
	);
	const raw = [paragraph('One'), separator].join('\n\n');
	const { registry } = await open(addPost(888, { content: { raw } }), 'post');
	const html = () => String(registry.select(store).getEditedPostContent());
	await goTo(/Row 1/);
	await keys('{Enter}');
	await expect.poll(() => document.activeElement?.textContent).toBe('One');
	await keys(ctrl('a'));
	await goTo(/Row 2/);
	await keys('{Enter}', ctrl('c'));
	await told('Block copied');
	// In Firefox, an event that the page makes begins with an empty clipboard.
	class EmptyClipboardEvent extends ClipboardEvent {
		constructor(type: string, init?: ClipboardEventInit) {
			super(type, { ...init, clipboardData: new DataTransfer() });
		}
	}
	vi.stubGlobal('ClipboardEvent', EmptyClipboardEvent);
	onTestFinished(() => void vi.unstubAllGlobals());
	// Safari asks by this event whether there is anything to cut.
	const asked = new Event('beforecut', { bubbles: true, cancelable: true });
	expect(document.activeElement!.dispatchEvent(asked)).toBe(false);
	await keys(ctrl('v'));
	await expect.poll(html).toBe([raw, separator].join('\n\n'));
	await keys(ctrl('x'));
	await expect.poll(html).toBe(raw);
	await keys(ctrl('x'));
	await expect.poll(html).toBe(paragraph('One'));
	await keys('{End}', ctrl('v'));
	await expect.poll(html).toBe(raw);
});

it('cuts and pastes the whole of a group in which a word is selected', async () => {
	const raw = block('group', `<div class="vt-block-group">${paragraph('One')}</div>`);
	const { registry } = await open(addPost(880, { content: { raw } }), 'post');
	const html = () => String(registry.select(store).getEditedPostContent());
	await clickText(page.getByText('One').last().element() as HTMLElement, 'dblClick');
	await button('Navigate Up: Group').click();
	await keys(ctrl('x'));
	await expect.poll(html).toBe('');
	await keys(ctrl('v'));
	await expect.poll(html).toBe(raw);
});

it('goes back step by step with the same key', async () => {
	const raw = paragraph('One');
	const { registry } = await open(addPost(895, { content: { raw } }), 'post');
	const html = () => String(registry.select(store).getEditedPostContent());
	await goTo(/Row 1/);
	await keys('{Enter}');
	await expect.poll(() => document.activeElement?.textContent).toBe('One');
	await keys('{End}{Enter}Two{Enter}Three');
	await expect.poll(html).toContain('Three');
	(button('Undo').element() as HTMLElement).focus();
	for (let step = 0; step < 4; step++) await keys('{Enter}');
	await expect.poll(html).toBe(raw);
	expect(focused()).toBe('Undo');

	// A click leaves the focus in the text.
	await page.getByText('One').last().click();
	await keys('{End}!');
	await button('Undo').click();
	await keys('?');
	await button('Save draft').click();
	await keys('!');
	await expect.poll(html).toBe(paragraph('One?!'));

	await button('Close Settings').click();
	await keys(' on');
	await expect.poll(html).toBe(paragraph('One?! on'));

	// After a click elsewhere, the text gets the focus back.
	await button('Settings').click();
	await button('Undo').click();
	await keys('a b c');
	await expect.poll(html).toContain('a b c');

	// All of several quick clicks count, though the first one also closes the menu.
	await button('Options').click();
	await button('Undo').tripleClick({ delay: 60 });
	await expect.poll(html).toBe(raw);
});

it('writes a list of three levels', async () => {
	const { registry } = await open(addPost(899, { content: { raw: paragraph('One') } }), 'post');
	const html = () => String(registry.select(store).getEditedPostContent());
	await goTo(/Row 1/);
	await keys('{Enter}');
	await expect.poll(() => document.activeElement?.textContent).toBe('One');
	await keys('{End}{Enter}/list');
	await expect.element(button('List block')).toBeVisible();
	await keys('{Enter}');
	await expect.poll(html).toContain('vt:list-item');
	await keys(
		'Bread{Enter}Fish{Enter}{Tab}Herring{Enter}{Tab}Salted{Enter}{Shift>}{Tab}{/Shift}Mussels',
	);
	await expect
		.poll(() => html().replace(/<!--.*?-->|\n| class="[^"]*"|<\/li>/g, ''))
		.toBe('<p>One</p><ul><li>Bread<li>Fish<ul><li>Herring<ul><li>Salted</ul><li>Mussels</ul></ul>');
});

it.each([
	['of the page', 898, ['Separator', 'More', 'Spacer', 'Columns']],
	['with something to show', 896, ['Table', 'Gallery', 'Image', 'Embed', 'Archives', 'Search']],
])('writes on behind blocks %s', async (_what, id, kinds) => {
	const { registry, blocks } = await open(
		addPost(id, { content: { raw: paragraph('One') } }),
		'post',
	);
	const html = () => String(registry.select(store).getEditedPostContent());
	await goTo(/Row 1/);
	await keys('{Enter}');
	await expect.poll(() => document.activeElement?.textContent).toBe('One');
	await keys('{End}');
	const first = () => (document.activeElement!.matches('input') ? 'address' : focused());
	for (const kind of kinds) {
		await keys(`{Enter}/${kind}`);
		await expect.element(button(`${kind} block`)).toBeVisible();
		await keys('{Enter}');
		const frame = new RegExp(`^${kind} Block`);
		await expect
			.poll(first)
			.toMatch({ Columns: 'Select a layout', Embed: 'address' }[kind] ?? frame);
		await keys('{Escape}');
		await expect.poll(focused).toMatch(frame);
		await keys(`Behind ${kind}`);
		await expect.poll(html).toContain(`<p>Behind ${kind}</p>`);
	}
	expect(blocks.getBlockCount()).toBe(1 + 2 * kinds.length);
});

it('leads the Tab key through all of the header, and from the block to its tools and back', async () => {
	const raw = [paragraph('One'), paragraph('Two')].join('\n\n');
	await open(addPost(897, { content: { raw } }), 'post');
	await goTo(/Row 1/);
	await keys('{Enter}');
	await expect.poll(() => document.activeElement?.textContent).toBe('One');
	await keys('{Tab}');
	expect(focused()).toBe('Align text');
	await keys('{Shift>}{Tab}{/Shift}');
	expect(document.activeElement?.textContent).toBe('One');

	(button('Document Overview').element() as HTMLElement).focus();
	const passed = [];
	for (let step = 0; step < 6; step++) {
		await keys('{Tab}');
		passed.push(focused());
	}
	expect(passed).toEqual([
		'Align text',
		'Block options',
		'Save draft',
		'Settings',
		'Publish',
		'Options',
	]);
	await goTo('Document Overview', '{Shift>}{Tab}{/Shift}');
});

it('leads into a sheet by the arrow keys, and to its next row', async () => {
	const { registry } = await open(addPost(858, { content: { raw: paragraph('One') } }), 'post');
	const html = () => registry.select(store).getEditedPostContent();
	await page.getByText('One').last().click();
	await button('Align text').click();
	await expect.element(button('Align text center')).toBeVisible();
	await keys('{ArrowDown}{ArrowDown}{Enter}');
	await expect.poll(html).toContain('has-text-align-center');
	await keys('{Tab}{Enter}');
	await expect.element(button('Align text center')).toBeVisible();
	await keys('{ArrowDown}{ArrowUp}{Enter}');
	await expect.poll(html).toContain('has-text-align-right');

	// Whoever only looks at the items writes on in the text.
	await page.getByText('One').last().click();
	await keys('{End}');
	for (const name of ['Align text', 'Options']) {
		await button(name).click();
		await keys('{ArrowDown}, two');
	}
	await expect.poll(html).toContain('>One, two, two</p>');

	// The item that has opened this sheet is gone when Enter is pressed.
	await button('Open Block Actions Menu').click();
	await button(/^Transform block/).click();
	await expect.element(button('Heading')).toBeVisible();
	await keys('{ArrowDown}{Enter}');
	await expect.poll(html).toContain('One, two, two</h2>');
});

it('leads from a tool back to the text, also once its sheet was open', async () => {
	await open(addPost(894, { content: { raw: paragraph('One') } }), 'post');
	await goTo(/Row 1/);
	await keys('{Enter}');
	await expect.poll(() => document.activeElement?.textContent).toBe('One');
	await keys('{Tab}{Enter}');
	await expect.element(button('Align text center')).toBeVisible();
	await keys('{Shift>}{Tab}{/Shift}');
	expect(focused()).toBe('Align text right');
	await keys('{Escape}');
	await expect.poll(focused).toBe('Align text');
	await keys('{Escape}');
	expect(document.activeElement?.textContent).toBe('One');
});

it('gives the text what is typed right after a menu was closed by a key', async () => {
	// The sheets lie over the later texts.
	const raw = ['One', ...Array.from({ length: 20 }, () => 'Later')].map(paragraph).join('\n\n');
	const { registry } = await open(addPost(887, { content: { raw } }), 'post');
	await page.getByText('One').last().click();
	await keys('{End}');
	await button('Open Block Actions Menu').click();
	await expect.element(button('Duplicate block')).toBeVisible();
	await keys('{Escape} two');
	await button('Align text').click();
	await press(button('Align text center'), '{Enter} three');
	await expect
		.poll(() => registry.select(store).getEditedPostContent())
		.toMatch(/center.*>One two three<\/p>/);

	// The second half of a double click falls on the text below the sheet.
	await button('Align text').click();
	await standStill();
	await button('Align text right').dblClick();
	await keys(' four');
	await expect
		.poll(() => registry.select(store).getEditedPostContent())
		.toMatch(/right.*>One two three four<\/p>/);
});

it('writes on in the text after a click on whatever is around it', async () => {
	const { registry } = await open(addPost(883, { content: { raw: paragraph('One') } }), 'post');
	const html = () => String(registry.select(store).getEditedPostContent());
	const own = document.body.appendChild(document.createElement('button'));
	onTestFinished(() => own.remove());
	own.textContent = 'Foreign';
	own.style.cssText = 'position:fixed;bottom:0;left:0';
	await page.getByText('One').last().click();
	await keys('{End}');
	const around = {
		list: button('Document Overview'),
		ticked: control('checkbox', 'Harbour'),
		label: page.getByText('Kitchen'),
		title: button('Categories'),
		nothing: page.getByText(/read time/),
		tab: control('tab', 'Outline'),
		closed: button('Close'),
		foreign: button('Foreign'),
		menu: button('Options'),
		palette: control('menuitemcheckbox', 'Highlight'),
		status: button(/^Change post status/),
		sheet: button('Align text'),
	};
	for (const [name, target] of Object.entries(around)) {
		await target.click();
		await keys(` ${name}`);
	}
	// The browser gives the focus back after this dialog, but no caret.
	const dialog = document.body.appendChild(document.createElement('dialog'));
	onTestFinished(() => dialog.remove());
	dialog.innerHTML = '<button>Leave</button>';
	dialog.onclick = () => dialog.close();
	dialog.showModal();
	await button('Leave').click();
	await keys(' dialog');
	// A list that one has only looked at keeps the focus.
	await control('combobox', 'Font size').click();
	await keys('{Escape} lists');
	await button('Options').click();
	await keys('{Backspace} end');
	const sizes = control('combobox', 'Font size');
	// Nobody lets go of the mouse before the list is open, and such a click isn't counted.
	const withoutCount = (event: Event) => Object.defineProperty(event, 'detail', { value: 0 });
	addEventListener('click', withoutCount, { capture: true, once: true });
	await sizes.click();
	await keys('{Escape}');
	await userEvent.selectOptions(sizes, 'Default');
	await keys(' chosen');
	const words = `One ${Object.keys(around).join(' ')} dialog list end chosen`;
	await expect.poll(html).toBe(paragraph(words));

	// A field loses the focus, and takes what was typed, before the text gets the keyboard back.
	await control('combobox', 'Add New Tag').fill('dunes');
	await button('Save draft').click();
	await keys('!');
	await expect.poll(html).toBe(paragraph(`${words}!`));
	await expect.element(button('Remove Tag: dunes')).toBeVisible();
	await button('Remove Tag: dunes').click();
	await keys('?');
	await expect.poll(html).toBe(paragraph(`${words}!?`));
});

it('leaves the keyboard in a dialog of the page after a choice from its list', async () => {
	await open(addPost(860, { content: { raw: paragraph('One') } }), 'post');
	await page.getByText('One').last().click();
	const dialog = document.body.appendChild(document.createElement('dialog'));
	onTestFinished(() => dialog.remove());
	dialog.innerHTML =
		'<select aria-label="Reason"><option>One</option><option>Two</option></select>';
	dialog.show();
	const reasons = control('combobox', 'Reason');
	await reasons.click();
	await userEvent.keyboard('{Escape}');
	await userEvent.selectOptions(reasons, 'Two');
	await expect.element(reasons).toHaveFocus();
});

it('gives the keyboard to a field that a click brings up, and not to the text', async () => {
	const { registry } = await open(addPost(881, { content: { raw: paragraph('One') } }), 'post');
	await page.getByText('One').last().click();
	const { getEditedPostContent: html, getEditedPostAttribute } = registry.select(store);
	await button('Add New Category').click();
	await keys('Harbours');
	await expect.element(control('textbox', /Category Name/)).toHaveValue('Harbours');
	await button('Set custom size').first().click();
	await keys('{ArrowDown}');
	expect(html()).not.toContain('0px');
	await keys(ctrl('a'), '22');
	await expect.poll(html).toContain('22px');
	await button(/^Color Text/).click();
	await button(/^Custom color picker/).click();
	await keys('c0392b{Enter}{Escape}{Escape}');
	await expect.poll(html).toContain('#c0392b');
	await button(/^Color Text/).click();
	await button(/^Custom color picker/).click();
	await keys('27ae60');
	await page.getByText('One').last().click();
	await expect.poll(html).toContain('#27ae60');
	await button(/^Color Text/).click();
	await button(/^Custom color picker/).click();
	await userEvent.click(document.querySelector('.react-aria-ColorArea')!);
	await keys('!');
	const tag = control('combobox', 'Add New Tag').element();
	await button(/^Color Text/).click();
	await userEvent.click(tag, { force: true });
	await keys('dunes');
	await expect.element(control('combobox', 'Add New Tag')).toHaveValue('dunes');
	await button(/^Change post status/).click();
	const box = control('checkbox', 'Password protected');
	// After a click on the words beside a box, WebKit gives the focus to the box last.
	const focus = ({ target }: Event) => (target as HTMLElement).focus();
	box.element().addEventListener('change', focus, { once: true });
	await box.click();
	await keys('secret');
	await expect.poll(() => getEditedPostAttribute('password')).toBe('secret');
	// Whoever leaves the field by a key goes on by keys.
	await keys('{Shift>}{Tab}{/Shift} ');
	await expect.element(box).not.toBeChecked();
	expect(html()).toContain('>One!</p>');
});

it("takes the address of a button's link at once, and writes on in the button after Enter", async () => {
	const { registry } = await open(addPost(880, { content: { raw: paragraph('One') } }), 'post');
	const html = () => String(registry.select(store).getEditedPostContent());
	const address = page.getByPlaceholder('Search or type URL');
	await page.getByText('One').last().click();
	await keys('{End}{Enter}/buttons');
	await expect.element(button('Buttons block')).toBeVisible();
	await keys('{Enter}');
	await expect.poll(focused).toBe('Button');
	await keys('Open', ctrl('k'));
	await expect.element(address).toHaveFocus();
	await keys('{Escape}');
	await button('Edit link').click();
	await expect.element(address).toHaveFocus();
	await keys('a.example{Enter}');
	await expect.poll(html).toContain('http://a.example');
	await keys(' it');
	await expect.poll(html).toContain('>Open it</a>');

	await page.getByText('Link to').click();
	await expect.element(address).toHaveFocus();
	await keys(ctrl('a'), 'b.example{Enter}');
	await expect.poll(html).toContain('http://b.example');
	await keys(' now');
	await expect.poll(html).toContain('>Open it now</a>');

	await keys(ctrl('k'));
	await expect.element(address).toHaveFocus();
	await keys('c.example{Enter}');
	await expect.poll(html).toContain('http://c.example');
	await keys('{ArrowDown}!');
	await expect.poll(html).toContain('>Open it now!</a>');
});

it('brings back a social icon with its address, and asks for none on the way', async () => {
	const raw = [paragraph('One'), block('social-links', '<ul class="vt-block-social-links"></ul>')];
	const { registry } = await open(addPost(879, { content: { raw: raw.join('\n\n') } }), 'post');
	const html = () => String(registry.select(store).getEditedPostContent());
	await goTo(/Row 2/);
	await keys('{Enter}');
	await button('Add block, Social Icons').click();
	await keys('twitt');
	await page.getByText('Twitter', { exact: true }).click();
	const address = page.getByPlaceholder('Add URL');
	await expect.element(address).toHaveFocus();
	await keys('a.example{Enter}');
	await expect.poll(html).toContain('http://a.example');
	await expect.element(address).not.toBeInTheDocument();
	while (html().includes('social-link-twitter')) await button('Undo').click();
	while (!html().includes('http://a.example')) {
		await button('Redo').click();
		await expect.element(address).not.toBeInTheDocument();
	}
});

it("leaves letters to a plug-in's field in the shadow root of an element within the selected block", async () => {
	const separator = block('separator', '<hr class="vt-block-separator"/>');
	const { blocks } = await open(addPost(877, { content: { raw: separator } }), 'post');
	await control('group', /^Separator Block/).click();
	const frame = document.querySelector('.is-root-container [data-block]')!;
	const field = document.createElement('input');
	const own = frame.appendChild(document.createElement('div'));
	own.attachShadow({ mode: 'closed' }).append(field);
	field.focus();
	await keys('dunes');
	expect([field.value, blocks.getBlockCount()]).toEqual(['dunes', 1]);
	own.remove();
});

it('leaves the keyboard to what a plug-in has put around the text, and to who goes on by keys or by touch', async () => {
	const { registry } = await open(addPost(873, { content: { raw: paragraph('One') } }), 'post');
	const html = () => String(registry.select(store).getEditedPostContent());
	const own = document.body.appendChild(document.createElement('div'));
	onTestFinished(() => own.remove());
	own.tabIndex = -1;
	own.style.cssText = 'position:fixed;bottom:0;left:0';
	own.innerHTML = '<div></div><section><input aria-label="Tide"><button>High</button></section>';
	const field = document.createElement('input');
	own.firstElementChild!.attachShadow({ mode: 'open' }).append(field);
	// Closes once the focus has left it.
	const list = own.lastElementChild as HTMLElement;
	list.addEventListener('focusout', ({ relatedTarget }) => {
		if (!list.contains(relatedTarget as Node)) list.remove();
	});
	const choose = vi.fn<() => void>();
	list.lastElementChild!.addEventListener('click', choose);

	await page.getByText('One').last().click();
	await userEvent.click(own.firstElementChild!);
	await keys('dunes');
	expect(field.value).toBe('dunes');
	await control('textbox', 'Tide').click();
	await button('High').click();
	expect(choose).toHaveBeenCalledOnce();

	// A dialog may leave the page around it usable, and then the keys would change the post behind it.
	const dialog = document.body.appendChild(document.createElement('div'));
	dialog.role = 'dialog';
	dialog.style.cssText = 'position:fixed;top:0;left:0;z-index:9';
	dialog.innerHTML = '<button>Dunes.jpg</button>';
	await page.getByText('One').last().click();
	await button('Dunes.jpg').click();
	expect(focused()).toBe('Dunes.jpg');
	await keys(' {Enter}{Backspace}');
	await page.getByText('One').last().click();
	dialog.onclick = () => dialog.remove();
	await button('Dunes.jpg').click();
	await expect.poll(() => document.activeElement!.textContent).toBe('One');
	// The editor may be in a dialog itself.
	const around = document.querySelector<HTMLElement>('.components-root')!;
	around.role = 'dialog';
	await button('Settings').click();
	expect(document.activeElement!.textContent).toBe('One');
	await button('Settings').click();
	around.role = null;

	await control('checkbox', 'Harbour').click();
	await keys('{Tab}', ' ', 'k');
	await expect.element(control('checkbox', 'Kitchen')).toBeChecked();
	const sizes = control('combobox', 'Font size');
	await sizes.click();
	await userEvent.selectOptions(sizes, 'Default');
	await keys('{Tab}');
	await expect.element(button('Set custom size').first()).toHaveFocus();
	expect(html()).toBe(paragraph('One'));

	// A text with the focus would bring up the keyboard of the screen.
	await tap(pointOn(button('Categories').element()));
	await expect.element(button('Categories')).toHaveAttribute('aria-expanded', 'false');
	expect(focused()).toBe('Categories');
	// It would also cover a sheet, which lies at the lower edge.
	await page.getByText('One').last().click();
	await tap(pointOn(button('Align text').element()));
	await expect.element(button('Align text center')).toBeVisible();
	expect(document.activeElement!.matches('[contenteditable]')).toBe(false);
});

it('writes on in the text while the checks before publishing are open, unless a key has opened them', async () => {
	const { registry } = await open(addPost(882, { content: { raw: paragraph('One') } }), 'post');
	const { getEditedPostContent, isPublishSidebarOpened } = registry.select(store);
	const cancel = button('Cancel');
	// Nobody has written yet, and a space must not press the button again.
	await button('Publish').click();
	await keys('a b');
	expect(isPublishSidebarOpened()).toBe(true);
	await cancel.click();
	await keys(' a b');
	expect(isPublishSidebarOpened()).toBe(false);
	await page.getByText('One').last().click();
	await keys('{End}');
	await button('Publish').click();
	await expect.element(cancel).toBeVisible();
	await keys('{Shift}{Escape}');
	await expect.poll(isPublishSidebarOpened).toBe(false);
	await button('Publish').click();
	await expect.element(cancel).toBeVisible();
	await keys(' two three');
	await expect.poll(getEditedPostContent).toBe(paragraph('One two three'));
	expect(isPublishSidebarOpened()).toBe(true);
	await cancel.click();

	// Enter neither divides the paragraph nor publishes, however often and soon it is pressed, also with a space behind it.
	await keys('{ArrowLeft}');
	await button('Publish').dblClick();
	await keys('{Enter}{Enter} a b');
	await expect.poll(getEditedPostContent).toBe(paragraph('One two thre a be'));
	expect(isPublishSidebarOpened()).toBe(true);
	await cancel.click();

	await button('Publish').click();
	await keys('{Tab}');
	await expect.element(button('Publish').last()).toHaveFocus();
	await keys('{Escape}!');
	await expect.poll(getEditedPostContent).toBe(paragraph('One two thre a b!e'));

	// Real keys may follow a finger, too.
	await tap(pointOn(button('Publish').element()));
	await expect.element(cancel).toBeVisible();
	await keys(' ');
	expect(document.activeElement!.matches('button')).toBe(false);
	await keys('{Escape}');
	await expect.poll(isPublishSidebarOpened).toBe(false);

	await keys('{Tab}');
	// Held a little too long, Enter only opens the checks.
	await press(button('Publish'), '{Enter>9/}');
	await expect.element(button('Publish').last()).toHaveFocus();
	await keys(' ');
	await told('Post published.');
});

it('writes on in the code of a block after a look into a menu', async () => {
	const raw = block('html', '<b>Tide</b>');
	const { registry } = await open(addPost(865, { content: { raw } }), 'post');
	await userEvent.click(document.querySelector('.is-root-container textarea')!);
	await keys('{Control>}{End}{/Control}');
	await button('Options').click();
	await keys('!');
	await expect.poll(() => registry.select(store).getEditedPostContent()).toContain('</b>!');
});

it('writes on after a block was dragged out of the panel and let go there', async () => {
	const { registry } = await open(addPost(796, { content: { raw: paragraph('Now') } }), 'post');
	await page.getByText('Now').last().click();
	await keys('{End}');
	await button('Add block').click();
	await userEvent.dragAndDrop(button('Heading'), control('searchbox', /search/i));
	// The browser reports the end of a drag a little later.
	await expect.poll(focused).toBe('Paragraph');
	await keys(' we go');
	await expect
		.poll(() => registry.select(store).getEditedPostContent())
		.toBe(paragraph('Now we go'));
});

it('writes on in the same cell of a table after a click beside the text', async () => {
	const rows = '<tbody><tr><td>One</td><td>Two</td></tr></tbody>';
	const table = `<table class="has-fixed-layout">${rows}</table>`;
	const raw = block('table', `<figure class="vt-block-table">${table}</figure>`);
	const { registry } = await open(addPost(885, { content: { raw } }), 'post');
	await page.getByText('Two').last().click();
	await keys('{End}');
	(document.activeElement as HTMLElement).blur();
	await keys('!');
	await expect
		.poll(() => registry.select(store).getEditedPostContent())
		.toContain('<td>One</td><td>Two!</td>');

	// A click on a tool doesn't change where Tab leads.
	await page.getByText('One').last().click();
	await button('Bold').click();
	await keys('{Tab}');
	expect(document.activeElement?.textContent).toBe('Two!');
});

it('puts the caret into a cell, a button, a list item or a quote that is clicked beside its words', async () => {
	const cells = `<td>${'Mackerel and kelp. '.repeat(20)}</td><td>Short</td>`;
	const table = `<table class="has-fixed-layout"><tbody><tr>${cells}</tr></tbody></table>`;
	const label = '<a class="vt-block-button__link vt-element-button">Sail</a>';
	const link = block('button', `<div class="vt-block-button">${label}</div>`);
	const raw = [
		block('table', `<figure class="vt-block-table">${table}</figure>`),
		block('buttons', `<div class="vt-block-buttons">${link}</div>`),
		block('list', `<ul class="vt-block-list">${block('list-item', '<li>Row</li>')}</ul>`),
		block(
			'pullquote',
			'<figure class="vt-block-pullquote"><blockquote><p>Wait</p><cite>A pilot</cite></blockquote></figure>',
		),
	].join('\n\n');
	const { registry } = await open(addPost(798, { content: { raw } }), 'post');
	const html = () => String(registry.select(store).getEditedPostContent());
	const long = page.getByText('Mackerel').last();
	await long.click({ position: { x: 3, y: 9 } });
	const short = page.getByText('Short').last();
	const cell = short.element().closest('td')!;
	const [width, height] = [cell.clientWidth, cell.clientHeight];
	await userEvent.click(cell, { position: { x: width - 9, y: height - 9 } });
	await keys('er');
	await userEvent.click(cell, { position: { x: 2, y: 2 } });
	await keys('A ');
	await expect.poll(html).toContain('<td>A Shorter</td>');

	const clickBeside = (text: string, side: 'left' | 'right', distance: number) => {
		const words = page.getByText(text).last().element();
		const around = words.closest('[data-block]')!;
		const { x, y } = around.getBoundingClientRect();
		const place = words.getBoundingClientRect();
		const position = { x: place[side] + distance - x, y: place.y + 9 - y };
		return userEvent.click(around, { position, force: true });
	};
	await clickBeside('Sail', 'right', 5);
	await keys(' it');
	await clickBeside('Sail', 'left', -5);
	await keys('Do ');
	await expect.poll(html).toContain('>Do Sail it</a>');
	await clickBeside('Row', 'left', -11);
	await keys('To ');
	await expect.poll(html).toContain('<li>To Row</li>');
	await page.getByText('A pilot').last().click();
	await clickBeside('Wait', 'left', -9);
	await keys('We ');
	await expect.poll(html).toContain('<p>We Wait</p>');
});

it('writes in the nearest line after a click beside it, and keeps a list in which the mouse has slipped', async () => {
	const list = (...items: string[]) =>
		block(
			'list',
			`<ul class="vt-block-list">${items.map((item) => block('list-item', `<li>${item}</li>`)).join('')}</ul>`,
		);
	const lines = [paragraph('Wind'), paragraph('Rain')].join('\n\n');
	const raw = [
		paragraph('Pack'),
		list('Tea', 'Scarf', `Boots${list('Socks')}`),
		block('quote', `<blockquote class="vt-block-quote">${lines}</blockquote>`),
		block('separator', '<hr class="vt-block-separator"/>'),
	];
	const { registry, blocks } = await open(
		addPost(799, { content: { raw: raw.join('\n\n') } }),
		'post',
	);
	const place = (text: string, x: number, y: number) =>
		pointOn(page.getByText(text, { exact: true }).last().element(), { x, y });

	await clickPoint(place('Scarf', 200, -6));
	await keys('es');
	await clickPoint(place('Tea', -90, 9));
	await keys('Green ');
	await clickPoint(place('Socks', -34, 9));
	await keys('Warm ');
	await clickPoint(place('Pack', 200, 28));
	await keys(' it');
	const title = control('textbox', /^Post title/).element();
	await clickPoint(pointOn(title, { x: -9, y: 9 }));
	await keys('My ');
	expect(title.textContent).toMatch(/^My /);
	await clickPoint(place('Wind', -9, 9));
	await keys('A ');
	// The line at the side of a quote belongs to the quote, and so does the space between its texts.
	for (const [x, y] of [
		[-17, 9],
		[200, 32],
	] as const) {
		await clickPoint(place('A Wind', 9, 9));
		await clickPoint(place('A Wind', x, y));
		await expect.poll(() => blocks.getSelectedBlock()?.name).toBe('core/quote');
	}
	// The browser sends both of these clicks to the list.
	await sweep(place('Green Tea', 200, 9), place('Scarfes', 200, 9));
	await keys('{Backspace}');
	await sweep(place('Green Te', -9, 9), place('Scarfes', 200, 9));
	await keys('{Backspace}');
	// Only a whole click below the post begins a paragraph there.
	const line = pointOn(control('group', /^Separator/).element());
	await sweep(line, { x: line.x, y: line.y + 200 });
	const texts = () =>
		String(registry.select(store).getEditedPostContent()).match(/(?<=<(?:p|li)>)[^<]*/g);
	await expect
		.poll(texts)
		.toEqual(['Pack it', '', 'Scarfes', 'Boots', 'Warm Socks', 'A Wind', 'Rain']);
});

it('leaves a long text in place when one clicks beside one of its lines, and when a dialog is closed', async () => {
	const item = block('list-item', `<li>${'Kelp and fog. '.repeat(900)}</li>`);
	const raw = block('list', `<ul class="vt-block-list">${item}</ul>`);
	const { blocks } = await open(addPost(793, { content: { raw } }), 'post');
	const canvas = document.querySelector('.block-editor-block-canvas')!;
	canvas.scrollTop = 900;
	const text = page.getByText('Kelp').last().element();
	await clickPoint({ x: text.getBoundingClientRect().left - 9, y: 400 });
	await expect.poll(() => blocks.getSelectionStart().offset).toBeGreaterThan(1000);
	expect(canvas.scrollTop).toBe(900);
	// A field that has the keyboard for a while takes the caret out of the text.
	await keys('{Control>}k{/Control}');
	await expect.element(control('textbox', 'Search or type URL')).toHaveFocus();
	await keys('{Escape}');
	await expect.element(text).toHaveFocus();
	expect(canvas.scrollTop).toBe(900);
});

it('writes in the nearest text after a click in the margin beside pictures without a caption', async () => {
	const figure = `<figure class="vt-block-image"><img src="${builtInMedia[0]!.url}" alt=""/></figure>`;
	const picture = block('image', figure);
	const raw = [paragraph('Wind<br>Gulls'), picture, picture, paragraph('Fog')].join('\n\n');
	await open(addPost(792, { content: { raw } }), 'post');
	await page.getByText('Fog').last().click();
	const last = [...document.querySelectorAll('.is-root-container img')].at(-1)!;
	await expect.poll(() => last.clientHeight).toBeGreaterThan(300);
	last.scrollIntoView();
	await clickPoint({ x: 60, y: 200 });
	await compose('k', 'か');
	await expect.poll(() => document.activeElement!.textContent).toBe('Wind\nGullsか');
});

it('gives the text what is typed right after the sheet of a link was closed by a key', async () => {
	const { registry } = await open(addPost(889, { content: { raw: paragraph('One') } }), 'post');
	const address = control('textbox', 'Search or type URL');
	await page.getByText('One').last().click();
	await keys(ctrl('a'));
	await button('Link').dblClick();
	await expect.element(address).toHaveFocus();
	await standStill();
	// Whoever selects the address may let the mouse go beside the sheet.
	await keys('#old');
	const targetPosition = { x: 9, y: 400 };
	await userEvent.dragAndDrop(address, document.body, { targetPosition });
	await keys(ctrl('a'), '#x{Enter}!', ctrl('k'));
	await expect.element(address).toHaveFocus();
	await keys('#y{Escape}?');
	await expect
		.poll(() => registry.select(store).getEditedPostContent())
		.toBe(paragraph('<a href="#x">One</a>!?'));
	// The first letters of another address may follow at once.
	const replaced = new Promise((done) => {
		const look = () => setTimeout(() => done(String(getSelection())));
		document.addEventListener('focusin', look, { once: true, capture: true });
	});
	await keys('{Home}{ArrowRight}', ctrl('k'));
	expect(await replaced).toBe('#x');
	await keys('#z{Enter};{ArrowLeft}{ArrowLeft}');
	await button('Link').click();
	await page.getByText('Open in new tab').click();
	await keys('{Escape}&');
	await expect
		.poll(() => registry.select(store).getEditedPostContent())
		.toMatch(/<a href="#z" target="_blank".*>One<\/a>&amp;;!\?/);
});

it('keeps an anchor, which has no address, when the empty address is confirmed', async () => {
	const raw = paragraph('<a id="x">One</a>');
	const { registry } = await open(addPost(794, { content: { raw } }), 'post');
	const address = control('textbox', 'Search or type URL');
	await page.getByText('One').last().dblClick();
	await keys(ctrl('k'));
	await expect.element(address).toHaveFocus();
	await keys('{Enter}');
	await expect.element(address).not.toBeInTheDocument();
	expect(registry.select(store).getEditedPostContent()).toBe(raw);
});

it('writes on below a pasted table after Enter, which still leads into a picture', async () => {
	const figure = `<figure class="vt-block-image"><img src="${builtInMedia[0]!.url}" alt=""/></figure>`;
	const raw = [block('image', figure), paragraph('One')].join('\n\n');
	const { registry } = await open(addPost(859, { content: { raw } }), 'post');
	await page.getByText('One').last().click();
	await keys('{End}{Enter}');
	paste({ html: '<table><tr><td>Cod</td><td>9</td></tr></table>' });
	await expect.poll(focused).toMatch(/^Table Block/);
	await keys('{Enter}Two');
	await expect
		.poll(() => registry.select(store).getEditedPostContent())
		.toMatch(/<td>Cod<\/td>[^]*<\/table>[^]*<p>Two<\/p>/);

	paste({ text: '!' });
	const drawn = document.querySelector('.is-root-container img')!;
	await userEvent.click(drawn);
	await expect.poll(focused).toMatch(/^Image Block/);
	await keys('{Enter}');
	expect(drawn.closest('[data-block]')!.contains(document.activeElement)).toBe(true);
});

it('writes on below a pasted address, unless one chooses what to make of it', async () => {
	const { registry } = await open(addPost(886, { content: { raw: paragraph('One') } }), 'post');
	const { getEditedPostContent } = registry.select(store);
	async function pasteBelow(): Promise<void> {
		await keys('{End}{Enter}');
		paste({ text: 'https://a.example' });
		await expect.element(button('Create embed')).toBeVisible();
	}
	await page.getByText('One').last().click();
	await pasteBelow();
	await keys('{Enter}Two');
	const lines = ['One', 'https://a.example', 'Two'].map(paragraph);
	await expect.poll(getEditedPostContent).toBe(lines.join('\n\n'));
	await pasteBelow();
	await keys('{Tab}{Enter}');
	await expect.poll(getEditedPostContent).toContain('<!-- vt:embed');
});

it('types a number into the settings', async () => {
	const spacer = block(
		'spacer',
		'<div style="height:100px" aria-hidden="true" class="vt-block-spacer"></div>',
	);
	const { registry } = await open(addPost(892, { content: { raw: spacer } }), 'post');
	await goTo(/Row 1/);
	await keys('{Enter}');
	await goTo('Decrease');
	await keys('{Tab}');
	expect(focused()).toBe('Height');
	await keys('{Control>}a{/Control}40');
	await expect
		.poll(() => registry.select(store).getEditedPostContent())
		.toContain('style="height:40px"');
});

it('begins a new post in its title', async () => {
	const empty = { status: 'auto-draft', title: { raw: '' }, content: { raw: '' } };
	await open(addPost(903, empty), 'post');
	await expect.poll(focused).toMatch(/^Post title/);
});

it('writes on in the title after undo has led back there', async () => {
	const separator = block('separator', '<hr class="vt-block-separator"/>');
	const raw = [paragraph('One'), separator].join('\n\n');
	const { registry } = await open(addPost(902, { content: { raw } }), 'post');
	const { getEditedPostAttribute, hasEditorUndo } = registry.select(store);
	const title = () => getEditedPostAttribute('title');
	await goTo(/^Post title/);
	const leaveBy = {
		text: () => goTo(/Row 1/).then(() => keys('{Enter}')),
		block: () => goTo(/Row 2/).then(() => keys('{Enter}')),
		enter: () => keys('{Enter}'),
	};
	for (const [way, leave] of Object.entries(leaveBy)) {
		if (way !== 'enter') await keys('{End}!');
		await leave();
		await expect
			.poll(() => [hasEditorUndo(), focused()])
			.toEqual([true, expect.not.stringMatching(/^Post title/)]);
		await keys(ctrl('z'));
		await expect.poll(focused, { message: way }).toMatch(/^Post title/);
		await keys('?');
		await expect.poll(title, { message: way }).toBe('Tides?');
		await keys(ctrl('z'));
		await expect.poll(title).toBe('Tides');
	}
});

it('hears how much a search has found, and how a save went', async () => {
	await open(addPost(893, { content: { raw: paragraph('One') } }), 'post');
	const heard = () =>
		[...document.querySelectorAll('[data-live-announcer]')].map(({ textContent }) => textContent);
	await goTo('Add block');
	await keys('{Enter}gallery');
	await expect.poll(heard).toContain('1 result found.');
	await keys('{Escape}');
	await goTo(/^Post title/);
	await keys('!');
	const agree = site.refuse(/^PUT/);
	await keys('{Control>}s{/Control}');
	await expect.poll(heard).toContain('Updating failed. You may not do that.');
	agree();
	await keys('{Control>}s{/Control}');
	await expect.poll(heard).toContain('Draft saved. View Preview');
});

it('hears why an emptied post is not saved', async () => {
	await open(addPost(891, { content: { raw: paragraph('One') } }), 'post');
	await goTo(/^Post title/);
	await keys(ctrl('a'), '{Delete}');
	await expect.element(button('Save draft')).toHaveAttribute('aria-disabled', 'false');
	await goTo(/Row 1/);
	await keys('{Enter}');
	await expect.poll(() => document.activeElement?.textContent).toBe('One');
	await keys(ctrl('a'), '{Delete}', ctrl('s'));
	await told('Saving failed. Title, content and excerpt are empty.');
	await expect.element(button('Save draft')).toHaveAttribute('aria-disabled', 'true');
	await keys('Two', ctrl('s'));
	await told('Draft saved.');
	expect(notices()).toHaveLength(1);
});

it('says that keys save no pattern that is written on inside the post', async () => {
	const raw = [paragraph('One'), '<!-- vt:block {"ref":201} /-->'].join('\n\n');
	await open(addPost(890, { content: { raw } }), 'post');
	const hours = page.getByText(/from Tuesday to Sunday/);
	await expect.element(hours).toBeVisible();
	const place = pointOn(hours.element());
	// The first click selects the pattern's block, and the second one puts the caret into its text, which stays in place.
	await clickPoint(place);
	expect(focused()).toMatch(/^Pattern Block/);
	await clickPoint(place);
	await keys('{End} Ring twice.', ctrl('s'));
	await told('Changes outside the post are not saved yet.');
	await keys(' Or knock.');
	await press(button('Open save panel'));
	await press(button('Save'));
	await told('Site updated.');
	const saved = { content: { raw: expect.stringContaining('8 to 17. Ring twice. Or knock.') } };
	expect(site.find('blocks', 201)).toMatchObject(saved);
});

const ctrl = (key: string) => `{Control>}${key}{/Control}`;
const shifted = (key: string) => ctrl(`{Shift>}${key}{/Shift}`);
const access = (key: string) => `{Alt>}{Shift>}${key}{/Shift}{/Alt}`;
const linked = '<a href="#x">One</a>';

let lastPost = 910;

it.each([
	['bold', 'One', ctrl('b'), '<p><strong>One</strong></p>'],
	['italic', 'One', ctrl('i'), '<p><em>One</em></p>'],
	['underlined', 'One', ctrl('u'), '<p><u>One</u></p>'],
	['struck through', 'One', access('d'), '<p><s>One</s></p>'],
	['code', 'One', access('x'), '<p><code>One</code></p>'],
	['no link', linked, shifted('k'), '<p>One</p>'],
	['a space that keeps words together', 'One', shifted(' '), '<p>&nbsp;</p>'],
	['a heading', 'One', access('4'), '<h4 class="vt-block-heading">One</h4>'],
	['a text again', 'One', access('4') + access('7'), '<p>One</p>'],
])('makes of a selected text %s', async (_what, text, strokes, result) => {
	const raw = paragraph(text);
	const { registry } = await open(addPost(++lastPost, { content: { raw } }), 'post');
	const html = () => String(registry.select(store).getEditedPostContent());
	await goTo(/Row 1/);
	await keys('{Enter}');
	await expect.poll(() => document.activeElement?.textContent).toBe('One');
	await keys(ctrl('a'), strokes);
	await expect.poll(html).toContain(result);
});
