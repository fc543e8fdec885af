import { store as blockEditorStore } from '@veltrane/block-editor/store';
import { store } from '@veltrane/editor/browser';
import { expect, it, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { builtInMedia } from '../host/site/media';
import { paste, replaceClipboard } from '../testing/paste';
import { addPost, button, control, open, press } from './scene';

const paragraph = (text: string) => `<!-- vt:paragraph -->\n<p>${text}</p>\n<!-- /vt:paragraph -->`;

replaceClipboard();

/**
 * Opens a post with these paragraphs, and puts the caret at the end of the first. Returns a function that
 * lists the post's blocks by name and text.
 */
async function write(id: number, ...texts: string[]) {
	const raw = texts.map(paragraph).join('\n\n');
	const { blocks } = await open(addPost(id, { content: { raw } }), 'post');
	await page.getByText(texts[0]!).last().click();
	await userEvent.keyboard('{End}');
	return () =>
		blocks.getBlocks().map(({ name, attributes }) => {
			const content = attributes.content ? ` ${attributes.content}` : '';
			return `${name.slice('core/'.length)}${content}`;
		});
}

it('adds from the panel what the post takes, one behind the other, where the keyboard is', async () => {
	const outline = await write(890, 'One');
	await userEvent.keyboard('{Enter}');
	await button('Add block').first().click();
	await button('List').dblClick();
	await userEvent.keyboard('Bread');
	// A list can only contain list items, so the next block is added after the list.
	await button('Table').click();
	await userEvent.keyboard('Two');
	await expect.poll(outline).toEqual(['paragraph One', 'list', 'table', 'paragraph Two']);

	await control('tab', 'Patterns').click();
	await button('Visit us').click();
	await button('Visit us').click();
	const pattern = ['heading Visit us', 'paragraph Follow the quay to its end.'];
	await expect.poll(() => outline().slice(4)).toEqual([...pattern, ...pattern]);
});

it('puts into the selected column what is typed, and what is added from the panel', async () => {
	const column = '<!-- vt:column -->\n<div class="vt-block-column"></div>\n<!-- /vt:column -->';
	const raw = `<!-- vt:columns -->\n<div class="vt-block-columns">${column}</div>\n<!-- /vt:columns -->`;
	const { registry, blocks } = await open(addPost(888, { content: { raw } }), 'post');
	const [clientId] = blocks.getBlockOrder(blocks.getBlockOrder()[0]);
	const selectColumn = () => registry.dispatch(blockEditorStore).selectBlock(clientId!);
	const names = () => blocks.getBlocks(clientId).map(({ name }) => name);
	await selectColumn();
	await userEvent.keyboard('Left');
	await expect.poll(names).toEqual(['core/paragraph']);
	await selectColumn();
	await button('Add block').first().click();
	await button('Table').click();
	await expect.poll(names).toEqual(['core/paragraph', 'core/table']);
});

it('writes on in new columns or a new group, in a text after a look at what is around it, and below a quote', async () => {
	const { registry } = await open(addPost(884, { content: { raw: paragraph('One') } }), 'post');
	const html = () =>
		String(registry.select(store).getEditedPostContent()).replaceAll(
			/<!--.*?-->|\n| (class|style)="[^"]*"/g,
			'',
		);
	await page.getByText('One').last().click();
	await userEvent.keyboard('{End}{Enter}/columns');
	await expect.element(button('Columns block')).toBeVisible();
	await userEvent.keyboard('{Enter}');
	await button('50 / 50 block').click();
	await button('Navigate Up: Columns').click();
	// What is selected stays when one goes to the container and writes on.
	await userEvent.keyboard('Left{Shift>}{Home}{/Shift}');
	await expect.poll(html).toBe('<p>One</p><div><div><p>Left</p></div><div></div></div>');

	await button('Navigate Up: Column').click();
	await userEvent.keyboard('!');
	await expect.poll(html).toContain('<p>Left!</p>');

	await page.getByText('One').last().click();
	await userEvent.keyboard('{End}{Enter}/quote');
	await expect.element(button('Quote block')).toBeVisible();
	// Enter in the empty last line of a quote leads out of it.
	await userEvent.keyboard('{Enter}Ahoy{Enter}{Enter}Two');
	await expect.poll(html).toContain('<blockquote><p>Ahoy</p></blockquote><p>Two</p><div>');
	await userEvent.keyboard('{Enter}/group');
	await expect.element(button('Group block')).toBeVisible();
	await userEvent.keyboard('{Enter}Three');
	await expect.poll(html).toContain('<p>Two</p><div><p>Three</p></div><div>');
	await userEvent.keyboard('{Enter}{Enter}/group');
	await expect.element(button('Group block')).toBeVisible();
	await userEvent.keyboard('{Enter}');
	paste({ text: 'Four' });
	await expect.poll(html).toContain('<div><p>Three</p></div><div><p>Four</p></div><div>');
});

