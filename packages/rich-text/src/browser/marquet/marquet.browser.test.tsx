import {
	MarquetView,
	type MarquetFormat,
	type MarquetSize,
	type MarquetText,
	type MarquetViewProps,
} from '@veltrane/host/marquet';
import texts from '@veltrane/host/marquet-texts';
import { compose } from '@veltrane/preview/testing/keyboard';
import { createRef, StrictMode } from 'react';
import { flushSync } from 'react-dom';
import { createRoot, type Root } from 'react-dom/client';
import { Platform } from 'react-native';
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';

let root: Root;
let page: HTMLElement;
let log: unknown[][];
let sizes: MarquetSize[];
let lastCount: number;

const view = createRef<MarquetView>();
const field = () => page.querySelector<HTMLElement>('[role=textbox]')!;
const last = (name: string) => log.findLast(([event]) => event === name);

const setPlatform = (os: 'android' | 'ios') => vi.spyOn(Platform, 'OS', 'get').mockReturnValue(os);

/** Renders a field and logs its events. */
function draw(text: Partial<MarquetText>, props: Partial<MarquetViewProps> = {}): void {
	flushSync(() =>
		root.render(
			<StrictMode>
				<MarquetView
					ref={view}
					text={{ text: '', tag: 'p', selection: null, ...text }}
					onChange={({ nativeEvent }) => {
						log.push(['change', nativeEvent.text]);
						lastCount = nativeEvent.eventCount;
					}}
					onSelectionChange={(start, end, _, { nativeEvent }) => {
						log.push(['selection', start, end]);
						lastCount = nativeEvent.eventCount;
					}}
					onKeyDown={(event) => {
						log.push(['key', event.keyCode, event.nativeEvent.firedAfterTextChanged]);
						lastCount = event.nativeEvent.eventCount;
						event.preventDefault();
					}}
					onPaste={({ nativeEvent }) => log.push(['paste', nativeEvent])}
					onFocus={() => log.push(['focus'])}
					onBlur={({ nativeEvent }) => log.push(['blur', nativeEvent.text])}
					onContentSizeChange={(size) => sizes.push(size)}
					{...props}
				/>
			</StrictMode>,
		),
	);
}

/** Moves the caret as the user does with the arrow keys. */
async function moveTo(position: number) {
	await userEvent.keyboard('{Home}' + '{ArrowRight}'.repeat(position));
}

beforeEach(() => {
	page = document.createElement('div');
	page.style.width = '300px';
	document.body.replaceChildren(page);
	root = createRoot(page);
	log = [];
	sizes = [];
	setPlatform('android');
});

afterEach(() => root.unmount());

test('typed text is reported in its root tag, with a growing counter and the caret', async () => {
	draw({ text: '<p>one</p>' });
	view.current!.focus();
	await userEvent.keyboard('{End}');
	const before = lastCount;
	await userEvent.keyboard(' <&');
	expect(last('change')).toEqual(['change', '<p>one &lt;&amp;</p>']);
	expect(last('selection')).toEqual(['selection', 6, 6]);
	expect(lastCount).toBe(before + 6);
});

test.each(texts)('what is typed into $given changes nothing else', async (text) => {
	const { given, at, typed, activeFormats = [], reported } = text;
	const selection = { start: at, end: at };
	draw(
		{ text: given, tag: /\w+/.exec(given)![0], selection },
		{ activeFormats: activeFormats as MarquetFormat[] },
	);
	view.current!.focus();
	await userEvent.keyboard(typed);
	expect(last('change')).toEqual(['change', reported]);
});

test.each([
	['an empty last line', '<p>a<br></p>', '<p>a<br>x</p>'],
	['a line that begins with a format', '<p>a<br><b>c</b></p>', '<p>a<br><b>cx</b></p>'],
])('End stays in %s', async (_line, text, reported) => {
	setPlatform('ios');
	draw({ text, selection: { start: 2, end: 2 } });
	view.current!.focus();
	await userEvent.keyboard('{End}x');
	expect(last('change')).toEqual(['change', reported]);
});

