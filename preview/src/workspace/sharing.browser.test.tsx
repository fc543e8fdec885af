import type { Block } from '@veltrane/blocks';
import { store as coreStore } from '@veltrane/core-data';
import { dispatch } from '@veltrane/data';
import { store as editorStore } from '@veltrane/editor/browser';
import { Platform } from 'react-native';
import { expect, onTestFinished, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { text } from '../host/site/rest/records';
import { everyBlock } from '../posts/every-block';
import { compose } from '../testing/keyboard';
import { addPost, button, control, open, press, site } from './scene';

const PAGE = {
	__experimentalEnableSync: true,
	__experimentalCollaborativeEditingSecret: 'quay',
	// The test server changes every dynamic import into a call of this function, so the new tab needs it too.
	__vitest_browser_runner__: { wrapDynamicImport: (load: () => unknown) => load() },
};

/** Opens a browser tab with an editor of its own. Returns functions that read and write the text there. */
async function openTab() {
	const tab = window.open('')!;
	onTestFinished(() => tab.close());
	const { document } = tab;
	// This gives the document an address, without which it couldn't load anything.
	document.open();
	document.write('<!doctype html><body>');
	document.close();
	Object.assign(tab, PAGE);
	const script = document.createElement('script');
	script.type = 'module';
	script.src = new URL('./tab.tsx', import.meta.url).href;
	await new Promise((resolve, reject) => {
		script.onload = resolve;
		script.onerror = reject;
		document.head.append(script);
	});

	const find = () =>
		document.querySelector<HTMLElement>('.is-root-container [contenteditable="true"]');
	await expect.poll(find).not.toBeNull();
	return {
		read: () => find()?.textContent,
		/** Puts the caret after a text and types there, letter by letter. */
		async write(after: string, words: string) {
			const selection = tab.getSelection()!;
			find()!.focus();
			for (const [index, letter] of [...words].entries()) {
				// The caret is set anew for each letter, right before the letter is typed. So no change from
				// the other tab can move it in between.
				const known = after + words.slice(0, index);
				selection.collapse(find(), 0);
				for (let left = find()!.textContent.indexOf(known) + known.length; left > 0; left--) {
					selection.modify('move', 'forward', 'character');
				}
				document.execCommand('insertText', false, letter);
				// Between two letters, the other tab can write.
				await new Promise((next) => tab.setTimeout(next));
			}
		},
	};
}

/**
 * The time limit is longer than usual: in other tests, the editor is loaded before the time begins, but this
 * test loads two editors itself.
 */
const timeout = 240_000;

test(
	'two people write in one paragraph at once, each on a page of their own',
	{ timeout },
	async () => {
		const [ann, ben] = await Promise.all([openTab(), openTab()]);
		await ann.write('still.', ' So are we.');
		await expect.poll(ben.read).toBe('The boats are still. So are we.');
		await Promise.all([ann.write('', 'Good morning! '), ben.write('we.', ' Nobody is awake.')]);
		const all = 'Good morning! The boats are still. So are we. Nobody is awake.';
		await expect.poll(() => [ann.read(), ben.read()]).toEqual([all, all]);
	},
);

const paragraph = (words: string) =>
	`<!-- vt:paragraph -->\n<p>${words}</p>\n<!-- /vt:paragraph -->`;

const ONLY_AT_DESKS = `<!-- vt:table -->
<figure class="vt-block-table"><table><thead><tr><th>Fish</th></tr></thead><tbody><tr><td>Herring</td></tr></tbody></table><figcaption class="vt-element-caption">At noon</figcaption></figure>
<!-- /vt:table -->

<!-- vt:code -->
<pre class="vt-block-code"><code>ebb()
  .then(flood)</code></pre>
<!-- /vt:code -->

<!-- vt:html -->
<b>Ebb</b>
<!-- /vt:html -->

<!-- vt:text-columns -->
<div class="vt-block-text-columns alignundefined columns-2"><div class="vt-block-column"><p>Port</p></div><div class="vt-block-column"><p>Starboard</p></div></div>
<!-- /vt:text-columns -->`;

/** Types into each text of a post, and returns what the site has after a save. */
async function fillIn(id: number): Promise<string> {
	addPost(id, { content: text(`${everyBlock}\n\n${ONLY_AT_DESKS}`) });
	const { registry, leave } = await open(id);
	const fields = () => [
		...document.querySelectorAll<HTMLElement>(
			'.is-root-container :is([contenteditable="true"], input, textarea)',
		),
	];
	for (let index = 0; index < fields().length; index++) {
		fields()[index]!.focus();
		await userEvent.keyboard(`{Control>}{Home}{/Control}${index}`);
	}
	await registry.dispatch(editorStore).savePost();
	leave();
	return (site.find('posts', id) as unknown as { content: { raw: string } }).content.raw;
}

test('the site gets each text of a shared post as it was typed, such as those in a table', async () => {
	const alone = await fillIn(301);
	Object.assign(globalThis, { __experimentalEnableSync: true });
	onTestFinished(() => void Reflect.deleteProperty(globalThis, '__experimentalEnableSync'));
	expect((await fillIn(302)).split('\n')).toEqual(alone.split('\n'));
});

/** Changes the only block of a post as somebody else does. */
async function change(id: number, block: Block, attributes: object): Promise<void> {
	const changed = { ...block, attributes: { ...block.attributes, ...attributes } };
	const edits = { blocks: [changed], selection: undefined };
	await dispatch(coreStore).editEntityRecord('postType', 'post', id, edits);
	await new Promise(requestAnimationFrame);
}

test.each(['ios', 'android'] as const)(
	'a word is composed whole while somebody else writes in the same paragraph (%s)',
	async (os) => {
		vi.spyOn(Platform, 'OS', 'get').mockReturnValue(os);
		const id = addPost(os === 'ios' ? 303 : 304, { content: text(paragraph('Ebb and flood')) });
		const { blocks } = await open(id);
		const field = document.querySelector<HTMLElement>('.is-root-container [contenteditable]')!;
		field.focus();
		await userEvent.keyboard('{Home}{ArrowRight>3/}');
		let count = 0;
		/** Adds a letter at the start or the end of the paragraph, as somebody else does. */
		async function write() {
			const [block] = blocks.getBlocks();
			const former = String(block!.attributes.content);
			await change(id, block!, { content: count++ % 2 ? `${former})` : `(${former}` });
		}
		await compose('に', write, 'にh', write, 'にほ', write, 'にほn', write, '日本', write);
		await userEvent.keyboard('!');
		await expect.poll(() => field.textContent).toBe('(((Ebb日本! and flood))');
		expect(String(blocks.getBlocks()[0]!.attributes.content)).toBe(field.textContent);
	},
);

interface Row {
	cells: object[];
}

test('a cell of a table gets what is typed and composed in it while others insert and delete rows and columns', async () => {
	const rows = ['Mon', 'Tue'].map((day) => `<tr><td>${day}</td><td>0</td></tr>`).join('');
	const content = `<!-- vt:table -->
<figure class="vt-block-table"><table><tbody>${rows}</tbody></table></figure>
<!-- /vt:table -->`;
	const id = addPost(305, { content: text(content) });
	const { blocks } = await open(id);
	const empty = { content: '', tag: 'td' };
	/** Changes the rows as somebody else does. */
	const edit = (act: (rows: Row[]) => Row[]) => () => {
		const [block] = blocks.getBlocks();
		return change(id, block!, { body: act(block!.attributes.body as Row[]) });
	};
	const addRow = edit((rows) => [{ cells: rows[0]!.cells.map(() => empty) }, ...rows]);
	const dropRow = edit((rows) => rows.slice(1));
	const addColumn = edit((rows) => rows.map(({ cells }) => ({ cells: [empty, ...cells] })));
	const dropColumn = edit((rows) => rows.map(({ cells }) => ({ cells: cells.slice(1) })));
	const read = () =>
		[...document.querySelectorAll('.is-root-container td')].map((cell) => cell.textContent);

	document.querySelectorAll<HTMLElement>('.is-root-container td [contenteditable]')[3]!.focus();
	await userEvent.keyboard('{End}1');
	await addRow();
	await userEvent.keyboard('2');
	await addColumn();
	await compose('に', addRow, 'にh', dropColumn, 'にほ', dropRow, '日本');
	await userEvent.keyboard('3');
	await dropRow();
	await userEvent.keyboard('4');
	await expect.poll(read).toEqual(['Mon', '0', 'Tue', '012日本34']);
	await press(button('Edit table'));
	await addRow();
	await press(control('menuitem', 'Delete row'));
	await expect.poll(read).toEqual(['', '', 'Mon', '0']);
	await userEvent.click(document.querySelectorAll('.is-root-container td [contenteditable]')[3]!);
	await edit((rows) => rows.slice(0, 1))();
	await userEvent.keyboard('Ebb');
	await expect.poll(() => `${blocks.getBlocks()[1]?.attributes.content}`).toBe('Ebb');
});

test('markup is typed in its place while somebody else writes in the same block', async () => {
	const id = addPost(306, { content: text('<!-- vt:html -->\n<b>Ebb</b>\n<!-- /vt:html -->') });
	const { blocks } = await open(id);
	const field = () => document.querySelector<HTMLElement>('.is-root-container textarea');
	await expect.poll(field).not.toBeNull();
	field()!.focus();
	await userEvent.keyboard('{Control>}{Home}{/Control}{ArrowRight>3/}o');
	const [block] = blocks.getBlocks();
	await change(id, block!, { content: `<hr>${block!.attributes.content}` });
	await userEvent.keyboard('n');
	expect(blocks.getBlocks()[0]!.attributes.content).toBe('<hr><b>onEbb</b>');
});