it('pastes copied columns below these, also if their first one is still empty', async () => {
	const column = (text: string) =>
		`<!-- vt:column -->\n<div class="vt-block-column">${paragraph(text)}</div>\n<!-- /vt:column -->`;
	const columns = ['', 'Right'].map(column).join('\n\n');
	const raw = `<!-- vt:columns -->\n<div class="vt-block-columns">${columns}</div>\n<!-- /vt:columns -->`;
	const { registry } = await open(addPost(882, { content: { raw } }), 'post');
	await page.getByText('Right').last().click();
	await button('Navigate Up: Column').click();
	await button('Navigate Up: Columns').click();
	await userEvent.keyboard('{Control>}cv{/Control}');
	await expect
		.poll(() => registry.select(store).getEditedPostContent())
		.toBe([raw, raw].join('\n\n'));
});

it('writes below a group to which one goes from an empty caption, which is then out of sight', async () => {
	const figure = `<figure class="vt-block-image"><img src="${builtInMedia[0]!.url}" alt=""/></figure>`;
	const group = `<!-- vt:group -->\n<div class="vt-block-group"><!-- vt:image -->\n${figure}\n<!-- /vt:image --></div>\n<!-- /vt:group -->`;
	const { registry } = await open(addPost(880, { content: { raw: group } }), 'post');
	await control('group', /^Image Block/).click();
	await control('textbox', 'Add caption').click();
	await button('Navigate Up: Group').click();
	await userEvent.keyboard('Two');
	await expect
		.poll(() => registry.select(store).getEditedPostContent())
		.toBe(`${group}\n\n${paragraph('Two')}`);
});

it('shows below the last line of a long post what a slash offers', async () => {
	const outline = await write(896, 'One');
	await userEvent.keyboard(`${'{Enter}'.repeat(30)}/sep`);
	const offers = page.getByLabelText('Slash inserter results');
	await expect.element(offers).toBeInViewport({ ratio: 1 });
	const bottom = document.activeElement!.getBoundingClientRect().bottom;
	expect(bottom).toBeLessThan(offers.element().getBoundingClientRect().top);
	await offers.getByText('Separator').click();
	await expect.poll(outline).toContain('separator');
});

it('names the categories of patterns as the site does', async () => {
	const category = { name: 'spices', label: 'Salt &amp; pepper' };
	const pattern = {
		name: 'site/hot',
		title: 'Hot',
		categories: ['spices', 'typed'],
		content: paragraph('Hot'),
	};
	const { registry } = await open(addPost(895), 'post', {
		settings: {
			__experimentalBlockPatternCategories: [category],
			__experimentalBlockPatterns: [pattern, { ...pattern, name: 'site/untitled', title: '' }],
		},
	});
	// The site's users may have typed a character reference.
	const typed = { name: 'typed', label: 'Q&amp;A' };
	registry
		.dispatch(blockEditorStore)
		.updateSettings({ __experimentalUserPatternCategories: [typed] });
	await button('Add block').first().click();
	await control('tab', 'Patterns').click();
	await expect
		.element(control('combobox', 'Category'))
		.toHaveTextContent(/^AllSalt & pepperQ&amp;A$/);
	await expect.element(button('(no title)')).toBeVisible();
});

