import { act, useLayoutEffect, useState } from 'react';
import { createRoot } from 'react-dom/client';
import { afterEach, beforeAll, beforeEach, expect, it } from 'vitest';
import { userEvent } from 'vitest/browser';
import { toggleFormat } from '../formats/apply-format';
import { create as createValue } from '../create';
import { toHTMLString } from '../html/to-html-string';
import { bold, registerCommonFormats } from '../testing/marked';
import { createRandom, randomValue } from '../testing/random-value';
import {
	__unstableToDom as toDom,
	__unstableUseRichText as useRichText,
	create,
	useAnchor,
	useAnchorRef,
} from './index';
import type { RichText } from './use-rich-text';

let root: ReturnType<typeof createRoot>;
/** The state of the editor after its last rendering. */
let shown: {
	html: string;
	editor: RichText;
	anchor: ReturnType<typeof useAnchor>;
	oldAnchor: ReturnType<typeof useAnchorRef>;
};

const box = () => document.querySelector<HTMLElement>('[role=textbox]')!;
const boxRef = {
	get current() {
		return box();
	},
};

function Editor({ initial, placeholder }: { initial: string; placeholder?: string | undefined }) {
	const [html, setHTML] = useState(initial);
	const [selection, setSelection] = useState<[start?: number, end?: number]>([]);
	const [element, setElement] = useState<HTMLElement | null>(null);
	const editor = useRichText({
		value: html,
		selectionStart: selection[0],
		selectionEnd: selection[1],
		placeholder,
		onSelectionChange: (start, end) => setSelection([start, end]),
		onChange: setHTML,
	});
	const anchor = useAnchor({
		editableContentElement: element,
		settings: { tagName: 'strong' },
	});
	const oldAnchor = useAnchorRef({
		ref: boxRef,
		value: editor.value,
		settings: { tagName: 'strong', name: 'core/bold' },
	});
	useLayoutEffect(() => {
		shown = { html, editor, anchor, oldAnchor };
	});
	return (
		<div ref={setElement}>
			<div
				role="textbox"
				className="rich-text"
				contentEditable
				suppressContentEditableWarning
				ref={editor.ref}
			/>
		</div>
	);
}

const draw = (initial: string, placeholder?: string) =>
	act(async () => root.render(<Editor initial={initial} placeholder={placeholder} />));
const press = (keys: string) => act(async () => userEvent.keyboard(keys));

async function select(start: number, end = start) {
	await act(async () => {
		box().focus();
		toDom({ element: box(), value: { ...shown.editor.getValue(), start, end } });
		await new Promise((resolve) => setTimeout(resolve, 20));
	});
}

beforeAll(registerCommonFormats);

beforeEach(() => {
	(globalThis as { IS_REACT_ACT_ENVIRONMENT?: boolean }).IS_REACT_ACT_ENVIRONMENT = true;
	root = createRoot(document.body.appendChild(document.createElement('div')));
});

afterEach(async () => {
	await act(async () => root.unmount());
	document.body.replaceChildren();
});

it('types, breaks lines and deletes', async () => {
	await draw('');
	await act(async () => userEvent.click(box()));
	await press('one{Enter}two  three');
	expect(shown.html).toBe('one<br>two  three');
	await press('{Backspace}{Backspace}{ArrowLeft}{Delete}');
	expect(shown.html).toBe('one<br>two  th');
	expect(shown.editor.value).toMatchObject({ start: 11, end: 11 });
});

it('types in the formats that are active at the caret', async () => {
	await draw('a<strong>b</strong>c');
	await select(1);
	await press('x');
	expect(shown.html).toBe('ax<strong>b</strong>c');
	await press('{ArrowRight}y');
	expect(shown.html).toBe('ax<strong>yb</strong>c');
	await act(async () => shown.editor.onChange(toggleFormat(shown.editor.getValue(), bold)));
	expect(shown.html).toBe('axybc');
	await act(async () => shown.editor.onChange(toggleFormat(shown.editor.getValue(), bold)));
	await press('z');
	expect(shown.html).toBe('axy<strong>z</strong>bc');
});

it('shades the format that typed text will carry', async () => {
	await draw('a<strong style="color: rgb(1, 2, 3)">bc</strong>d');
	const shade = () => getComputedStyle(box().querySelector('strong')!).backgroundColor;
	await select(2);
	expect(shade()).toBe('rgba(1, 2, 3, 0.2)');
	await press('x');
	expect(shade()).toBe('rgba(1, 2, 3, 0.2)');
	await select(0);
	expect(shade()).toBe('rgba(0, 0, 0, 0)');
});

it('types in place of a selection, none of whose formats stay behind', async () => {
	await draw('a<strong>bc</strong>d');
	await select(1, 3);
	await press('{Backspace}');
	expect(shown.html).toBe('ad');
	await press('x');
	expect(shown.html).toBe('axd');
});

it('copies, cuts and pastes', async () => {
	await draw('a<strong>bc</strong>d');
	await select(0, 2);
	const clipboardData = new DataTransfer();
	const send = (type: string) =>
		act(async () =>
			box().dispatchEvent(
				new ClipboardEvent(type, { clipboardData, bubbles: true, cancelable: true }),
			),
		);
	await send('cut');
	expect(clipboardData.getData('text/html')).toBe('a<strong>b</strong>');
	expect(shown.html).toBe('<strong>c</strong>d');
	await send('paste');
	expect(shown.html).toBe('ab<strong>c</strong>d');
});

it('shows a placeholder only without text', async () => {
	await draw('', 'Write');
	expect(box().textContent).toBe('Write');
	await act(async () => userEvent.click(box()));
	await press('a');
	expect(box().textContent).toBe('a');
	await press('{Backspace}');
	expect([box().textContent, shown.html]).toEqual(['Write', '']);
});

it('anchors at the element of the active format, or at the selection', async () => {
	await draw('a<strong>bc</strong>');
	await select(2);
	await act(async () => box().focus());
	expect((shown.anchor as Element).textContent).toBe('bc');
	expect(shown.oldAnchor).toBe(shown.anchor);
	await select(0);
	expect(shown.anchor).toMatchObject({ contextElement: expect.any(HTMLElement) });
	expect(shown.oldAnchor).toBeInstanceOf(Range);
});

it('reads from an element what it wrote into it', () => {
	const element = document.body.appendChild(document.createElement('div'));
	element.contentEditable = 'true';
	element.focus();
	for (let seed = 1; seed <= 150; seed++) {
		const random = createRandom(seed);
		const value = randomValue(random);
		const start = random(value.text.length + 1);
		const end = start + random(value.text.length + 1 - start);
		toDom({ element, value: { ...value, start, end } });
		const range = getSelection()!.getRangeAt(0);
		expect(create({ element, range, __unstableIsEditableTree: true }), `seed ${seed}`).toEqual({
			...value,
			start,
			end,
		});
	}
});

it('runs nothing that stands in the text, and keeps it', () => {
	const element = document.body.appendChild(document.createElement('div'));
	const saved = [
		'<em onclick="a()" data-rich-text-added="">b</em><img src="x" onerror="c()">',
		'<iframe src="about:blank"></iframe><a href="javascript:d()" contenteditable="false">e</a>',
	].join('');
	toDom({ element, value: createValue({ html: saved }) });
	expect(element.querySelector('[onclick],[onerror],[href],iframe')).toBeNull();
	const value = create({ element, __unstableIsEditableTree: true });
	expect(toHTMLString({ value })).toBe(saved);
});
