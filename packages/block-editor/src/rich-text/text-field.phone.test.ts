import type * as Data from '@veltrane/data';
import type * as Hooks from '@veltrane/hooks';
import {
	SITE,
	allowFault,
	block,
	bundled,
	counts,
	device,
	emit,
	expect,
	field,
	fields,
	find,
	findAll,
	focused,
	handOver,
	hold,
	host,
	open,
	paragraphs,
	paste,
	postOf,
	press,
	savedHtml,
	scenario,
	tap,
	tapInto,
	touch,
	type,
	views,
	wait,
} from '@veltrane/phone';
import type * as Values from '@veltrane/rich-text';
import type * as React from 'react';
import type * as Texts from '.';
import type { FormatEditProps } from '.';

const PAUSE = 1500;

const list = (...items: string[]) =>
	block(
		'list',
		`<ul>${postOf(...items.map((item) => block('list-item', `<li>${item}</li>`)))}</ul>`,
	);

const buttons = (...inner: string[]) =>
	block('buttons', `<div class="vt-block-buttons">${postOf(...inner)}</div>`);
const button = (label: string) =>
	block(
		'button',
		`<div class="vt-block-button"><a class="vt-block-button__link vt-element-button">${label}</a></div>`,
	);
const EMPTY_BUTTON = '<!-- vt:button /-->';

const heading = (text: string) => block('heading', `<h2 class="vt-block-heading">${text}</h2>`);

async function repeat(event: 'onUndoPressed' | 'onRedoPressed', times: number, pause = 100) {
	for (let done = 0; done < times; done++) {
		host.send(event);
		if (pause) await wait(pause);
	}
	await wait(PAUSE);
}

scenario('draws nothing for a letter that its view shows', async () => {
	await open(paragraphs('One', 'Two'));
	await tapInto('One');
	await type('ab');
	const before = counts.commits;
	await type('cdefgh');
	expect(counts.commits - before).toBe(0);
	// A touch renders the typed text, because a button acts on the props of its last render.
	const button = find('Add block');
	const touch = { target: button.tag, identifier: 0, pageX: 0, pageY: 0, timestamp: 0 };
	emit(button, 'topTouchStart', { ...touch, touches: [touch], changedTouches: [touch] });
	await wait();
	expect(counts.commits - before).toBe(1);
	expect(await savedHtml()).toBe(paragraphs('Oneabcdefgh', 'Two'));
});

scenario('loses no letter to what comes right after it', async () => {
	const steps: [act: () => unknown, expected: string][] = [
		[() => tap('Bold'), 'One abc<strong>d</strong>'],
		[() => host.send('preferredColorScheme', { isPreferredColorSchemeDark: true }), 'One abcd'],
		[() => host.send('preferredColorScheme', { isPreferredColorSchemeDark: false }), 'One abcd'],
		[() => focused().select(5), 'One adbc'],
		[() => host.send('setTitle', { title: 'New' }), 'One abcd'],
		[() => repeat('onUndoPressed', 1), 'Oned'],
	];
	for (const [act, expected] of steps) {
		await open(paragraphs('One'));
		await tapInto('One');
		for (const letter of ' abc') focused().type(letter);
		await act();
		await type('d');
		expect(await savedHtml()).toBe(paragraphs(expected));
	}
});

scenario('offers blocks while their names are typed', async () => {
	await open('');
	await tap('Add block');
	await tap('Paragraph block');
	await type('/head');
	await tap('Heading block');
	await type('Hi');
	expect(await savedHtml()).toContain('<h2 class="vt-block-heading">Hi</h2>');

	for (const [typed, expected] of [
		['/head', '<h2 class="vt-block-heading">Hi</h2>'],
		// The text of these blocks is in an inner block, which appears one render later.
		['/quote', '<p>Hi</p>'],
		['/list', '<li>Hi</li>'],
		['/buttons', '>Hi</a>'],
	] as const) {
		await open(paragraphs(''));
		await tap(fields()[1]!.view);
		await type(typed);
		strokes('↵Hi');
		await wait(PAUSE);
		expect(await savedHtml()).toContain(expected);
	}

	// In a text with a picture, no blocks are offered: replacing the text would delete the picture.
	await open(paragraphs(`<img src="${SITE}/5" alt="">`));
	await tapInto('_');
	await type('/head');
	expect(findAll('Heading block')).toEqual([]);
});