describe('a link', () => {
	const link = (text: string) => `<a href="https://a.example">${text}</a>`;
	const mark = (text: string) => `<mark style="color:red">${text}</mark>`;

	test.each([
		['all of it, a slip included', 4, 13, 'x{Backspace}a cart', link('a cart')],
		['its first word', 4, 8, 'x{Backspace}red', link('red boat')],
		['its last word', 9, 13, 'red cart', link('blue red cart')],
		['its first word, deleted before', 4, 8, '{Backspace}red', link('red boat')],
		['its last word, deleted before', 9, 13, '{Delete}cart too', `${link('blue cart')} too`],
		['its last letter', 13, 13, '{Backspace}rd too', `${link('blue board')} too`],
		['its first letter', 4, 4, '{Delete}g', link('glue boat')],
		['what was deleted as a whole', 4, 13, '{Backspace}cart', 'cart'],
		['what was deleted letter by letter', 13, 13, `${'{Backspace}'.repeat(9)}cart`, 'cart'],
		['more than the link', 3, 13, ' cart', 'cart'],
		['nothing of it, but behind it', 13, 13, 's{Backspace}s', `${link('blue boat')}s`],
	])('keeps what is written in place of %s', async (_what, start, end, keys, reported) => {
		draw({ text: `<p>now ${link('blue boat')}!</p>`, selection: { start, end } });
		view.current!.focus();
		await userEvent.keyboard(keys);
		expect(last('change')).toEqual(['change', `<p>now ${reported}!</p>`]);
	});

	test.each([
		['typed', link, () => userEvent.keyboard('xy'), 'xy'],
		['typed in a colour', mark, () => userEvent.keyboard('xy'), 'xy'],
		['composed', link, () => compose('か', '蚊'), '蚊'],
		['composed in a colour', mark, () => compose('か', '蚊'), '蚊'],
	])('goes on behind words that are %s in place of all of it', async (_way, wrap, write, words) => {
		const activeFormats: MarquetFormat[] = wrap === mark ? ['mark'] : [];
		draw({ text: `<p>a ${wrap('b')} c</p>`, selection: { start: 2, end: 3 } }, { activeFormats });
		view.current!.focus();
		await write();
		expect(last('change')).toEqual(['change', `<p>a ${wrap(words)} c</p>`]);
		await userEvent.keyboard('d');
		expect(last('change')).toEqual(['change', `<p>a ${wrap(`${words}d`)} c</p>`]);
	});

	test('stays one when its last word is composed anew', async () => {
		draw({ text: `<p>a ${link('b c')} d</p>`, selection: { start: 4, end: 5 } });
		view.current!.focus();
		await compose('k', 'か', '蚊');
		await compose('か', '火');
		expect(last('change')).toEqual(['change', `<p>a ${link('b 蚊火')} d</p>`]);
	});

	test.each([
		['End', () => userEvent.keyboard('{End}')],
		['an arrow key', () => userEvent.keyboard('{ArrowRight}')],
		['a click', () => userEvent.click(field(), { position: { x: field().clientWidth - 1, y: 5 } })],
		['its removal', () => draw({ text: '<p>a c</p>', eventCount: lastCount + 100 })],
	])('that is written anew at the end of a text is left by %s', async (way, leave) => {
		draw({ text: `<p>a ${link('b')}</p>`, selection: { start: 2, end: 3 } });
		view.current!.focus();
		await userEvent.keyboard('c');
		await leave();
		await userEvent.keyboard('d');
		const c = way === 'its removal' ? 'c' : link('c');
		expect(last('change')).toEqual(['change', `<p>a ${c}d</p>`]);
	});

	test('stays when one writes its last word anew after a double click in Windows', async () => {
		draw({ text: `<p>a ${link('b')} c</p>` });
		view.current!.focus();
		getSelection()!.setBaseAndExtent(
			field().querySelector('a')!.firstChild!,
			0,
			field().lastChild!,
			1,
		);
		field().dispatchEvent(new MouseEvent('dblclick', { bubbles: true }));
		await userEvent.keyboard('d');
		expect(last('change')).toEqual(['change', `<p>a ${link('d')} c</p>`]);
	});

	test("doesn't keep what is written in place of a footnote's number", async () => {
		const note = '<sup data-fn="x" class="fn"><a href="#x">1</a></sup>';
		draw({ text: `<p>a${note} b</p>`, selection: { start: 1, end: 2 } });
		view.current!.focus();
		await userEvent.keyboard('nd');
		expect(last('change')).toEqual(['change', '<p>and b</p>']);
	});
});

