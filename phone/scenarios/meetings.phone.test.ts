/**
 * Combinations of two features that once led to a fault. Most of these faults were found by the random
 * sessions.
 */
import {
	block,
	bundled,
	device,
	expect,
	field,
	fill,
	find,
	findAll,
	focused,
	focusedView,
	handOver,
	host,
	isInReach,
	open,
	paragraphs,
	paste,
	postOf,
	savedHtml,
	scenario,
	scroll,
	tap,
	tapInto,
	type,
	wait,
} from '@veltrane/phone';

device.manners = ['tellsFocusTwice'];

const asBlocks = { initialHtmlModeEnabled: false };

/**
 * Waits until the editor has dealt with the message. Scenarios that must act sooner, or send
 * several messages in a row, call host.send themselves.
 */
async function send(name: 'toggleHTMLMode' | 'onUndoPressed' | 'onRedoPressed') {
	host.send(name);
	await wait(1500);
}

scenario('gives the keyboard to the second text of a block that is tapped there', async () => {
	const quote = '<blockquote><p>Said</p><cite>Who</cite></blockquote>';
	await open(block('pullquote', `<figure class="vt-block-pullquote">${quote}</figure>`));
	await tap(field('Who').view);
	expect(focused().text).toBe('Who');
});

scenario('undoes back to the post as it was opened, without what its views filled in', async () => {
	const link = '<a href="https://site.example/a.pdf"';
	// This link has no text in the HTML, but its view shows "Download". That filled-in label must
	// neither be undone nor count as a change of the post.
	const button = `${link} class="vt-block-file__button vt-element-button" download></a>`;
	const html = postOf(
		paragraphs('One'),
		block('file', `<div class="vt-block-file"><a>Tides</a>${button}</div>`, {
			href: 'https://site.example/a.pdf',
		}),
	);
	await open(html);
	await tapInto('One');
	await type('!');
	await send('onUndoPressed');
	expect(field('Download').text).toBe('Download');
	expect(await handOver()).toMatchObject({ html, changed: false });
});

scenario('pastes no link into the link that a button is', async () => {
	const buttons = (label: string) => {
		const link = `<a class="vt-block-button__link vt-element-button">${label}</a>`;
		const button = block('button', `<div class="vt-block-button">${link}</div>`);
		return block('buttons', `<div class="vt-block-buttons">${button}</div>`);
	};
	await open(buttons('Go'));
	// Selects the whole label, from 0 to 2, so the pasted address replaces "Go". An address pasted
	// over a selection could otherwise turn it into a link, which can't stand inside the button's
	// own link.
	await tapInto('Go', 0, 2);
	await paste('https://site.example');
	await paste(', on', '<a href="https://other.example">, <b>on</b></a>');
	// Of the second paste, the link is dropped while its text stays, and the b element becomes
	// strong.
	expect(await savedHtml()).toBe(buttons('https://site.example, <strong>on</strong>'));
});

scenario('leaves the HTML view while its keyboard is up', async () => {
	await open(paragraphs('One'), { initialHtmlModeEnabled: true });
	await tap('html-view-content');
	// Keeps the input from before the switch, because the text is filled in after the host has
	// asked to leave the view.
	const input = find('html-view-content');
	device.lag = () => 60;
	host.send('toggleHTMLMode');
	// Much shorter than the wait in send, so the last text arrives soon after the toggle and must
	// still reach the blocks.
	await wait(80);
	await fill(input, paragraphs('One, two'));
	await wait(1500);
	expect(field('One, two').text).toBe('One, two');
	expect(await savedHtml()).toBe(paragraphs('One, two'));
});