scenario('offers posts in the middle of a text', async () => {
	const found = { id: 5, title: 'Bread', url: 'https://site.example/bread', type: 'post' };
	host.answer({ fetchRequest: async () => [found] });
	await open(paragraphs('One two'));
	await tapInto('One two', 3);
	await type(' and [[Br');
	await wait(500);
	await tap('Bread block');
	expect(await savedHtml()).toBe(
		paragraphs('One and <a href="https://site.example/bread">Bread</a> two'),
	);
});

scenario('redoes every step, whatever the fields say when they lose the focus', async () => {
	await open(paragraphs('one', 'two'));
	for (const [text, letter] of [
		['two', '>'],
		[/^two/, 'B'],
		['one', 'C'],
	] as const) {
		await tapInto(text);
		await type(letter);
		await wait(PAUSE);
	}
	for (const pause of [100, 0]) {
		await repeat('onUndoPressed', 3, pause);
		expect(await savedHtml()).toBe(paragraphs('one', 'two'));
		await repeat('onRedoPressed', 3, pause);
		expect(await savedHtml()).toBe(paragraphs('oneC', 'two&gt;B'));
	}
});

scenario('shows what undo takes back, also after a change beside the text', async () => {
	await open(paragraphs('One'));
	await tapInto('One');
	await type('ab');
	host.send('setTitle', { title: 'New' });
	await wait();
	await type('cd');
	await repeat('onUndoPressed', 1);
	expect(await savedHtml()).toBe(paragraphs('Oneab'));
	expect(focused().text).toBe('Oneab');
});

scenario('types in a format that the native view does not know', async () => {
	const { registerFormatType, toggleFormat, unregisterFormatType } = bundled<typeof Values>(
		'packages/rich-text/src/index.ts',
	);
	const { RichTextToolbarButton } = bundled<typeof Texts>(
		'packages/block-editor/src/rich-text/index.tsx',
	);
	const { createElement } = bundled<typeof React>('node_modules/react/index.js');
	const edit = ({ value, isActive, onChange }: FormatEditProps) =>
		createElement(RichTextToolbarButton, {
			title: 'Key',
			isActive,
			onClick: () => onChange(toggleFormat(value, { type: 'test/key' })),
		});
	registerFormatType('test/key', { title: 'Key', tagName: 'kbd', className: null, edit });
	for (const [caret, before, behind] of [
		[3, 'One', ''],
		[1, 'O', 'ne'],
	] as const) {
		await open(paragraphs('One'));
		await tapInto('One', caret);
		await tap('Key');
		await type('ab');
		for (const letter of 'cd') focused().type(letter);
		await wait();
		const typed = `${before}<kbd>abcd</kbd>${behind}`;
		expect(focused().html).toBe(`<p>${typed}</p>`);
		await tap('Key');
		await type('e');
		expect(await savedHtml()).toBe(paragraphs(`${before}<kbd>abcd</kbd>e${behind}`));
	}
	unregisterFormatType('test/key');
});

scenario('formats a caption that began like another of its block', async () => {
	const caption = (kind: string, text: string) =>
		`<figcaption class="blocks-gallery-${kind} vt-element-caption">${text}</figcaption>`;
	const picture = `<figure><img src="${SITE}/5" alt="" data-id="5" class="vt-image-5"/>${caption('item__caption', 'In')}</figure>`;
	await open(
		block(
			'gallery',
			`<figure class="vt-block-gallery columns-1 is-cropped"><ul class="blocks-gallery-grid"><li class="blocks-gallery-item">${picture}</li></ul>${caption('caption', 'In Rome')}</figure>`,
			{ ids: [5], linkTo: 'none' },
		),
		{ galleryWithImageBlocks: false },
	);
	await tapInto('In');
	await type(' Rome at last');
	focused().select(0, 2);
	await tap('Bold');
	expect(await savedHtml()).toContain('<strong>In</strong> Rome at last<');
});

scenario('splits a heading with the anchor of all that was typed', async () => {
	const { dispatch } = bundled<typeof Data>('platform/data/src/index.ts');
	await open(heading('A'));
	dispatch('core/block-editor')!.updateSettings({ generateAnchors: true });
	await tapInto('A');
	await type('bcd');
	await press('Enter');
	expect(await savedHtml()).toContain('id="abcd"');
});

scenario('undoes step by step what was typed again after an undo', async () => {
	await open(paragraphs('One'));
	await tapInto('One');
	await type('a');
	await wait(PAUSE);
	await repeat('onUndoPressed', 1);
	for (const letter of 'ab') {
		await type(letter);
		await wait(PAUSE);
	}
	await repeat('onUndoPressed', 1);
	expect(await savedHtml()).toBe(paragraphs('Onea'));
});

