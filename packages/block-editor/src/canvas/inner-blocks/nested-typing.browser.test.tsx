/*
 * Types into paragraphs inside nested boxes in a mounted editor and compares the saved markup. The
 * cases cover splitting and merging across box borders, typing on after undo, and an empty box
 * that has no text to type into. Typing an "x" or "d" after the keys under test shows where the
 * caret ended up.
 */
import { store } from '../../store';
import { dispatch, select } from '@veltrane/data';
import { mountEditor } from '@veltrane/preview/testing/mount-editor';
import { tapAfter } from '@veltrane/preview/testing/tap';
import { beforeAll, expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { addBoxBlock, box, paragraph } from '../../testing';

beforeAll(() => addBoxBlock());

const post = (...blocks: string[]) => blocks.join('\n\n');

// Each case gives its name, the markup, the text after which to tap, the keys, and the expected
// markup. In the second one, two Backspaces lift "One" out of both boxes and the third joins it to
// "Two", so that "x" lands at the seam: "TwoxOne".
test.each<[string, string, string, string, string]>([
	[
		'Enter in a box in a box',
		post(box({}, box({}, paragraph('One'), paragraph('Two')))),
		'On',
		'{Enter}x',
		post(box({}, box({}, paragraph('On'), paragraph('xe'), paragraph('Two')))),
	],
	[
		'Backspace leads out of it, a level at a time, into the text before',
		post(paragraph('Two'), box({}, box({}, paragraph('One'), paragraph('End')))),
		'One',
		'{Home}{Backspace}{Backspace}{Backspace}x',
		post(paragraph('TwoxOne'), box({}, box({}, paragraph('End')))),
	],
	[
		'Delete brings up what stands deeper, a level at a time',
		post(paragraph('One'), box({}, box({}, paragraph('Two'), paragraph('End')))),
		'One',
		'{Delete}{Delete}{Delete}x',
		post(paragraph('OnexTwo'), box({}, paragraph('End'))),
	],
])('%s', async (_name, html, tapped, keys, expected) => {
	const { page: screen, savedHtml } = await mountEditor({ html });
	// Waits until both texts are drawn, in either order, since the cases differ in which comes
	// first.
	await expect.poll(() => screen.textContent).toMatch(/One.*Two|Two.*One/);
	await tapAfter(tapped);
	await userEvent.keyboard(keys);
	await expect.poll(savedHtml).toBe(expected);
});

test('whoever undoes in a box goes on writing there', async () => {
	const { host, savedHtml } = await mountEditor({ html: box({}, paragraph('One')) });
	await tapAfter('One');
	await userEvent.keyboard('ab{Enter}c');
	const html = savedHtml;
	// Each undo has to arrive at exactly these paragraphs: the first takes back the "c", the
	// second the new paragraph.
	const undo = async (...texts: string[]) => {
		host.emit('onUndoPressed');
		await expect.poll(html).toBe(box({}, ...texts.map(paragraph)));
	};
	await undo('Oneab', '');
	await undo('Oneab');
	// Typed without another tap, so it only arrives if undo has put the caret back behind "Oneab".
	await userEvent.keyboard('d');
	await expect.poll(html).toBe(box({}, paragraph('Oneabd')));
});

test('an empty box that is selected takes no keys, until a tap has made a text for them', async () => {
	const { savedHtml } = await mountEditor({ html: '<!-- vt:test/box /-->' });
	const appender = page.getByRole('button', { name: 'Add paragraph block' }).first();
	await expect.element(page.getByText('Start writing…')).toBeVisible();
	dispatch(store).selectBlock(select(store).getBlockOrder()[0]!);
	await expect.element(page.getByTestId('block-outline')).toBeVisible();
	// With the box selected, the focus is on nothing editable.
	expect((document.activeElement as HTMLElement).isContentEditable).toBe(false);
	await userEvent.click(appender);
	await userEvent.keyboard('One');
	await expect.poll(savedHtml).toBe(box({}, paragraph('One')));
});
