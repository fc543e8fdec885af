import { expect, onTestFinished, test } from 'vitest';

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