test('text that nobody has changed is reported exactly as it was given', async () => {
	const text = '<ol reversed start=3><li>a  b&#8211;<A href=x>c</A></li></ol>';
	draw({ text, tag: 'ol' });
	view.current!.focus();
	view.current!.blur();
	expect(log.slice(-1)).toEqual([['blur', text]]);
});

test('a command is for what is selected by now, told or not', () => {
	draw({ text: '<p>one two</p>' });
	view.current!.focus();
	let selected: unknown;
	// Reads the log in the capture phase, where the earliest listeners for shortcuts run.
	const look = () => (selected = last('selection'));
	document.addEventListener('keydown', look, { capture: true, once: true });
	getSelection()!.setBaseAndExtent(field().firstChild!, 4, field().firstChild!, 7);
	field().dispatchEvent(new KeyboardEvent('keydown', { key: 'k', ctrlKey: true, bubbles: true }));
	expect(selected).toEqual(['selection', 4, 7]);
});

test('what one types replaces the words that the search of the browser has found', async () => {
	draw({ text: '<p>one two</p>' });
	view.current!.focus();
	const find = (start: number, end: number) =>
		getSelection()!.setBaseAndExtent(field().firstChild!, start, field().firstChild!, end);

	// Safari leaves the focus elsewhere.
	const button = page.appendChild(document.createElement('button'));
	button.focus();
	find(4, 7);
	const hasFocus = vi.spyOn(document, 'hasFocus').mockReturnValue(false);
	document.dispatchEvent(new Event('selectionchange'));
	hasFocus.mockRestore();
	await userEvent.keyboard('2');
	expect(last('change')).toEqual(['change', '<p>one 2</p>']);

	// Firefox takes it away.
	field().blur();
	find(0, 3);
	await userEvent.keyboard('1');
	await expect.poll(() => last('change')).toEqual(['change', '<p>1 2</p>']);
});

test('a click puts the caret there, whatever was selected when one left the text', async () => {
	draw({ text: '<p>one two</p>' });
	view.current!.focus();
	await userEvent.keyboard('{Control>}a{/Control}');
	document.body.appendChild(document.createElement('input')).focus();
	await userEvent.click(field(), { position: { x: 1, y: 9 }, force: true });
	await userEvent.keyboard('so ');
	expect(last('change')).toEqual(['change', '<p>so one two</p>']);
});

test('a text loses the keyboard to the next one, also if the browser tells only that one', async () => {
	draw({ text: '<p>one</p>' });
	const next = document.body.appendChild(document.createElement('input'));
	view.current!.focus();
	// Firefox does so after its own search.
	const hide = (event: Event) => event.stopImmediatePropagation();
	window.addEventListener('blur', hide, true);
	next.focus();
	window.removeEventListener('blur', hide, true);
	expect(last('blur')).toEqual(['blur', '<p>one</p>']);
	next.remove();
});

test('a click moves the keyboard before it selects the block, also if the browser tells that later', () => {
	draw({ text: '<p>one</p>' });
	view.current!.focus();
	const former = root;
	page = document.body.appendChild(document.createElement('div'));
	root = createRoot(page);
	draw({ text: '<p>two</p>' });
	page.addEventListener('click', () => log.push(['click']));
	// Firefox does so after its own search.
	const focused = vi.spyOn(document, 'activeElement', 'get').mockReturnValue(field());
	field().click();
	focused.mockRestore();
	expect(log).toEqual([['focus'], ['blur', '<p>one</p>'], ['focus'], ['click']]);
	former.unmount();
});

