import { InnerBlocks, store as blockEditorStore } from '@veltrane/block-editor';
import { type Block, createBlock, registerBlockType, serialize } from '@veltrane/blocks';
import { store as coreStore } from '@veltrane/core-data';
import { resolveSelect, select } from '@veltrane/data';
import { store as editorStore } from '@veltrane/editor/browser';
import { store as noticesStore } from '@veltrane/notices';
import { expect, it, onTestFinished, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { builtInMedia } from '../host/site/media';
import { text } from '../host/site/rest/records';
import { setColorScheme } from '../native/appearance';
import { findBarriers } from '../testing/accessibility';
import { standStill } from '../testing/mouse';
import { paste } from '../testing/paste';
import { clickPoint } from '../testing/touch';
import { addPost, button, control, open, press, site, told } from './scene';

const paragraph = (words: string) =>
	`<!-- vt:paragraph -->\n<p>${words}</p>\n<!-- /vt:paragraph -->`;
const group = (inner: string, align = '') =>
	`<!-- vt:group ${align && `{"align":"${align}"} `}-->\n<div class="vt-block-group${align && ` align${align}`}">${inner}</div>\n<!-- /vt:group -->`;
const one = (selector: string) => document.querySelector<HTMLElement>(selector)!;
const block = (words: string) =>
	[...document.querySelectorAll<HTMLElement>('[data-block]')].find((element) =>
		element.textContent.includes(words),
	)!;

it("lays a post out by its theme, whose rules hold inside the frame and for the frame's width", async () => {
	const content = [
		paragraph('Narrow'),
		group(paragraph('Wide'), 'wide'),
		group(paragraph('Full'), 'full'),
	];
	const css =
		'body, button { word-spacing: 7px } @media screen and (max-width: 400px) { body { tab-size: 3 } }';
	const { registry } = await open(addPost(130, { content: text(content.join('\n\n')) }), 'post', {
		settings: { styles: [{ css }] },
	});
	const frame = one('.block-editor-block-canvas');
	await expect
		.poll(() => ['Narrow', 'Wide', 'Full'].map((words) => block(words).offsetWidth))
		.toEqual([640, 960, frame.clientWidth]);
	expect(one('.editor-post-title__input').offsetWidth).toBe(640);

	one('.shell').style.textTransform = 'uppercase';
	expect(getComputedStyle(block('Narrow'))).toMatchObject({
		wordSpacing: '7px',
		textTransform: 'none',
		tabSize: '8',
	});
	expect(getComputedStyle(button('Actions').element()).wordSpacing).toBe('0px');
	registry.dispatch(editorStore).setDeviceType('Mobile');
	await expect.poll(() => getComputedStyle(block('Narrow')).tabSize).toBe('3');
	expect(frame.scrollWidth).toBe(360);
});

it('gives columns the widths that they have on the site, also within a column', async () => {
	const words = (content: string) => createBlock('core/paragraph', { content });
	const column = (width?: string, ...inner: Block[]) =>
		createBlock('core/column', { width }, inner);
	const inner = [column('50%', words('Inner')), column('50%', words('Beside'))];
	const post = createBlock('core/columns', {}, [
		column('25%', words('Quarter')),
		column('160px', words('Fixed')),
		column(undefined, words('Rest'), createBlock('core/columns', {}, inner)),
	]);
	const { registry } = await open(addPost(159, { content: text(serialize([post])) }));
	const widths = () =>
		['Quarter', 'Fixed', 'Rest'].map((words) => page.getByText(words).element().clientWidth);
	const top = (words: string) => page.getByText(words).element().getBoundingClientRect().top;
	const gaps = 2 * 2 * 13;
	await expect.poll(widths).toEqual([160, 160, 640 - 320 - gaps]);
	expect(top('Beside')).toBe(top('Inner'));
	registry.dispatch(editorStore).setDeviceType('Tablet');
	await expect.poll(widths).toEqual([640, 640, 640]);
	expect(top('Beside')).toBeGreaterThan(top('Inner'));
});

it.each([
	['a dark theme', 'light', 'background: #111; color: #eee', 'rgb(238, 238, 238)'],
	['a light theme', 'dark', 'background: #fff; color: #111', 'rgb(17, 17, 17)'],
	[
		'a dark gradient',
		'light',
		'background: linear-gradient(#000, #224); color: #eee',
		'rgb(238, 238, 238)',
	],
	[
		'a dark theme with a translucent background',
		'light',
		'background: rgb(0 0 0 / 85%); color: #eee',
		'rgb(238, 238, 238)',
	],
	['a theme without a text colour', 'light', 'background: #111', 'rgb(255, 255, 255)'],
	[
		'a dark theme in newer notations',
		'light',
		'background: oklch(0.2 0 0); color: oklch(1 0 0)',
		'rgb(255, 255, 255)',
	],
] as const)('writes legibly on %s while the device is %s', async (_, device, css, ink) => {
	setColorScheme(device);
	onTestFinished(() => void setColorScheme(undefined));
	const settings = { styles: [{ css: `body { ${css} }` }] };
	const colorOf = (element: Element | null) => element && getComputedStyle(element).color;

	const content = text(`${paragraph('Ebb')}\n\n<!-- vt:table /-->`);
	await open(addPost(147, { content }), 'post', { settings });
	await expect.poll(() => colorOf(block('Ebb').querySelector('.marquet'))).toBe(ink);
	// The form for a new table has the background of the panels around the canvas, so it has their text colour.
	const form = button('Create Table').element().closest('.components-placeholder');
	expect(colorOf(form)).toBe(colorOf(button('Actions').element()));
});

it('writes legibly in a theme that turns dark with the device', async () => {
	setColorScheme('light');
	onTestFinished(() => void setColorScheme(undefined));
	const css =
		'body { background: light-dark(#fff, #111); color: light-dark(#111, #eee); transition: 0.3s }';
	await open(addPost(150, { content: text(paragraph('Ebb')) }), 'post', {
		settings: { styles: [{ css }] },
	});
	const ink = () => getComputedStyle(block('Ebb').querySelector('.marquet')!).color;
	await expect.poll(ink).toBe('rgb(17, 17, 17)');
	setColorScheme('dark');
	await expect.poll(ink).toBe('rgb(238, 238, 238)');
});

it.each([
	['a dark gradient', 'background: linear-gradient(#000, #224); color: #eee'],
	['a theme without a background', 'color: #eee'],
])('warns of pale colours that somebody chose on %s, but not of its own', async (_, css) => {
	const { registry } = await open(addPost(153, { content: text(paragraph('Ebb')) }), 'post', {
		settings: { styles: [{ css: `body { ${css} }` }] },
	});
	const { selectBlock, updateBlockAttributes } = registry.dispatch(blockEditorStore);
	const isWarned = () =>
		[...document.querySelectorAll('.components-notice')].some(({ textContent }) =>
			textContent.includes('hard for people to read'),
		);
	const id = block('Ebb').dataset.block!;
	selectBlock(id);
	updateBlockAttributes(id, { style: { color: { background: '#fff', text: '#eee' } } });
	await expect.poll(isWarned).toBe(true);
	updateBlockAttributes(id, { style: undefined });
	await expect.poll(isWarned).toBe(false);
});

it('shows the line height that a paragraph has', async () => {
	const airy = paragraph('Flood')
		.replace('-->', '{"style":{"typography":{"lineHeight":"3"}}} -->')
		.replace('<p>', '<p style="line-height:3">');
	await open(addPost(148, { content: text(airy) }));
	await expect.poll(() => block('Flood').offsetHeight).toBe(3 * 16);
});

it('keeps the line that somebody writes in sight', async () => {
	const rows = Array.from({ length: 15 }, (_, index) => paragraph(`Row ${index}`));
	await open(addPost(149, { content: text(rows.join('\n\n')) }), 'post');
	// The paragraph gets higher than the window.
	await page.viewport(1280, 400);
	await page.getByText('Row 14').last().click();
	await userEvent.keyboard(`{Shift>}${'{Enter}'.repeat(15)}{/Shift}on`);
	await expect
		.poll(() => getSelection()!.getRangeAt(0).getBoundingClientRect().bottom)
		.toBeLessThan(innerHeight);
});

it('tells plug-ins that somebody is writing a title', async () => {
	const { blocks } = await open(addPost(152));
	await control('textbox', /^Post title/).click();
	await userEvent.keyboard('!');
	expect(blocks.isTyping()).toBe(true);
});

it('resizes the canvas of a template part by keys and by dragging, and follows its height', async () => {
	await open('plain//header', 'vt_template_part');
	const box = one('.editor-resizable-editor');
	const [left, right] = control('separator', 'Drag to resize').all().toReversed();
	await expect.poll(() => box.offsetHeight).toBeLessThan(200);
	const { offsetWidth: width, offsetHeight: height } = box;
	await press(left!, '{ArrowRight}{ArrowRight}{ArrowUp}');
	expect(box.offsetWidth).toBe(width - 40);
	await press(right!, '{ArrowRight}');
	expect(box.offsetWidth).toBe(width - 20);

	const dragTo = (x: number) =>
		userEvent.dragAndDrop(left!, one('.editor-visual-editor'), { targetPosition: { x, y: 400 } });
	await dragTo(box.offsetLeft + 100);
	expect(box.offsetWidth).toBe(width - 220);
	await dragTo(width);
	expect(box.offsetWidth).toBe(300);
	expect(await findBarriers()).toEqual([]);

	await page.getByText('Ahoy').last().click();
	await userEvent.keyboard('{End}{Enter}there');
	await expect.poll(() => box.offsetHeight).toBeGreaterThan(height);
	await userEvent.keyboard('{Backspace>6/}');
	await expect.poll(() => box.offsetHeight).toBe(height);
});

it('leads clicks on a locked template to the nearest of the post, or to the template itself', async () => {
	registerBlockType('core/post-content', {
		title: 'Content',
		category: 'theme',
		edit: () => <InnerBlocks />,
		save: () => <InnerBlocks.Content />,
	});
	const slot = `<!-- vt:post-content -->${paragraph('First')}${paragraph('Second')}<!-- /vt:post-content -->`;
	site.find('templates', 'plain//single')!.content = text(
		`${paragraph('Masthead')}\n\n${group(slot)}`,
	);
	const template = await resolveSelect(coreStore).getEntityRecord(
		'postType',
		'vt_template',
		'plain//single',
	);
	const onNavigateToEntityRecord = vi.fn();
	const { blocks } = await open(addPost(131), 'post', {
		template: template!,
		settings: { defaultRenderingMode: 'template-locked', onNavigateToEntityRecord },
	});
	const selected = () => String(blocks.getSelectedBlock()?.attributes.content);
	const root = one('.is-root-container');
	const at = (words: string, below = 5) => ({
		position: {
			x: 40,
			y: block(words).getBoundingClientRect().top - root.getBoundingClientRect().top + below,
		},
		force: true,
	});
	await expect.element(page.getByText('Second').last()).toBeVisible();
	await userEvent.click(root, at('Masthead', 700));
	expect(blocks.getSelectedBlock()).toBeNull();
	await userEvent.click(root, at('Masthead', 300));
	expect(selected()).toBe('Second');
	await userEvent.click(root, at('Masthead'));
	expect(selected()).toBe('First');
	expect(block('Masthead').contains(document.activeElement)).toBe(false);

	await userEvent.dblClick(root, at('Masthead'));
	await press(button('Edit template'));
	expect(onNavigateToEntityRecord.mock.calls).toEqual([
		[{ postId: 'plain//single', postType: 'vt_template' }],
	]);
});

it('takes blocks that are dragged from the list and the inserter, and files', async () => {
	const content = [paragraph('One'), group(paragraph('Two')), paragraph('Three')].join('\n\n');
	const { registry, blocks } = await open(addPost(132, { content: text(content) }));
	const order = () =>
		blocks
			.getClientIdsWithDescendants()
			.map((clientId) => {
				const depth = '>'.repeat(blocks.getBlockParents(clientId).length);
				return (
					depth +
					(String(blocks.getBlockAttributes(clientId)!.content ?? '') ||
						blocks.getBlockName(clientId)!.slice(5))
				);
			})
			.join(' ');
	const row = (index: number) => page.getByRole('treeitem').nth(index);
	const top = { targetPosition: { x: 100, y: 2 } };
	await press(button('Document Overview'));
	await userEvent.dragAndDrop(row(0), row(3), top);
	expect(order()).toBe('group >Two One Three');
	await userEvent.dragAndDrop(row(0), row(1), top);
	expect(order()).toBe('group >Two One Three');
	await userEvent.dragAndDrop(row(3), row(1), top);
	expect(order()).toBe('group >Three >Two One');
	// Under the last row of the group, and under that of the group itself.
	await userEvent.dragAndDrop(row(3), row(2), { targetPosition: { x: 100, y: 34 } });
	expect(order()).toBe('group >Three >Two >One');
	await userEvent.dragAndDrop(row(3), row(0), { targetPosition: { x: 100, y: 34 } });
	expect(order()).toBe('group >One >Three >Two');
	await userEvent.keyboard('{Control>}zz{/Control}');
	expect(order()).toBe('group >Three >Two One');

	await press(button('Add block').first());
	await userEvent.dragAndDrop(button('Heading'), block('One'), top);
	expect(order()).toBe('group >Three >Two heading One');
	expect(document.querySelector('[data-drop]')).toBeNull();

	function dropFile(target: Node = block('One'), isLeft = false): void {
		const dataTransfer = new DataTransfer();
		dataTransfer.items.add(new File(['picture'], 'gull.png', { type: 'image/png' }));
		const { left: clientX, bottom: clientY } = block('One').getBoundingClientRect();
		const event = new DragEvent('drop', {
			dataTransfer,
			clientX,
			clientY,
			bubbles: true,
			cancelable: true,
		});
		expect(target.dispatchEvent(event)).toBe(isLeft);
	}
	// The editor has to handle every dropped file. Otherwise the browser would show the file in place of the
	// post. Only a file field of the page may receive files itself.
	const header = document.querySelector('header')!;
	dropFile(header);
	// In some browsers, the target of the event is the text below the pointer, not the element that contains
	// the text.
	dropFile(header.appendChild(new Text()));
	const field = Object.assign(document.createElement('input'), { type: 'text' });
	header.append(field);
	dropFile(field);
	field.type = 'file';
	dropFile(field, true);
	field.remove();
	const agree = site.refuse(/^POST \/vt\/v2\/media/);
	dropFile();
	const refusal = 'Error while uploading file gull.png to the media library. You may not do that.';
	dropFile();
	await told(refusal);
	await expect.element(page.getByText('Adding to the post…')).not.toBeInTheDocument();
	expect(select(noticesStore).getNotices()).toMatchObject([{ content: refusal, type: 'default' }]);
	agree();
	dropFile();
	await expect.poll(order).toBe('group >Three >Two heading One image');
	expect(blocks.getBlocks().at(-1)!.attributes.id).toBe(site.collections.media![0]!.id);
	// Whoever may not upload files is told so, too.
	registry.dispatch(blockEditorStore).updateSettings({ mediaUpload: undefined });
	dropFile();
	await told('Error while uploading file gull.png to the media library.');
});

it('sends a pasted file to the site, and leaves the caret to whoever goes on writing', async () => {
	const list =
		'<!-- vt:list -->\n<ul class="vt-block-list"><!-- vt:list-item -->\n<li>Rope</li>\n<!-- /vt:list-item --></ul>\n<!-- /vt:list -->';
	const { registry, blocks } = await open(addPost(135, { content: text(list) }));
	const names = () => blocks.getBlocks().map(({ name }) => name.slice(5));
	const file = new File(['picture'], 'gull.png', { type: 'image/png' });
	const answers: (() => void)[] = [];
	const [route, answer] = site.routes.find(([each]) => each.test('POST /vt/v2/media'))!;
	const held: (typeof site.routes)[number] = [
		route,
		(call) => new Promise<void>((resolve) => answers.push(resolve)).then(() => answer(call)),
	];
	site.routes.unshift(held);
	onTestFinished(() => void site.routes.splice(site.routes.indexOf(held), 1));

	registry.dispatch(blockEditorStore).selectBlock(blocks.getBlocks()[0]!.innerBlocks[0]!.clientId);
	await page.getByText('Rope').last().click();
	await userEvent.keyboard('{End}');
	paste({ file });
	await expect.poll(() => answers).toHaveLength(1);
	await userEvent.keyboard(' and');
	answers[0]!();
	await expect.poll(names).toEqual(['list', 'image']);
	await userEvent.keyboard(' sail');
	await expect.element(page.getByText('Rope and sail').last()).toBeVisible();
	expect(blocks.getBlocks()[1]!.attributes.id).toBe(site.collections.media![0]!.id);

	registry.dispatch(blockEditorStore).insertDefaultBlock();
	await expect.poll(() => document.activeElement?.textContent).toBe('');
	paste({
		file: new File(['notes'], '<img src=x onerror=ran()> & co.pdf', { type: 'application/pdf' }),
	});
	await expect.poll(() => answers).toHaveLength(2);
	answers[1]!();
	await expect.poll(names).toEqual(['list', 'image', 'file']);
	// A file can have any name, even HTML that would run a script. So the name is escaped.
	expect(String(blocks.getBlocks()[2]!.attributes.fileName)).toMatch(/^&lt;img.* &amp; co/);

	registry.dispatch(blockEditorStore).insertDefaultBlock();
	await expect.poll(() => document.activeElement?.textContent).toBe('');
	paste({ file });
	await expect.poll(() => answers).toHaveLength(3);
	registry.dispatch(blockEditorStore).removeBlock(blocks.getSelectedBlockClientId()!);
	answers[2]!();
	await told('Block has been deleted or is unavailable.');

	await control('textbox', /^Post title/).click();
	paste({ file });
	await expect.poll(() => answers).toHaveLength(4);
	answers[3]!();
	await expect.poll(names).toEqual(['image', 'list', 'image', 'file']);
});

it('shows the colours that a container gives to the headings and buttons in it', async () => {
	const heading = (level: number, words: string, color = '') =>
		`<!-- vt:heading {"level":${level}${color && `,"style":{"color":{"text":"${color}"}}`}} -->\n<h${level} class="vt-block-heading${color && ` has-text-color" style="color:${color}`}">${words}</h${level}>\n<!-- /vt:heading -->`;
	const group = (elements: object, ...blocks: string[]) =>
		`<!-- vt:group ${JSON.stringify({ style: { elements } })} -->\n<div class="vt-block-group">${blocks.join('\n\n')}</div>\n<!-- /vt:group -->`;
	const buttons =
		'<!-- vt:buttons -->\n<div class="vt-block-buttons"><!-- vt:button -->\n<div class="vt-block-button"><a class="vt-block-button__link vt-element-button">Press</a></div>\n<!-- /vt:button --></div>\n<!-- /vt:buttons -->';
	const [red, green, blue] = ['rgb(160, 0, 0)', 'rgb(0, 90, 0)', 'rgb(0, 0, 160)'];
	const raw = group(
		{ heading: { color: { text: red } }, button: { color: { background: blue } } },
		heading(2, 'Outer'),
		heading(2, 'Own', '#0000a0'),
		group(
			{ h3: { color: { text: green, background: blue } } },
			heading(2, 'Two'),
			heading(3, 'Three'),
		),
		buttons,
	);
	await open(addPost(136, { content: text(raw) }));
	const colorOf = (words: string) => getComputedStyle(page.getByText(words).last().element()).color;
	await expect
		.poll(() => ['Outer', 'Own', 'Two', 'Three'].map(colorOf))
		.toEqual([red, blue, red, green]);
	const isOn = (words: string, color: string) => {
		let at: Element | null = page.getByText(words).last().element();
		while (at && getComputedStyle(at).backgroundColor !== color) at = at.parentElement;
		return at !== null;
	};
	expect([isOn('Three', blue), isOn('Press', blue), isOn('Two', blue)]).toEqual([
		true,
		true,
		false,
	]);
});

it('leads from a text to the dark group around it, whose button one can see, and back', async () => {
	const reef = createBlock('core/paragraph', { content: 'Reef' });
	const group = createBlock('core/group', { style: { color: { background: '#111' } } }, [reef]);
	const { blocks } = await open(addPost(160, { content: text(serialize([group])) }));
	const [{ clientId, innerBlocks }] = blocks.getBlocks() as [ReturnType<typeof createBlock>];
	await page.getByText('Reef').last().click();
	await button('Navigate Up: Group').click();
	await expect.poll(blocks.getSelectedBlockClientId).toBe(clientId);
	// The browser draws no second frame around the group.
	await expect.poll(() => getComputedStyle(document.activeElement!).outlineWidth).toBe('0px');
	const ground = () => getComputedStyle(one('.block-editor-block-list__appender'));
	await expect.poll(() => ground().backgroundColor).toBe('rgb(0, 0, 0)');
	await page.getByText('Reef').last().click();
	await expect.poll(blocks.getSelectedBlockClientId).toBe(innerBlocks[0]!.clientId);
});

it('gives the keyboard to the columns to which the toolbar leads from one of them', async () => {
	const reef = createBlock('core/paragraph', { content: 'Reef' });
	const columns = createBlock('core/columns', {}, [createBlock('core/column', {}, [reef])]);
	const { blocks } = await open(addPost(156, { content: text(serialize([columns])) }));
	await page.getByText('Reef').last().click();
	await button('Navigate Up: Column').click();
	await button('Navigate Up: Columns').click();
	await userEvent.keyboard('{Delete}');
	await expect.poll(() => blocks.getBlocks().map(({ name }) => name)).not.toContain(columns.name);
});

it('offers whoever writes in a list, a quote or a button what belongs to the whole of it', async () => {
	const content = [
		createBlock('core/list', {}, [createBlock('core/list-item', { content: 'Rope' })]),
		createBlock('core/quote', {}, [createBlock('core/paragraph', { content: 'Ahoy' })]),
		createBlock('core/buttons', {}, [createBlock('core/button', { text: 'Aboard' })]),
	];
	const { blocks } = await open(addPost(162, { content: text(serialize(content)) }));
	await page.getByText('Rope').last().click();
	await button('Ordered').click();
	await page.getByPlaceholder('1', { exact: true }).fill('5');
	await page.getByText('Ahoy').last().click();
	await button('Add citation').click();
	await userEvent.keyboard('Ola');
	await page.getByText('Aboard').last().click();
	await button('Change items justification').click();
	await page.getByText('Justify items center').click();
	await expect
		.poll(() => blocks.getBlocks().map(({ attributes }) => attributes))
		.toMatchObject([{ start: 5 }, { citation: 'Ola' }, { layout: { justifyContent: 'center' } }]);
});

it('keeps the caption of a small picture below the picture', async () => {
	const canvas = Object.assign(document.createElement('canvas'), { width: 200, height: 100 });
	const pictures = ['left', 'right', 'center', undefined].map((align) =>
		createBlock('core/image', { url: canvas.toDataURL(), align, caption: `At ${align}` }),
	);
	await open(addPost(163, { content: text(serialize(pictures)) }));
	const middle = (element: Element) => {
		const { left, width } = element.getBoundingClientRect();
		return left + width / 2;
	};
	const find = (selector: string) => [...one('.is-root-container').querySelectorAll(selector)];
	const captions = () => page.getByText(/^At /).elements().map(middle);
	await expect.poll(() => find('img').map(middle)).toEqual([280, 720, 500, 280]);
	await expect.poll(captions).toEqual([280, 720, 500, 280]);
});

it('puts no light ground behind white words on black', async () => {
	const code =
		'<!-- vt:code -->\n<pre class="vt-block-code"><code>say</code></pre>\n<!-- /vt:code -->';
	const quote = `<!-- vt:quote {"style":{"color":{"background":"#000000","text":"#ffffff"}}} -->\n<blockquote class="vt-block-quote has-text-color has-background" style="color:#ffffff;background-color:#000000">${paragraph('Said')}\n\n${code}<cite>By me</cite></blockquote>\n<!-- /vt:quote -->`;
	await open(addPost(138, { content: text(quote) }));
	const groundOf = (words: string) => {
		let at: Element = page.getByText(words).last().element();
		while (getComputedStyle(at).backgroundColor === 'rgba(0, 0, 0, 0)') at = at.parentElement!;
		return getComputedStyle(at).backgroundColor;
	};
	await expect
		.poll(() => ['Said', 'By me', 'say'].map(groundOf))
		.toEqual(['rgb(0, 0, 0)', 'rgb(0, 0, 0)', 'rgb(16, 21, 23)']);
});

it('writes the label of a search form for the page, and not for its dark button', async () => {
	const search = '<!-- vt:search {"label":"Look","backgroundColor":"ink"} /-->';
	const settings = { styles: [{ css: 'body { background: #fff; color: #111 }' }] };
	await open(addPost(151, { content: text(search) }), 'post', { settings });
	const label = page.getByText('Look').last();
	await expect.element(label).toHaveStyle({ color: 'rgb(17, 17, 17)' });
});

it('shows a video that a phone has sent to the video service', async () => {
	const address =
		'https://reelix.example/v/Film0007?resizeToParent=true&amp;cover=true&amp;preloadContent=metadata&amp;useAverageColor=true';
	const video = `<!-- vt:video {"guid":"Film0007","id":7} -->\n<figure class="vt-block-video"><div class="vt-block-embed__wrapper">\n${address}\n</div><figcaption>Waves</figcaption></figure>\n<!-- /vt:video -->`;
	await open(addPost(137, { content: text(video) }));
	await expect.element(page.getByText('Waves').last()).toBeVisible();
});

it('puts what is dropped in a row to the left or the right of a block', async () => {
	const buttons = ['Ahoy', 'Aft', 'Port'].map(
		(words) =>
			`<!-- vt:button -->\n<div class="vt-block-button"><a class="vt-block-button__link vt-element-button">${words}</a></div>\n<!-- /vt:button -->`,
	);
	const row = `<!-- vt:buttons -->\n<div class="vt-block-buttons">${buttons.join('\n\n')}</div>\n<!-- /vt:buttons -->`;
	const { blocks } = await open(addPost(134, { content: text(row) }));
	const order = () =>
		blocks
			.getBlocks()[0]!
			.innerBlocks.map(({ attributes }) => String(attributes.text))
			.join(' ');
	await press(button('Document Overview'));
	const dragged = page.getByRole('treeitem').nth(3);
	const first = block('Ahoy');
	const { offsetWidth: width, offsetHeight: height } = first;
	await userEvent.dragAndDrop(dragged, first, { targetPosition: { x: 2, y: height - 4 } });
	expect(order()).toBe('Port Ahoy Aft');
	await userEvent.dragAndDrop(dragged, first, { targetPosition: { x: width - 2, y: 4 } });
	expect(order()).toBe('Port Ahoy Aft');
	await userEvent.dragAndDrop(dragged, block('Port'), { targetPosition: { x: 2, y: height - 4 } });
	expect(order()).toBe('Aft Port Ahoy');
});

it('scrolls to a block that is selected out of sight, and counts the words after a pause', async () => {
	const content = Array.from({ length: 60 }, (_, index) => paragraph(`Line ${index}.`));
	const { registry, blocks } = await open(addPost(133, { content: text(content.join('\n\n')) }));
	await expect.element(page.getByText('120 words, 1 minute read time.')).toBeVisible();
	await expect.poll(() => block('Line 50.')?.offsetTop).toBeGreaterThan(innerHeight);
	registry.dispatch(blockEditorStore).selectBlock(blocks.getBlockOrder()[50]!);
	await expect.element(block('Line 50.')).toBeInViewport();
	await page.getByText('Line 50.').last().click();
	await userEvent.keyboard('{End} Two more');
	await expect.element(page.getByText('122 words, 1 minute read time.')).toBeVisible();

	// A click with Shift puts the caret into another text as any click does, here behind its words.
	for (const line of ['Line 49.', 'Line 48.']) {
		await userEvent.keyboard('{Shift>}{Home}{/Shift}');
		await page
			.getByText(line)
			.last()
			.click({ modifiers: ['Shift'] });
		await userEvent.keyboard(' New.');
		await expect.element(page.getByText(`${line} New.`).last()).toBeVisible();
		// Older versions of Safari lack this function.
		Object.assign(document, { caretPositionFromPoint: undefined });
	}
	Reflect.deleteProperty(document, 'caretPositionFromPoint');
});

it('shows the whole of a block that is inserted at the lower edge of the window', async () => {
	const content = Array.from({ length: 60 }, (_, index) => paragraph(`Line ${index}.`));
	await open(addPost(145, { content: text(content.join('\n\n')) }), 'post');
	await expect.poll(() => block('Line 59.')).toBeTruthy();
	block('Line 59.').scrollIntoView({ block: 'end' });
	await page.getByText('Line 59.').last().click();
	await userEvent.keyboard('{End}{Enter}/table');
	await expect.element(button('Table block')).toBeVisible();
	await userEvent.keyboard('{Enter}');
	await expect.element(button('Create Table')).toBeInViewport({ ratio: 1 });
});

it('leaves the page in place after a click in the margin beside a cover whose text is out of sight', async () => {
	const content = [
		createBlock('core/paragraph', { content: 'Gulls' }),
		createBlock('core/cover', { url: builtInMedia[0]!.url, minHeight: 600 }, [
			createBlock('core/paragraph', { content: 'Night' }),
		]),
	];
	const { blocks } = await open(addPost(164, { content: text(serialize(content)) }));
	await page.viewport(1280, 400);
	await expect.element(page.getByText('Gulls').last()).toBeVisible();
	await standStill();
	const { right, bottom } = block('Gulls').getBoundingClientRect();
	await clickPoint({ x: right + 90, y: bottom + 60 });
	await expect
		.poll(() => blocks.getSelectedBlock()?.attributes.content)
		.toMatchObject({ text: 'Gulls' });
	expect(one('.block-editor-block-canvas').scrollTop).toBe(0);
});

it('keeps the words before the caret in sight when Enter divides a long paragraph', async () => {
	const content = text(paragraph('Kelp and fog. '.repeat(900)));
	const { blocks } = await open(addPost(157, { content }), 'post');
	await page.getByText('Kelp').last().click();
	await userEvent.keyboard('{Enter}');
	await expect.poll(() => blocks.getBlockCount()).toBe(2);
	await standStill();
	const canvas = one('.block-editor-block-canvas').getBoundingClientRect();
	const { top } = one(`[data-block="${blocks.getBlockOrder()[1]}"]`).getBoundingClientRect();
	expect(top - canvas.top).toBeGreaterThan(50);
});

it('links a word to the typed address by a click into another text, and goes on there', async () => {
	const content = text([paragraph('Ask Tom'), paragraph('Later')].join('\n\n'));
	const { registry } = await open(addPost(141, { content }), 'post');
	const html = () => String(registry.select(editorStore).getEditedPostContent());
	const later = page.getByText('Later').last();
	const goOn = () => later.click({ force: true, position: { x: 1, y: 9 } });
	async function clickAfter(typed: string, click = goOn) {
		await page.getByText('Ask Tom').last().click();
		await userEvent.keyboard('{End}{Control>}{Shift>}{ArrowLeft}{/Shift}k{/Control}');
		const field = page.getByRole('textbox', { name: 'Search or type URL' });
		await expect.element(field).toHaveFocus();
		await userEvent.keyboard(typed);
		await standStill();
		await click();
	}
	// These words look for a post.
	await clickAfter('v1.2');
	expect(html()).not.toContain('<a');
	// A field that the click has opened gets the next words.
	await clickAfter('v1.2', () => button('Add block').first().click());
	await userEvent.keyboard('quote');
	const search = control('searchbox', 'Search for blocks and patterns');
	await expect.element(search).toHaveValue('quote');
	await userEvent.keyboard('{Escape}');
	await clickAfter('tom.example');
	await userEvent.keyboard('Much ');
	await expect.poll(html).toContain('<p>Much Later</p>');
	expect(html()).toContain('Ask <a href="http://tom.example">Tom</a>');

	// A save contains the address that was being typed.
	await userEvent.keyboard('{Control>}zz{/Control}');
	await expect.poll(html).not.toContain('<a');
	await clickAfter('save.example', () => button('Save draft').click({ force: true }));
	const saved = () => JSON.stringify(site.collections.posts!.find(({ id }) => id === 141)!.content);
	await expect.poll(saved).toContain('http://save.example');

	// A word that was selected all the while isn't replaced by what one types after the save.
	await page.getByText('Ask').last().click();
	await userEvent.keyboard('{End}{Control>}{Shift>}{ArrowLeft}{/Shift}{/Control}');
	await button('Add an excerpt…').click();
	await userEvent.keyboard('Still');
	await button('Save draft').click({ force: true });
	await userEvent.keyboard('!');
	await expect.poll(html).toMatch(/Tom<\/a>!|Tom!<\/a>/);
});

it('goes on in the text that is clicked after a word was coloured', async () => {
	const content = text([paragraph('Ask Tom'), paragraph('Later')].join('\n\n'));
	const { registry } = await open(addPost(142, { content }), 'post');
	await page.getByText('Ask Tom').last().click();
	await userEvent.keyboard('{End}{Control>}{Shift>}{ArrowLeft}{/Shift}{/Control}');
	await control('menuitemcheckbox', 'Highlight').click();
	await control('dialog', 'Highlight').getByRole('option').first().click();
	const later = page.getByText('Later').last();
	await later.click({ force: true, position: { x: 1, y: 9 } });
	await expect.poll(() => document.activeElement?.textContent).toBe('Later');
	await userEvent.keyboard('Much ');
	const html = () => String(registry.select(editorStore).getEditedPostContent());
	await expect.poll(html).toMatch(/<mark[^>]*>Tom<\/mark>[^]*<p>Much Later<\/p>/);

	// Below the texts, one writes on in a new one.
	await userEvent.keyboard('{End}{Control>}{Shift>}{ArrowLeft}{/Shift}{/Control}');
	await control('menuitemcheckbox', 'Highlight').click();
	await control('dialog', 'Highlight').getByRole('option').first().click();
	const list = one('.is-root-container');
	const position = { x: 200, y: list.clientHeight - 20 };
	await userEvent.click(list, { force: true, position });
	await expect.element(control('dialog', 'Highlight')).not.toBeInTheDocument();
	await userEvent.keyboard('!');
	await expect.poll(html).toMatch(/<p>Much <mark[^>]*>Later<\/mark><\/p>[^]*<p>!<\/p>/);

	// A letter closes the palette, and leaves the coloured word as it is.
	await userEvent.keyboard('{Shift>}{ArrowLeft}{/Shift}');
	await control('menuitemcheckbox', 'Highlight').click();
	await control('dialog', 'Highlight').getByRole('option').first().click();
	await userEvent.keyboard('?');
	await expect.poll(html).toMatch(/<mark[^>]*>!<\/mark>\?<\/p>/);

	// So does a letter that is composed, such as one with an accent.
	await userEvent.keyboard('{Shift>}{ArrowLeft}{/Shift}');
	await control('menuitemcheckbox', 'Highlight').click();
	await control('dialog', 'Highlight').getByRole('option').first().click();
	const accent = new KeyboardEvent('keydown', { key: 'Dead', bubbles: true });
	document.activeElement!.dispatchEvent(accent);
	await userEvent.keyboard('é');
	await expect.poll(html).toMatch(/<mark[^>]*>!\?<\/mark>é<\/p>/);

	// So does Enter, with which one confirms the colour or goes on below.
	await userEvent.keyboard('{Shift>}{ArrowLeft}{/Shift}');
	await control('menuitemcheckbox', 'Highlight').click();
	await control('dialog', 'Highlight').getByRole('option').first().click();
	await userEvent.keyboard('{Enter}Next');
	await expect.poll(html).toMatch(/é<\/mark><\/p>[^]*<p>Next<\/p>/);
});

it('stores a colour of the theme by its name alone, whatever is typed in and beside the coloured words', async () => {
	const sea = (words: string) =>
		`<mark style="background-color:rgba(0, 0, 0, 0)" class="has-inline-color has-sea-color">${words}</mark>`;
	const content = text(paragraph(`Ask ${sea('Tom')} `));
	const { registry } = await open(addPost(143, { content }), 'post');
	const html = () => String(registry.select(editorStore).getEditedPostContent());
	await page.getByText('Ask').last().click();
	await userEvent.keyboard('{Home}So {End}{ArrowLeft}{ArrowLeft}m{End}now ');
	await expect.poll(html).toBe(paragraph(`So Ask ${sea('Tomm')} now `));

	await control('menuitemcheckbox', 'Highlight').click();
	await control('dialog', 'Highlight').getByRole('option', { name: 'Sea' }).click();
	await userEvent.keyboard('{Escape}');
	await expect.element(control('dialog', 'Highlight')).not.toBeInTheDocument();
	await userEvent.keyboard('blue');
	await expect.poll(html).toBe(paragraph(`So Ask ${sea('Tomm')} now ${sea('blue')}`));
	await expect.element(page.getByText('blue', { exact: true })).toHaveStyle({ color: '#0b5c8a' });
});

it('links a button in a sheet of its own, and has its other settings in the sidebar', async () => {
	const buttons =
		'<!-- vt:buttons --><div class="vt-block-buttons"><!-- vt:button --><div class="vt-block-button"><a class="vt-block-button__link vt-element-button">Buy</a></div><!-- /vt:button --></div><!-- /vt:buttons -->';
	const cover =
		'<!-- vt:cover --><div class="vt-block-cover"><span aria-hidden="true" class="vt-block-cover__background has-background-dim-100 has-background-dim"></span><div class="vt-block-cover__inner-container"></div></div><!-- /vt:cover -->';
	const picture =
		'<!-- vt:image --><figure class="vt-block-image"><img src="https://tessaro.example/a.jpg" alt=""/></figure><!-- /vt:image -->';
	const content = text(buttons + cover + picture);
	const { blocks, registry } = await open(addPost(139, { content }), 'post');
	registry.dispatch(blockEditorStore).selectBlock(blocks.getBlocksByName('core/image')[0]!);
	await expect.element(page.getByText('Alt Text')).toBeVisible();
	expect(blocks.getSelectedBlock()?.attributes).not.toHaveProperty('linkDestination');
	expect(page.getByText('Featured Image').query()).toBeNull();
	await page.getByText('Buy').click();
	await press(button('Edit link'));
	const sheet = page.getByRole('dialog', { name: 'Link settings' });
	await expect.element(page.getByRole('textbox', { name: 'Search or type URL' })).toHaveFocus();
	await userEvent.keyboard('shop.example{Enter}');
	await expect.element(sheet.getByText('Link Rel')).toBeVisible();
	await userEvent.keyboard('{Escape}');
	await expect.element(sheet).not.toBeInTheDocument();

	await page.getByText('Button width').click();
	await page.getByText('50%').click();
	await page.getByText('Link Rel').click();
	await userEvent.keyboard('nofollow');
	await press(button('Save draft'));
	await page.getByText('Link Rel').click();
	await userEvent.keyboard(' ugc{Control>}s{/Control}');
	await expect
		.poll(() => site.find('posts', 139)?.content)
		.toMatchObject({ raw: expect.stringMatching(/href="http:..shop.example" rel="nofollow ugc"/) });
	expect(blocks.getSelectedBlock()?.attributes.width).toBe(50);
	await userEvent.keyboard(' me{Control>}z{/Control}');
	await expect.element(control('textbox', 'Link Rel')).toHaveValue('nofollow ugc');

	await expect.element(button('Sand')).toBeVisible();
	await expect.element(button('Custom')).not.toBeInTheDocument();
	await button('Sand').click();
	await expect.element(page.getByText('Write title…')).toBeVisible();
});

it('takes the changed address of a link by a click into a text', async () => {
	const buttons =
		'<!-- vt:buttons --><div class="vt-block-buttons"><!-- vt:button --><div class="vt-block-button"><a class="vt-block-button__link vt-element-button" href="/old">Buy</a></div><!-- /vt:button --></div><!-- /vt:buttons -->';
	const content = text(`${paragraph('<a href="/old">Tom</a>')}${buttons}${paragraph('Later')}`);
	const { registry } = await open(addPost(868, { content }), 'post');
	async function change(typed: string) {
		await page.getByText('Link to').last().click();
		const field = page.getByRole('textbox', { name: 'Search or type URL' });
		await expect.element(field).toHaveFocus();
		await userEvent.keyboard(`{Control>}a{/Control}${typed}`);
		await standStill();
		await page
			.getByText('Later')
			.last()
			.click({ force: true, position: { x: 1, y: 9 } });
		await expect
			.poll(() => registry.select(editorStore).getEditedPostContent())
			.toContain(`href="http://${typed}"`);
	}
	await page.getByText('Tom').last().click();
	await button('Link').click();
	await change('tom.example');
	await page.getByText('Buy').click();
	await change('shop.example');
});

it.each([-6, 7])('selects a line by a click %d points from it', async (distance) => {
	const line =
		'<!-- vt:separator -->\n<hr class="vt-block-separator has-alpha-channel-opacity"/>\n<!-- /vt:separator -->';
	const content = text([paragraph('Ebb'), line, paragraph('Flood')].join('\n\n'));
	const { blocks } = await open(addPost(196, { content }));
	const drawn = one('[aria-label^=Separator]');
	await userEvent.click(drawn, { position: { x: 300, y: distance }, force: true });
	await expect.poll(() => blocks.getSelectedBlock()?.name).toBe('core/separator');
	expect(drawn.offsetHeight).toBe(2);
});

it.each([
	['with an aspect ratio', { dimensions: { aspectRatio: '1' } }, {}],
	['in a high group', {}, { dimensions: { minHeight: '700px' } }],
])('keeps the words of a cover %s in its middle', async (_, style, ofGroup) => {
	const cover = createBlock('core/cover', { customOverlayColor: '#000', style }, [
		createBlock('core/paragraph', { content: 'Ebb' }),
	]);
	const raw = serialize([createBlock('core/group', { style: ofGroup }, [cover])]);
	await open(addPost(197, { content: text(raw) }));
	await expect.poll(() => one('[aria-label^=Cover]')?.offsetHeight).toBeGreaterThan(200);
	const middleOf = (selector: string) => {
		const { y, height } = one(selector).getBoundingClientRect();
		return y + height / 2;
	};
	expect(middleOf('[aria-label^=Cover] .marquet')).toBeCloseTo(middleOf('[aria-label^=Cover]'), 0);
});

it("shows the names of the block's tools while the mouse is over them", async () => {
	await open(101);
	await page.getByText('The boats are still.').last().click();
	for (const name of ['Align text', 'Open Block Actions Menu']) {
		await button(name).hover();
		await expect.element(control('tooltip', name)).toBeVisible();
	}
});

it('dims no page in which one can go on beside a sheet', async () => {
	await open(101);
	await page.getByText('The boats are still.').last().click();
	await button('Open Block Actions Menu').click();
	await expect.element(button('Copy')).toBeVisible();
	const covers = [...document.querySelectorAll('.components-desk-window *')].filter(
		(view) => view.clientWidth === innerWidth && getComputedStyle(view).opacity !== '1',
	);
	expect(covers).toEqual([]);
	await button('Publish').click();
	await expect.poll(() => one('.components-desk-window')).toBeNull();
	await expect.element(page.getByText('Are you ready to publish?')).toBeVisible();
});

it('shows the whole picture until the next click, but not after a click in its sheet', async () => {
	const figure = `<figure class="vt-block-image"><img src="${builtInMedia[0]!.url}" alt=""/></figure>`;
	const raw = `<!-- vt:image -->\n${figure}\n<!-- /vt:image -->`;
	await open(addPost(869, { content: text(raw) }), 'post');
	await expect.poll(() => one('.is-root-container img')).not.toBeNull();
	await userEvent.click(one('.is-root-container img'));
	await button('Edit image').first().click();
	await standStill();
	await userEvent.click(one('.components-desk-window [role=group]'), { position: { x: 9, y: 9 } });
	await standStill();
	expect(one('dialog[open]')).toBeNull();
	await userEvent.keyboard('{Escape}');
	await page.viewport(1280, 600);
	// The frame of the selected picture lies over it.
	await userEvent.click(one('.is-root-container img'), { force: true });
	await expect.poll(() => one('dialog img')?.clientHeight).toBeGreaterThan(300);
	expect(one('dialog img').getBoundingClientRect().bottom).toBeLessThan(innerHeight);
	await userEvent.click(one('dialog img'));
	expect(one('dialog')).toBeNull();
});

it('has the words of an empty post begin a block, and no others', async () => {
	const { blocks } = await open(addPost(146));
	const prompt = button('Start writing…');
	await press(prompt, '{Tab}lost');
	expect(blocks.getBlockCount()).toBe(0);
	expect(one('.is-root-container [contenteditable]').textContent).toBe('');
	await press(prompt);
	await expect.poll(() => document.activeElement?.closest('[data-block]')).not.toBeNull();
	await userEvent.keyboard('Slack');
	await expect.poll(() => String(blocks.getBlocks()[0]?.attributes.content)).toBe('Slack');
});