it('adds behind a locked cover what has no place in it', async () => {
	const raw = `<!-- vt:cover {"customOverlayColor":"#123456","templateLock":"all"} -->
<div class="vt-block-cover"><span aria-hidden="true" class="vt-block-cover__background has-background-dim-100 has-background-dim" style="background-color:#123456"></span><div class="vt-block-cover__inner-container">${paragraph('')}</div></div>
<!-- /vt:cover -->`;
	const { blocks } = await open(addPost(889, { content: { raw } }), 'post');
	const names = () => blocks.getBlocks().map(({ name }) => name);
	const line = blocks.getBlocks()[0]!.innerBlocks[0]!.clientId;
	await userEvent.click(document.querySelector(`[data-block="${line}"]`)!);
	await expect.poll(() => blocks.getSelectedBlockClientId()).toBe(line);
	await button('Add block').first().click();
	await button('Table').click();
	await expect.poll(names).toEqual(['core/cover', 'core/table']);
});

it('leaves the blocks of the panel where they are pointed at, whether they have a description or none', async () => {
	await write(893, 'One');
	await button('Add block').first().click();
	await userEvent.hover(button('Bluesky'));
	const last = button('Greeting').element();
	last.scrollIntoView({ block: 'end' });
	const { top } = last.getBoundingClientRect();
	await userEvent.hover(last);
	expect(last.getBoundingClientRect().top).toBe(top);
});

it('pastes by keys what was cut from the menu, behind a block without a text too', async () => {
	const outline = await write(891, 'One', 'Two');
	await page.getByText('Two').last().click();
	await button('Open Block Actions Menu').click();
	await page.getByText('Cut block').click();
	await expect.poll(outline).toEqual(['paragraph One']);
	await expect.poll(() => document.activeElement?.textContent).toBe('One');
	await userEvent.keyboard('{Enter}/sep');
	await expect.element(button('Separator block')).toBeVisible();
	await userEvent.keyboard('{Enter}');
	await expect.poll(outline).toEqual(['paragraph One', 'separator']);
	await userEvent.keyboard('{Control>}v{/Control}');
	await expect.poll(outline).toEqual(['paragraph One', 'separator', 'paragraph Two']);

	// The pasted separator gets the focus at once, but must not react to the keys by which it was pasted.
	await control('group', /^Separator/).click();
	await button('Open Block Actions Menu').click();
	await page.getByText('Cut block').click();
	await expect.poll(outline).toEqual(['paragraph One', 'paragraph Two']);
	await page.getByText('Two').last().click();
	await userEvent.keyboard('{End}{Enter}{Control>}v{/Control}');
	await expect.poll(outline).toEqual(['paragraph One', 'paragraph Two', 'separator']);
});

it('writes on behind the words that a click has brought', async () => {
	const outline = await write(870, 'One');
	const choose = async (name: string) => {
		await button('Open Block Actions Menu').click();
		await page.getByText(name, { exact: true }).click();
	};
	await choose('Duplicate block');
	await expect.poll(outline).toEqual(['paragraph One', 'paragraph One']);
	await userEvent.keyboard(' two');
	await expect.poll(outline).toEqual(['paragraph One', 'paragraph One two']);
	await choose('Group');
	await button('Ungroup').click();
	await userEvent.keyboard(' three');
	await expect.poll(outline).toEqual(['paragraph One', 'paragraph One two three']);
	await button('Add block').first().click();
	await control('tab', 'Patterns').click();
	await button('Visit us').click();
	await userEvent.keyboard(' Soon.');
	await expect.poll(() => outline().at(-1)).toBe('paragraph Follow the quay to its end. Soon.');
});

it('writes below a picture what is typed after a click on it and Enter', async () => {
	const picture =
		'<!-- vt:image -->\n<figure class="vt-block-image"><img src="/dunes.jpg" alt="Dunes"/></figure>\n<!-- /vt:image -->';
	const { blocks } = await open(addPost(897, { content: { raw: picture } }), 'post');
	await control('group', /^Image Block/).click();
	await userEvent.keyboard('{Enter}Two words');
	await expect.poll(() => blocks.getBlocks()[1]?.attributes.content?.toString()).toBe('Two words');
});

it('writes at the end of the post after a click far below it', async () => {
	const outline = await write(899, 'One', 'Two');
	const canvas = document.querySelector('.is-root-container')!;
	const position = { x: 200, y: canvas.clientHeight - 20 };
	await userEvent.click(canvas, { position });
	await userEvent.keyboard('Three');
	// The second click finds the empty paragraph that the first one has added.
	await userEvent.dblClick(canvas, { position });
	expect(document.activeElement!.matches('[contenteditable]')).toBe(true);
	await userEvent.keyboard('Four');
	await expect.poll(() => outline().slice(2)).toEqual(['paragraph Three', 'paragraph Four']);
});