test('selected words stay while a dialog has the keyboard, whatever is cut or pasted there', async () => {
	draw({ text: '<p>one</p>' });
	view.current!.focus();
	await userEvent.keyboard('{Control>}ac{/Control}');
	document.body.appendChild(document.createElement('button')).focus();
	await userEvent.keyboard('{Control>}xv{/Control}');
	expect([last('change'), last('paste')]).toEqual([undefined, undefined]);
});

test('composed characters are followed and stay', async () => {
	draw({ text: '<p>a</p>' });
	view.current!.focus();
	await userEvent.keyboard('{End}');
	await compose('に', 'にほ', '日本');
	const changes = log.filter(([name]) => name === 'change').map(([, text]) => text);
	expect(changes).toEqual(['<p>aに</p>', '<p>aにほ</p>', '<p>a日本</p>']);
	expect(last('selection')).toEqual(['selection', 3, 3]);
	expect(log.filter(([name]) => name === 'key')).toEqual([]);
	await userEvent.keyboard('!');
	expect(last('change')).toEqual(['change', '<p>a日本!</p>']);
});

test('composition starts in an empty field and on an empty line', async () => {
	draw({ text: '' });
	view.current!.focus();
	await compose('か', '蚊');
	expect(last('change')).toEqual(['change', '<p>蚊</p>']);
	draw({ text: '<p>a<br></p>', eventCount: lastCount + 100, selection: { start: 2, end: 2 } });
	await compose('か', '蚊');
	expect(last('change')).toEqual(['change', '<p>a<br>蚊</p>']);
});

describe('keys', () => {
	test.each([
		['{Enter}', 13, 'ab'],
		['{Shift>}{Enter}{/Shift}', 13, 'ab'],
		['{Backspace}', 8, 'b'],
		['{Delete}', 46, 'a'],
		['{Control>}{Backspace}{/Control}', 8, 'b'],
		['@', 64, 'ab'],
		['{ArrowUp}', 38, 'ab'],
		['{Escape}', 27, 'ab'],
	])('%s is reported, and no handler can prevent what it does', async (keys, keyCode, text) => {
		draw({ text: '<p>ab</p>', selection: { start: 1, end: 1 } }, { triggerKeyCodes: ['@'] });
		view.current!.focus();
		await userEvent.keyboard(keys);
		expect(last('key')).toEqual(['key', keyCode, false]);
		expect(field().textContent).toBe(text);
	});

	test('Enter and trigger characters are never typed', async () => {
		draw({ text: '<p>ab</p>' }, { triggerKeyCodes: ['@', '+'] });
		view.current!.focus();
		await userEvent.keyboard('{Enter}@+');
		expect(field().textContent).toBe('ab');
	});

	test('Backspace and Delete are reported before they act', async () => {
		draw({ text: '<p>a<strong>b</strong>👍c</p>', selection: { start: 2, end: 2 } });
		view.current!.focus();
		await userEvent.keyboard('{Backspace}');
		expect(log.slice(-3)).toEqual([
			['key', 8, false],
			['change', '<p>a👍c</p>'],
			['selection', 1, 1],
		]);
		await userEvent.keyboard('{Delete}');
		expect(last('change')).toEqual(['change', '<p>ac</p>']);
		await userEvent.keyboard('{Delete}{Backspace}');
		expect(last('change')).toEqual(['change', '<p></p>']);
		await userEvent.keyboard('{Backspace}');
		expect(last('key')).toEqual(['key', 8, false]);
		await userEvent.keyboard('z');
		expect(last('change')).toEqual(['change', '<p>z</p>']);
	});
});