scenario(
	'undoes the words of one text at once, whatever was typed in another just before',
	async () => {
		for (const goOn of [() => press('Enter'), () => touch(field('Two').view)]) {
			await open(paragraphs('One', 'Two'));
			await tapInto('One');
			await type('ab');
			await goOn();
			const before = await savedHtml();
			for (const letter of 'sailed home') {
				focused().type(letter);
				await wait(150);
			}
			await wait(PAUSE);
			await repeat('onUndoPressed', 1);
			expect(await savedHtml()).toBe(before);
		}
	},
);

scenario('undoes a command without the words typed right before it', async () => {
	const commands = [
		() => paste('!'),
		() => tapInto('One two', 0, 3).then(() => tap('Bold')),
		() => tapInto('One two', 0, 7).then(() => press('Backspace')),
		() => tapInto('One two', 4, 7).then(() => type('x')),
	];
	for (const command of commands) {
		await open(paragraphs('One'));
		await tapInto('One');
		await type(' two');
		await command();
		await repeat('onUndoPressed', 1);
		expect(await savedHtml()).toBe(paragraphs('One two'));
	}
});

scenario('brings back words that were deleted as soon as they were typed', async () => {
	await open(paragraphs('One'));
	await tapInto('One');
	const words = ' two three four five six';
	await type(words);
	for (const _letter of words) await press('Backspace');
	expect(focused().text).toBe('One');
	await repeat('onUndoPressed', 1);
	expect(await savedHtml()).toBe(paragraphs(`One${words}`));
	await repeat('onUndoPressed', 1);
	expect(await savedHtml()).toBe(paragraphs('One'));
});

scenario('puts the caret at the joint', async () => {
	for (const html of [paragraphs('One', 'Two'), list('One', 'Two')]) {
		await open(html);
		await tapInto('Two', 0);
		await press('Backspace');
		await type('-');
		expect(focused().text).toBe('One-Two');
	}
});

scenario('lets the host offer its sites once the menu has gone', async () => {
	host.answer({ showXpostSuggestions: async () => 'sea' });
	await open(paragraphs('Hi'), { capabilities: { mentions: true, xposts: true } });
	await tapInto('Hi');
	await hold(views(find('Insert mention')).at(-1)!);
	await tap('Crosspost');
	await wait(1000);
	expect(await savedHtml()).toBe(paragraphs('Hi+sea '));
});

scenario('writes but the sign of a mention of nobody, and none whose field is gone', async () => {
	let pick = (_name: string) => {};
	host.answer({ showUserSuggestions: () => new Promise((resolve) => (pick = resolve)) });
	await open(paragraphs('Hi'), { capabilities: { mentions: true } });
	await tapInto('Hi');
	await type(' @');
	pick('');
	await wait(100);
	await type('5 @');
	pick('ann');
	await wait(100);
	await type('@');
	for (let toggles = 0; toggles < 2; toggles++) {
		host.send('toggleHTMLMode');
		await wait(500);
	}
	await tapInto(/^Hi/);
	await type('newer');
	pick('bob');
	await wait(100);
	expect(await savedHtml()).toBe(paragraphs('Hi @5 @ann @newer'));
});

scenario('nests no format in one of its kind by a paste', async () => {
	await open(paragraphs('<a href="https://a.example">link</a>', '<strong>ab</strong>'));
	await tapInto('link', 0, 4);
	await paste('https://b.example');
	await type('!');
	await tapInto('ab', 1);
	await paste('XY', '<strong>X</strong><em>Y</em>');
	expect(focused().view.props.activeFormats).toEqual(['bold']);
	expect(await savedHtml()).toBe(
		paragraphs('<a href="https://b.example">link</a>!', '<strong>aX<em>Y</em>b</strong>'),
	);
});

scenario('goes on in the title behind the same letters when somebody else changes it', async () => {
	await open(paragraphs('One'), { initialTitle: 'the sea' });
	await tapInto('the sea', 3);
	host.send('setTitle', { title: 'By the sea' });
	await type('se');
	host.send('setTitle', { title: 'By these seas' });
	await type('!');
	expect((await handOver()).title).toBe('By these! seas');
});

