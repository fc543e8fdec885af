import { store } from '@veltrane/block-editor/store';
import { dispatch } from '@veltrane/data';
import { mountEditor } from '@veltrane/preview/testing/mount-editor';
import { tapAfter } from '@veltrane/preview/testing/tap';
import { expect, onTestFinished, test } from 'vitest';
import { userEvent } from 'vitest/browser';

const heading = (text: string) =>
	`<!-- vt:heading -->\n<h2 class="vt-block-heading">${text}</h2>\n<!-- /vt:heading -->`;

test('no two headings get one anchor, whether they come together or are typed', async () => {
	const { savedHtml } = await mountEditor({
		html: ['Tide', 'Ebb', 'Ebb!'].map(heading).join('\n\n'),
	});
	await tapAfter('Tide');
	dispatch(store).updateSettings({ generateAnchors: true });
	onTestFinished(() => void dispatch(store).updateSettings({ generateAnchors: false }));
	const readAnchors = async () => (await savedHtml()).match(/(?<= id=")[^"]*/g);

	await userEvent.keyboard('?');
	expect(await readAnchors()).toEqual(['tide', 'ebb', 'ebb-1']);
	await tapAfter('Ebb!');
	await userEvent.keyboard('{Backspace>4/}Tide');
	expect(await readAnchors()).toEqual(['tide', 'ebb', 'tide-1']);
});

test('a heading that is far from the screen keeps its anchor to itself', async () => {
	const lines = Array(200).fill('<!-- vt:paragraph -->\n<p>Line</p>\n<!-- /vt:paragraph -->');
	const far = heading('Tide').replace('">', '" id="tide">');
	const { savedHtml } = await mountEditor({
		html: [heading('Tid'), ...lines, far].join('\n\n'),
	});
	await tapAfter('Tid');
	dispatch(store).updateSettings({ generateAnchors: true });
	onTestFinished(() => void dispatch(store).updateSettings({ generateAnchors: false }));
	await userEvent.keyboard('e');
	expect((await savedHtml()).match(/(?<= id=")[^"]*/g)).toEqual(['tide-1', 'tide']);
});