describe('in Safari', () => {
	const send = (event: Event) => field().dispatchEvent(event);
	const options = { bubbles: true, cancelable: true };
	function write(inputType: string, data: string): boolean {
		const edit = new InputEvent('beforeinput', { ...options, data });
		// Chromium's constructor drops the types that only Safari sends.
		return send(Object.defineProperty(edit, 'inputType', { value: inputType }));
	}

	test.each([
		['Backspace', 8, 0, { altKey: true }],
		['Delete', 46, 2, { shiftKey: true }],
	])('%s is reported where it finds nothing to delete', (key, keyCode, at, modifier) => {
		draw({ text: '<p>ab</p>', selection: { start: at, end: at } });
		field().focus();
		const press = (code: number, init = {}) =>
			send(new KeyboardEvent('keydown', { ...options, ...init, key, keyCode: code }));
		// The key that ends a composition comes after its end.
		press(229);
		// Shift+Delete cuts, and Alt+Backspace undoes in Windows.
		press(keyCode, modifier);
		expect(last('key')).toBeUndefined();
		press(keyCode);
		expect(last('key')).toEqual(['key', keyCode, false]);
	});

	test('keys that delete a word delete what is selected', () => {
		draw({ text: '<p>salt kelp</p>', selection: { start: 4, end: 9 } });
		field().focus();
		write('deleteContent', '');
		expect(field().textContent).toBe('salt');
	});

	test('what was composed comes as an edit of its own', () => {
		draw({ text: '<p>caffee</p>', selection: { start: 3, end: 6 } });
		field().focus();
		write('deleteByComposition', '');
		write('insertFromComposition', 'é');
		expect(last('change')).toEqual(['change', '<p>café</p>']);
		const link = (text: string) => `<p>a <a href="https://a.example">${text}</a></p>`;
		draw({ text: link('b'), eventCount: lastCount + 100, selection: { start: 2, end: 3 } });
		write('deleteByComposition', '');
		write('insertFromComposition', 'é');
		expect(last('change')).toEqual(['change', link('é')]);
	});

	test('dictated words come from the browser, as the edit neither has a name nor tells them', () => {
		draw({ text: '<p>ab</p>', selection: { start: 2, end: 2 } });
		field().focus();
		expect(write('', '')).toBe(true);
		getSelection()!.getRangeAt(0).insertNode(new Text(' c'));
		send(new InputEvent('input', options));
		expect(last('change')).toEqual(['change', '<p>ab c</p>']);
	});

	test('letters typed on a button stay out of the text that is still selected', () => {
		draw({ text: '<p>ab</p>', selection: { start: 0, end: 2 } });
		field().focus();
		const button = page.appendChild(document.createElement('button'));
		button.focus();
		expect(write('insertText', 'x')).toBe(false);
		expect(field().textContent).toBe('ab');
	});

	test('one writes on after a click on a button, which gets no focus on a Mac', () => {
		draw({ text: '' });
		field().focus();
		field().blur();
		write('insertText', ' ');
		write('insertText', 'c');
		expect(field().textContent).toBe(' c');
		field().blur();
		document.body.dispatchEvent(new KeyboardEvent('keydown', { key: 'k', metaKey: true }));
		expect(document.activeElement).toBe(field());
	});
});