scenario('pastes into the title at its caret', async () => {
	await open(paragraphs('One'), { initialTitle: 'ad' });
	await tapInto('ad', 1);
	await paste('b');
	await type('c');
	await tapInto('One');
	await tap(field('abcd').view);
	await paste('x');
	expect((await handOver()).title).toBe('abcxd');
});

scenario('keeps the caret through a transform', async () => {
	for (const title of ['Heading', 'List', 'Quote', 'Pullquote', 'Preformatted']) {
		await open(paragraphs('One<br>Two'));
		await tapInto(/^One/, 5);
		await tap('Open Block Actions Menu');
		await tap('Transform block…');
		await tap(title);
		await wait(500);
		await type('-');
		expect(focused().text, title).toMatch(/T-wo$/);
	}
});

scenario('hands over the first line of a container that redo brings back', async () => {
	for (const [title, line] of [
		['List', '<li>'],
		['Quote', '<p>'],
	] as const) {
		await open('');
		await tap('Add block');
		await tap(`${title} block`);
		await wait(PAUSE);
		const added = await savedHtml();
		expect(added).toContain(line);
		await repeat('onUndoPressed', 1);
		await repeat('onRedoPressed', 1);
		expect(await savedHtml()).toBe(added);
	}
});

scenario('shows words in colours that can be seen, and saves none of them', async () => {
	const colored = (text: string, color: object) => {
		const [[key, value]] = Object.entries(color) as [[string, string]];
		const attributes =
			key === 'text'
				? `class="has-text-color" style="color:${value}"`
				: `class="has-background" style="background-color:${value}"`;
		return block('paragraph', `<p ${attributes}>${text}</p>`, { style: { color } });
	};
	const html = postOf(
		colored('pale', { background: '#fff8dc' }),
		colored('black', { text: '#000000' }),
		colored('red', { text: '#cf2e2e' }),
		block('shortcode', '[code]'),
	);
	const colorsOfFields = () =>
		fields()
			.slice(1, 5)
			.map(({ view: { props } }) =>
				[props.color, props.backgroundColor].map((color) =>
					((color as number) >>> 0).toString(16).slice(2),
				),
			);
	const expected = [
		['1a1a1a', 'fff8dc'],
		['000000', 'ffffff'],
		['cf2e2e', ''],
	];
	const dark = { color: { text: '#eeeeee', background: '#111111' } };
	await open(html, { rawStyles: JSON.stringify(dark), rawFeatures: '{}' });
	expect(colorsOfFields().slice(0, 3)).toEqual(expected);
	expect(colorsOfFields()[3]![0]).not.toBe('eeeeee');

	await open(html);
	host.send('preferredColorScheme', { isPreferredColorSchemeDark: true });
	await wait(100);
	expect(colorsOfFields().slice(0, 3)).toEqual(expected);
	expect(await handOver()).toMatchObject({ html, changed: false });
	host.send('preferredColorScheme', { isPreferredColorSchemeDark: false });
});

scenario('edits a text of several lines', async () => {
	const { addFilter, removeFilter } = bundled<typeof Hooks>('packages/hooks/src/index.ts');
	const { RichText } = bundled<typeof Texts>('packages/block-editor/src/rich-text/index.tsx');
	const { createElement } = bundled<typeof React>('node_modules/react/index.js');
	const written: unknown[] = [];
	const props = { value: '<li>a</li><li>b</li>', multiline: 'li', tagName: 'ul' };
	const Lines = () => createElement(RichText, { ...props, onChange: (html) => written.push(html) });
	allowFault(/multiline prop/);
	addFilter('editor.BlockEdit', 'test/lines', () => Lines);
	await open(paragraphs('One'));
	await tapInto('a');
	await type('c');
	expect(written).toEqual(['<li>ac</li><li>b</li>']);
	removeFilter('editor.BlockEdit', 'test/lines');
});

scenario(
	'takes links and formats away with their words, and no jump target behind them',
	async () => {
		for (const typed of ['', 'Y']) {
			await open(paragraphs('One <a href="https://a.example">two</a><a id="note"></a> six'));
			await tapInto('One two six', 4, 7);
			if (typed) await type(typed);
			else await press('Backspace');
			expect(await savedHtml()).toBe(paragraphs(`One ${typed}<a id="note"></a> six`));
		}
		await open(paragraphs('One <strong>two</strong> six'));
		await tapInto('One two six', 5, 8);
		await type('Y');
		expect(await savedHtml()).toBe(paragraphs('One <strong>t</strong>Ysix'));
	},
);