scenario('comes back from the HTML to the text that one was writing', async () => {
	const texts = Array.from({ length: 200 }, (_, at) => `Text ${at}`);
	await open(paragraphs(...texts), asBlocks);
	await scroll(find('block-list'), Infinity);
	await tapInto('Text 198', 2);
	const replaceBy = async (...typed: string[]) => {
		await send('toggleHTMLMode');
		await fill(find('html-view-content'), paragraphs(...typed));
		await send('toggleHTMLMode');
	};
	// The new paragraph moves "Text 198" from index 198 to 199. The caret has to follow the text
	// and keep its offset 2, not stay at the old index.
	await replaceBy('New', ...texts);
	const { text, selection, view } = focused();
	expect([text, selection.start]).toEqual(['Text 198', 2]);
	expect(isInReach(view)).toBe(true);

	// Only "Text 0" to "Text 99" remain, so the text that had the focus is gone and no other field
	// may take it.
	await replaceBy(...texts.slice(0, 100));
	expect(focusedView()?.tag).toBeUndefined();
	expect(await savedHtml()).toBe(paragraphs(...texts.slice(0, 100)));
});

scenario('comes back from the HTML to the title that one was writing', async () => {
	await open(paragraphs('One'), asBlocks);
	await tapInto('Title', 2);
	await send('toggleHTMLMode');
	await send('toggleHTMLMode');
	expect(focused().text).toBe('Title');
});

scenario('has nothing to undo where the host gives what is there already', async () => {
	await open(paragraphs('One', 'Two'), asBlocks);
	const { select } = bundled<{
		select: (name: string) => { getBlockOrder: () => string[] };
	}>('platform/data/src/index.ts');
	// The first block's id is needed to address it in replaceBlock below. Both messages carry
	// exactly what the post holds already.
	const [clientId] = select('core/block-editor').getBlockOrder();
	host.send('updateHtml', { html: paragraphs('One', 'Two') });
	host.send('replaceBlock', { clientId: clientId!, html: paragraphs('One') });
	await wait(1500);
	// The last request counts, and its true means that the undo button is disabled.
	expect(host.requests('toggleUndoButton').at(-1)).toEqual([true]);
});

scenario('opens as blocks when the host says so, however the last post was left', async () => {
	await open(paragraphs('One'), { initialHtmlModeEnabled: true });
	// Asks for blocks explicitly, while the editor before it was left in HTML mode.
	await open(paragraphs('Two'), asBlocks);
	expect(findAll('html-view-content')).toHaveLength(0);
});

scenario('undoes what the host added while the post was shown as HTML', async () => {
	await open(paragraphs('One'), { initialHtmlModeEnabled: true });
	// The blank line separates two paragraphs, which are added after "One". They arrive while no
	// blocks are shown, yet a single undo must remove both.
	host.send('onContentUpdate', { content: 'Two\n\nThree' });
	await send('toggleHTMLMode');
	expect(await savedHtml()).toBe(paragraphs('One', 'Two', 'Three'));
	await send('onUndoPressed');
	expect(await savedHtml()).toBe(paragraphs('One'));
});

scenario("takes the host's edition of a block into the HTML that is being typed", async () => {
	const unknown = block('elsewhere/unknown', '<div>Old</div>');
	await open(postOf(unknown, unknown), {
		...asBlocks,
		capabilities: { unsupportedBlockEditor: true },
	});
	await tap(/Row 2/);
	await tap('Tap to edit');
	await wait(1000);
	// The id comes from the request that the tap has caused, and belongs to the second of two
	// equal blocks.
	const [, clientId = ''] = host.requests('requestUnsupportedBlockFallback')[0] ?? [];
	await send('toggleHTMLMode');
	await fill(find('html-view-content'), postOf(paragraphs('Typed'), unknown, unknown));
	// The typed HTML is not yet turned into blocks, and its new first paragraph has moved the
	// block from row 2 to row 3. The replacement must still hit that one and leave its equal
	// neighbour alone.
	host.send('replaceBlock', { clientId, html: paragraphs('New') });
	await send('toggleHTMLMode');
	expect(await savedHtml()).toBe(postOf(paragraphs('Typed'), unknown, paragraphs('New')));
});