describe('text from the editor', () => {
	test('stands only when it is newer than what the view has sent', async () => {
		draw({ text: '<p>a</p>' });
		view.current!.focus();
		await userEvent.keyboard('{End}b');
		draw({ text: '<p>old</p>', eventCount: lastCount });
		expect(field().textContent).toBe('ab');
		draw({ text: '<p>new</p>', eventCount: lastCount + 100, selection: { start: 1, end: 2 } });
		expect(field().textContent).toBe('new');
		const forced = lastCount + 100;
		await userEvent.keyboard('i');
		expect(last('change')).toEqual(['change', '<p>niw</p>']);
		expect(lastCount).toBeGreaterThan(forced);
		draw({ text: '<p>free</p>' });
		expect(field().textContent).toBe('free');
	});

	test.each([
		['android', 'new'],
		['ios', 'a'],
	] as const)('of an earlier commit in a task: %s shows "%s"', async (os, shown) => {
		setPlatform(os);
		draw({ text: '<p>a</p>' });
		draw({ text: '<p>new</p>' });
		draw({ text: '<p>ignored</p>', eventCount: 0 });
		await userEvent.click(field());
		expect(field().textContent).toBe(shown);
		draw({ text: '<p>last</p>' });
		await expect.poll(() => field().textContent).toBe('last');
	});

	test('comes for the caret where it was, and leaves one that was just put elsewhere', () => {
		draw({ text: '<p>one two</p>', selection: { start: 0, end: 0 } });
		view.current!.focus();
		getSelection()!.collapse(field().firstChild, 5);
		draw({ text: '<p>one two!</p>', eventCount: 1, selection: { start: 0, end: 0 } });
		expect(last('selection')).toEqual(['selection', 5, 5]);
		expect(getSelection()!.focusOffset).toBe(5);
	});

	test('leaves the page alone when it says the same in other words', async () => {
		draw({ text: '<p>a&#38;b</p>' });
		const node = field().firstChild;
		draw({ text: '<p>a&amp;b</p>' });
		expect(field().firstChild).toBe(node);
	});

	test.each([
		['a<br><br>', 3, 'a<br><br>x'],
		['a<br>', 0, 'xa<br>'],
		['a<br>', 1, 'ax<br>'],
	] as const)('puts the caret into %s at %i', async (text, position, typed) => {
		draw({ text: `<p>${text}</p>`, selection: { start: position, end: position } });
		view.current!.focus();
		await userEvent.keyboard('x');
		expect(last('change')).toEqual(['change', `<p>${typed}</p>`]);
	});

	test('acts on nothing in the page, and comes back letter for letter', async () => {
		const text = [
			'<img onerror="ran()" src="x"><svg onload="ran()"><script>ran()</script></svg>',
			'<iframe srcdoc="<script>parent.ran()</script>"></iframe><iframe src="javascript:parent.ran()">\n</iframe>',
			'<base href="https://evil.test/"><meta http-equiv="refresh" content="0;url=https://evil.test/">',
			'<style>* {\n\tcolor: red !important }</style><link rel="stylesheet" href="data:text/css,*{color:red!important}">',
			'<noscript><p title="</noscript><img src=x onerror=ran()>"></p></noscript>',
			'<span data-rich-text-object="<img src=x onerror=ran()>" data-rich-text-added="">kept</span>',
			'<img name="createElement" src="x"><form name="querySelector">form</form>',
			'<b style="position:fixed;inset:0;z-index:9">over the page</b>',
			'<button interestfor="above">hovered</button><b id="above" class="above" popover="auto">above the page</b>',
			'<a contenteditable="false" href="javascript:ran()">one</a>',
			'<a href="#away" contenteditable="false">two</a>',
			'<form action="javascript:ran()"><button formaction="#away">three</button></form> end',
		].join('');
		const ran = vi.fn<() => void>();
		vi.stubGlobal('ran', ran);
		const look = () => getComputedStyle(document.body).color;
		const [color, address] = [look(), document.baseURI];
		draw({ text: `<p>${text}</p>` });
		for (const name of ['one', 'two', 'three']) {
			const target = [...field().querySelectorAll('a,button')].find(
				(one) => one.textContent === name,
			);
			(target as HTMLElement).click();
		}
		view.current!.focus();
		await userEvent.keyboard('{Control>}{End}{/Control}b');
		const [, written] = last('change')!;
		const spelled = Object.assign(document.createElement('template'), { innerHTML: text });
		expect(written).toBe(`<p>${spelled.innerHTML}b</p>`);
		expect(field().contains(document.elementFromPoint(200, 600))).toBe(false);
		expect(() => field().querySelector<HTMLElement>('.above')!.showPopover()).toThrow('popover');
		expect('above' in window).toBe(false);
		expect(document.createElement).toBeTypeOf('function');
		expect(document.querySelector).toBeTypeOf('function');
		expect([look(), document.baseURI]).toEqual([color, address]);
		expect(ran).not.toHaveBeenCalled();
	});
});