scenario('counts what the view shows as nothing, wherever a text is changed', async () => {
	const target = '<a id="note"></a>';
	const text = `See <!-- old -->${target}the harbour`;
	const link = (words: string) => `<a href="${SITE}">${words}</a>`;
	const steps: [from: number, to: number, act: () => Promise<void>, ...expected: string[]][] = [
		[8, 15, () => paste('PORT'), `See <!-- old -->${target}the PORT`],
		[8, 15, () => tap('Bold'), `See <!-- old -->${target}the <strong>harbour</strong>`],
		[8, 8, () => type('old '), `See <!-- old -->${target}the old harbour`],
		[8, 8, () => press('Enter'), `See <!-- old -->${target}the `, 'harbour'],
		[4, 4, () => press('Enter'), 'See ', `<!-- old -->${target}the harbour`],
		[0, 15, () => paste(SITE), `${link('See <!-- old -->')}${target}${link('the harbour')}`],
	];
	const { manners } = device;
	for (const few of [['knowsFewTags'], []] as const) {
		device.manners = [...manners, ...few];
		for (const [from, to, act, ...expected] of steps) {
			await open(paragraphs(text));
			await tapInto('See the harbour', from, to);
			await act();
			expect(await savedHtml()).toBe(paragraphs(...expected));
		}
	}
	host.answer({ showUserSuggestions: async () => 'ann' });
	await open(paragraphs(`By ${target}`), { capabilities: { mentions: true } });
	await tapInto('By ');
	await type('@');
	expect(await savedHtml()).toBe(paragraphs(`By ${target}@ann `));
});

/** Removes the class that every saved list has. */
const plain = (html: string) => html.replaceAll(' class="vt-block-list"', '');

const strokes = (keys: string) => {
	const view = focused();
	for (const key of keys) {
		if (key === '↵') view.press(13);
		else if (key === '←') view.press(8);
		else if (key === '*') view.paste('PASTE');
		else view.type(key);
	}
};

scenario('types behind what the editor does meanwhile', async () => {
	const cases: [caret: number, keys: string, ...texts: string[]][] = [
		[3, '*d', 'OnePASTEd'],
		[3, '*d←←', 'OnePAST'],
		[0, '*←', 'PASTOne'],
		[3, '*↵d', 'OnePASTE', 'd'],
		[3, '↵de', 'One', 'de'],
		[1, '↵de', 'O', 'dene'],
		[0, '↵de', '', 'deOne'],
		[3, '↵d↵e←f', 'One', 'd', 'f'],
		[3, '↵d←←f', 'Onef'],
		[3, '↵d*f', 'One', 'dPASTEf'],
	];
	for (const [caret, keys, ...texts] of cases) {
		await open(paragraphs('One'));
		await tapInto('One', caret);
		strokes(keys);
		await wait(PAUSE);
		expect(await savedHtml(), keys).toBe(paragraphs(...texts));
		expect(fields().map(({ text }) => text)).toEqual(['Title', ...texts]);
	}
});

scenario('types at the joint while two texts are joined', async () => {
	for (const [first, second, joined] of [
		['One', 'Two', 'OnedeTwo'],
		['One', '', 'Onede'],
		['', 'Two', 'deTwo'],
	] as const) {
		const headed = postOf(heading(first), paragraphs(second));
		for (const html of [paragraphs(first, second), list(first, second), headed]) {
			await open(html);
			const { view } = fields()[2]!;
			for (let taps = 0; taps < 3; taps++) await tap(view);
			focused().select(0);
			await wait(PAUSE);
			strokes('←de');
			await wait(PAUSE);
			expect(fields().map(({ text }) => text)).toEqual(['Title', joined]);
			expect(await savedHtml()).toContain(`>${joined}<`);
			await repeat('onUndoPressed', 2);
			expect(fields().map(({ text }) => text)).toEqual(['Title', first, second]);
		}
	}
});

