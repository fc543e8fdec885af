import { expect, test, vi } from 'vitest';
import { CarefulHost, type PostRecord, type Version } from './careful-host';

/** An editor whose answers are given by hand, as they may be late. */
const editor = vi.hoisted(() => ({
	answers: {} as Record<string, Function>,
	events: [] as string[],
}));
vi.mock('@veltrane/phone', () => ({
	host: {
		answer: (answers: typeof editor.answers) => (editor.answers = answers),
		send: (name: string) => editor.events.push(name),
	},
	mount() {},
}));

test('a letter that was typed just before the text of a desk arrives does not replace that text', async () => {
	const opened: Version = { html: 'One', title: '', version: 1 };
	let post = opened;
	const find = async () => undefined;
	const store = vi.fn<() => Promise<number>>(async () => 3);
	const disk: { post?: PostRecord } = {};
	const app = new CarefulHost({ load: async () => post, find, store }, disk, () => {});
	await app.open();
	editor.answers.editorDidMount!();
	await vi.waitFor(() => expect(disk.post).toMatchObject({ ...opened, isStored: true }));

	app.ask();
	post = { html: 'One from a desk', title: '', version: 2 };
	await app.compare();
	expect(editor.events).toEqual(['requestGetHtml', 'requestGetHtml']);
	editor.answers.provideToNative_Html!('One', '', false);
	editor.answers.provideToNative_Html!('One.', '', true);
	await vi.waitFor(() => expect(app.question).toEqual(post));
	expect(store).not.toHaveBeenCalled();
	expect(disk.post).toMatchObject({ html: 'One.', version: 1, isStored: false });
});