describe('formats of typed text', () => {
	test.each([
		[
			'plain text in bold text',
			'<strong>ab</strong>',
			1,
			[],
			'<strong>a</strong>x<strong>b</strong>',
		],
		['bold text in plain text', 'ab', 1, ['bold'], 'a<strong>x</strong>b'],
		['bold text at its end', '<strong>ab</strong>', 2, ['bold'], '<strong>abx</strong>'],
		['text at the end of a link', '<a href="y">ab</a>', 2, [], '<a href="y">ab</a>x'],
		['text in a link', '<a href="y">ab</a>', 1, [], '<a href="y">axb</a>'],
		[
			'italic text in bold and italic text',
			'<strong>a<em>bc</em></strong>',
			2,
			['italic'],
			'<strong>a<em>b</em></strong><em>x</em><strong><em>c</em></strong>',
		],
	] as const)('%s', async (_, html, position, activeFormats, expected) => {
		const selection = { start: position, end: position };
		draw({ text: `<p>${html}</p>`, selection }, { activeFormats: [...activeFormats] });
		view.current!.focus();
		await userEvent.keyboard('x');
		expect(last('change')).toEqual(['change', `<p>${expected}</p>`]);
	});

	test('composed characters take them too', async () => {
		draw({ text: '<p>ab</p>', selection: { start: 1, end: 1 } }, { activeFormats: ['bold'] });
		view.current!.focus();
		await compose('か', '蚊');
		expect(last('change')).toEqual(['change', '<p>a<strong>蚊</strong>b</p>']);
		await userEvent.keyboard('x');
		expect(last('change')).toEqual(['change', '<p>a<strong>蚊x</strong>b</p>']);
	});

	test('a mark colour holds until it is taken back', async () => {
		draw({ text: '<p></p>' });
		view.current!.focus();
		view.current!.onMarkFormatting('#cf2e2e');
		await userEvent.keyboard('ab');
		view.current!.onRemoveMarkFormatting();
		draw({ text: '<p></p>' }, { activeFormats: [] });
		await userEvent.keyboard('c');
		expect(last('change')).toEqual([
			'change',
			'<p><mark style="background-color:rgba(0, 0, 0, 0);color:#cf2e2e" class="has-inline-color">ab</mark>c</p>',
		]);
	});
});

test('a paste is reported and not done, and copied text keeps its formats', async () => {
	draw({ text: '<p>a<strong>bc</strong></p>' });
	view.current!.focus();
	await moveTo(1);
	await userEvent.keyboard('{Shift>}{ArrowRight}{/Shift}');
	expect(last('selection')).toEqual(['selection', 1, 2]);
	await userEvent.copy();
	await userEvent.paste();
	expect(last('paste')).toEqual([
		'paste',
		{ pastedText: 'b', pastedHtml: '<strong>b</strong>', files: [] },
	]);
	expect(last('change')).toBeUndefined();
	await userEvent.cut();
	expect(last('change')).toEqual(['change', '<p>a<strong>c</strong></p>']);
});

test('undoing, formatting and dropping are left to the editor', async () => {
	draw({ text: '<p>ab</p>' });
	view.current!.focus();
	await userEvent.keyboard('{End}c{Control>}zb{/Control}');
	expect(field().innerHTML).toBe('abc');
});

test('the size follows the content and not the room it has', async () => {
	draw({ text: '<p>a</p>' }, { style: { minHeight: 300 } });
	await expect.poll(() => sizes.length).toBe(1);
	const { width, height } = sizes[0]!;
	expect(width).toBe(300);
	expect(height).toBeLessThan(40);
	draw({ text: '<p>a<br>b<br></p>' }, { style: { minHeight: 300 } });
	await expect.poll(() => sizes.at(-1)).toEqual({ width, height: 3 * height });
});

test('the view has no height but the one that it is given', async () => {
	draw({ text: '<p>a</p>' });
	expect(page.offsetHeight).toBe(0);
	await expect.poll(() => sizes.length).toBe(1);
	draw({ text: '<p>a</p>' }, { style: { padding: 10, minHeight: 20 } });
	expect(page.offsetHeight).toBe(20);
	await expect.poll(() => sizes.at(-1)!.height).toBe(sizes[0]!.height + 20);
});

test('a style takes no colour from the text, as it would on a phone', () => {
	draw({ text: '<p>ab</p>' }, { color: 'rgb(1, 2, 3)', style: { color: undefined } });
	expect(getComputedStyle(field()).color).toBe('rgb(1, 2, 3)');
});