it('asks for the address of an embed that was chosen by keys', async () => {
	const outline = await write(886, 'One');
	await userEvent.keyboard('{Enter}/youtube');
	await expect.element(button('YouTube block')).toBeVisible();
	await userEvent.keyboard('{Enter}');
	await expect.poll(() => document.activeElement!.matches('input')).toBe(true);
	await userEvent.keyboard('example.org/film{Enter}');
	await expect.element(page.getByText('Unable to embed media')).toBeVisible();
	expect(outline()).toEqual(['paragraph One', 'embed']);
});

it('writes beside the picture that was just chosen for "Media & Text"', async () => {
	const outline = await write(883, 'One');
	await userEvent.keyboard('{Enter}/media');
	await expect.element(button('Media & Text block')).toBeVisible();
	await userEvent.keyboard('{Enter}');
	await button('Media Library').click();
	await button('Harbour').click();
	await expect.element(button('Harbour')).not.toBeInTheDocument();
	await userEvent.keyboard('Two');
	await expect.element(page.getByText('Two')).toBeVisible();
	expect(outline()).toEqual(['paragraph One', 'media-text']);
});

it('begins the list of blocks at the selected one', async () => {
	const outline = await write(898, 'One', 'Two');
	await page.getByText('Two').last().click();
	await press(button('Document Overview'));
	await userEvent.keyboard('{Enter}!');
	await expect.poll(outline).toEqual(['paragraph One', 'paragraph Two!']);
});

it('leaves the keyboard in the text while a click opens the list of blocks', async () => {
	await write(887, 'One', 'Two');
	const leave = vi.fn();
	document.activeElement!.addEventListener('focusout', leave);
	await button('Document Overview').click();
	await expect.element(page.getByRole('treeitem').last()).toBeVisible();
	expect(leave).not.toHaveBeenCalled();
});

it('goes on in the heading that was chosen in the outline', async () => {
	const outline = await write(892, 'One', 'Two');
	await userEvent.keyboard('{Alt>}{Shift>}2{/Shift}{/Alt}');
	await button('Document Overview').click();
	await control('tab', 'Outline').click();
	await control('link', /One/).click();
	await userEvent.keyboard('!');
	await expect.poll(outline).toEqual(['heading One!', 'paragraph Two']);
});

it('pastes by keys all that was copied here, wherever that goes', async () => {
	const code = '<p onclick="go()">Go</p><script>go()</script>';
	const line = '<!-- vt:separator -->\n<hr class="vt-block-separator"/>\n<!-- /vt:separator -->';
	const raw = [paragraph('<u>One</u>'), line, `<!-- vt:html -->\n${code}\n<!-- /vt:html -->`];
	const { blocks } = await open(addPost(894, { content: { raw: raw.join('\n\n') } }), 'post');
	const contents = () =>
		blocks.getBlocks().map(({ attributes: { content } }) => content && String(content));
	const text = page.getByText('One', { exact: true }).last();
	const title = control('textbox', /^Post title/);
	const paste = '{Control>}v{/Control}';
	for (const [place, stroke, result] of [
		[text, `{End}{Enter}${paste}`, ['<u>One</u>', code, undefined]],
		[control('group', /^Separator/), paste, ['<u>One</u>', undefined, code]],
		[title, paste, [code, '<u>One</u>', undefined]],
	] as const) {
		await page.getByText(code).click();
		await button('Open Block Actions Menu').click();
		await page.getByText('Cut block').click();
		await expect.poll(contents).toEqual(['<u>One</u>', undefined]);
		await place.click();
		await userEvent.keyboard(stroke);
		await expect.poll(contents).toEqual(result);
	}

	await text.click();
	await userEvent.keyboard('{Control>}ac{/Control}{End} ');
	await userEvent.keyboard(paste);
	await expect.poll(contents).toEqual([code, '<u>One</u> <u>One</u>', undefined]);

	// If the copied text ends with a space, the space is pasted too.
	await userEvent.keyboard('{Home}{Shift>}{ArrowRight>4/}{/Shift}{Control>}c{/Control}{End}');
	await userEvent.keyboard(paste);
	await expect.poll(contents).toEqual([code, '<u>One</u> <u>OneOne</u> ', undefined]);
});