scenario('writes the same at once as at leisure where a key takes the view away', async () => {
	const quote = (...texts: string[]) =>
		block('quote', `<blockquote class="vt-block-quote">${paragraphs(...texts)}</blockquote>`);
	const cases: [html: string, text: number, keys: string, expected: string][] = [
		[list('One', ''), 2, '↵de', postOf(list('One'), paragraphs('de|'))],
		[list('One', ''), 2, '↵d↵e', postOf(list('One'), paragraphs('d', 'e|'))],
		[list('One', ''), 2, '↵←d', list('One', 'd|')],
		[list('One', ''), 2, '↵*d', postOf(list('One'), paragraphs('PASTEd|'))],
		[list('One', 'Two'), 1, '←de', postOf(paragraphs('de|One'), list('Two'))],
		[list('One'), 1, '←de', paragraphs('de|One')],
		[quote('One', 'Two'), 1, '←de', postOf(paragraphs('de|One'), quote('Two'))],
		[postOf(list('One'), paragraphs('Two')), 2, '←de', list('One', 'de|Two')],
		[postOf(list('One'), paragraphs('Two')), 2, '←←de', list('Onede|Two')],
		[postOf(quote('One'), paragraphs('')), 2, '←de', quote('One', 'de|')],
		[postOf(heading('One'), paragraphs('')), 2, '←d↵e', postOf(heading('Oned'), paragraphs('e|'))],
	];
	for (const [html, text, keys, expected] of cases) {
		for (const strokesAtOnce of [[keys], [...keys]]) {
			await open(html);
			const { view } = fields()[text]!;
			for (let taps = 0; taps < 4; taps++) await tap(view);
			focused().select(0);
			await wait(PAUSE);
			for (const some of strokesAtOnce) {
				strokes(some);
				await wait(100);
			}
			await type('|');
			expect(plain(await savedHtml()), keys).toBe(plain(expected));
			await wait(PAUSE);
			await repeat('onUndoPressed', 5);
			expect(plain(await savedHtml()), keys).toBe(plain(html));
		}
	}
});

scenario('loses no key that is pressed while the view that had the keyboard goes', async () => {
	const rule = block('separator', '<hr class="vt-block-separator has-alpha-channel-opacity"/>');
	const cases: [html: string, keys: string, lag: number, gap: number, expected: string][] = [
		[list('One'), '↵↵←←de', 100, 30, list('Onede')],
		[paragraphs('One'), '↵↵↵←a', 60, 40, paragraphs('One', '', 'a')],
		[paragraphs('One'), '*↵a↵←', 40, 70, paragraphs('OnePASTE', 'a')],
		// Backspace selects the separator, which has no text, so the letters begin a new paragraph.
		[postOf(rule, paragraphs('')), '←de', 60, 40, postOf(rule, paragraphs('de'))],
		[buttons(button('Go'), EMPTY_BUTTON), '←de', 60, 40, buttons(button('Gode'))],
	];
	for (const [html, keys, lag, gap, expected] of cases) {
		await open(html);
		const { view, text } = fields().at(-1)!;
		for (let taps = 0; taps < 3; taps++) await tap(view);
		focused().select(text.length);
		await wait(PAUSE);
		device.lag = () => lag;
		for (const key of keys) {
			strokes(key);
			await wait(gap);
		}
		await wait(PAUSE);
		expect(plain(await savedHtml()), keys).toBe(plain(expected));
		device.lag = undefined;
	}

	await open(paragraphs('One'));
	await tapInto('One');
	device.lag = () => 60;
	host.send('toggleHTMLMode');
	for (const key of 'de') {
		strokes(key);
		await wait(40);
	}
	await wait(PAUSE);
	expect(await savedHtml()).toBe(paragraphs('Onede'));
	host.send('toggleHTMLMode');
	await wait(PAUSE);
	await type('f');
	expect(await savedHtml()).toBe(paragraphs('Onedef'));
});

scenario('shows what is saved, whatever the view said before it had the text', async () => {
	const acts: [act: () => void, text: string][] = [
		[() => focused().paste('!'), 'One!'],
		[() => focused().type('@'), 'One@'],
		[() => host.send('onUndoPressed'), 'On'],
	];
	for (const [act, text] of acts) {
		await open(paragraphs('On'), { capabilities: { mentions: true } });
		await tapInto('On');
		await type('e');
		await wait(PAUSE);
		act();
		focused().select(1);
		await wait(PAUSE);
		expect(await savedHtml()).toBe(paragraphs(text));
		expect(focused().text).toBe(text);
	}
	await open(block('verse', '<pre class="vt-block-verse">One</pre>'), { initialTitle: 'Head' });
	await tapInto('One');
	strokes('↵d');
	await wait(PAUSE);
	expect(await savedHtml()).toContain('>One\nd</pre>');
	await tapInto('Head');
	strokes('↵de');
	await wait(PAUSE);
	expect(await handOver()).toMatchObject({ title: 'Head' });
	expect(focused().text).toBe('de');
});
