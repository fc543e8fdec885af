/** The contract gives a host's rich-text view some freedom. No word may be lost, however the view uses it. */
import {
	block,
	device,
	expect,
	fields,
	focused,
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
	type,
	wait,
} from '@veltrane/phone';

const texts = () => fields().map(({ text }) => text);

scenario('shows each text, and what becomes of it, on a view that names none', async () => {
	device.manners = ['namesNoText'];
	const item = block('list-item', '<li>Item</li>');
	const said = '<p>Said</p><cite>Who</cite>';
	const image =
		'<img src="https://site.example/5" alt=""/><figcaption class="vt-element-caption">Caption</figcaption>';
	await open(
		postOf(
			paragraphs('One'),
			block('heading', '<h2 class="vt-block-heading">Head</h2>'),
			block('list', `<ul class="vt-block-list">${item}</ul>`),
			block('quote', `<blockquote class="vt-block-quote">${paragraphs('Quote')}</blockquote>`),
			block('verse', '<pre class="vt-block-verse">Verse</pre>'),
			block(
				'pullquote',
				`<figure class="vt-block-pullquote"><blockquote>${said}</blockquote></figure>`,
			),
			block('image', `<figure class="vt-block-image">${image}</figure>`),
		),
	);
	const rest = ['Head', 'Item', 'Quote', 'Verse', 'Said', 'Who', 'Caption'];
	expect(texts()).toEqual(['Title', 'One', ...rest]);

	await tapInto('One');
	await paste('PASTE');
	await press('Enter');
	await type('ab');
	expect(texts()).toEqual(['Title', 'OnePASTE', 'ab', ...rest]);
	host.send('onUndoPressed');
	await wait(500);
	host.send('onUndoPressed');
	await wait(500);
	expect(texts()).toEqual(['Title', 'OnePASTE', ...rest]);
});

scenario('gives new words to a view in which much was written before', async () => {
	device.manners = ['countsOn'];
	await open(paragraphs('One'));
	await tapInto('One');
	for (let letters = 0; letters < 100; letters++) focused().type('a');
	await wait(500);
	await open(paragraphs('One'));
	host.send('setTitle', { title: 'New' });
	await wait(500);
	expect(texts()).toEqual(['New', 'One']);
});

scenario('keeps what is typed while the phone turns dark', async () => {
	for (const pasted of ['', '!']) {
		await open(paragraphs('One'));
		await tapInto('One');
		if (pasted) await paste(pasted);
		await wait(1000);
		device.lag = () => 60;
		// The colour scheme changes the colour of links, so the editor sends the text to the view again.
		host.send('preferredColorScheme', { isPreferredColorSchemeDark: true });
		for (const letter of 'abcd') {
			await wait(25);
			focused().type(letter);
		}
		await wait(1000);
		device.lag = undefined;
		expect(await savedHtml()).toBe(paragraphs(`One${pasted}abcd`));
		expect(texts()).toEqual(['Title', `One${pasted}abcd`]);
		host.send('preferredColorScheme', { isPreferredColorSchemeDark: false });
		await wait(500);
	}
});

scenario('keeps a letter behind Enter where a view tells of its caret first', async () => {
	device.manners = ['tellsCaretFirst'];
	await open(paragraphs('One'));
	await tapInto('One');
	device.lag = () => 30;
	focused().press(13);
	await wait(30);
	for (const letter of 'abc') {
		focused().type(letter);
		await wait(80);
	}
	await wait(1000);
	expect(await savedHtml()).toBe(paragraphs('One', 'abc'));
});

scenario('comes to rest where a view tells of each text and caret that it is given', async () => {
	for (const manners of [['tellsGivenTexts'], ['tellsGivenTexts', 'tellsGivenCarets']] as const) {
		device.manners = manners;
		await open(paragraphs('OneTwo'));
		await tapInto('OneTwo', 3);
		await press('Enter');
		await wait(1000);
		await type('ab');
		expect(await savedHtml()).toBe(paragraphs('One', 'abTwo'));
	}
});

scenario(
	'writes on where it was while a view tells of each place that its caret passes',
	async () => {
		const verse = (text: string) => block('verse', `<pre class="vt-block-verse">${text}</pre>`);
		const item = block('list-item', '<li>One</li>');
		const list = block('list', `<ul class="vt-block-list">${item}</ul>`);
		const cases: [post: string, at: number, act: () => void, expected: string][] = [
			[paragraphs('One two'), 3, () => focused().press(13), paragraphs('One', 'abc two')],
			[verse('One two'), 3, () => focused().press(13), verse('One\nabc two')],
			[paragraphs('One'), 3, () => focused().paste('A\n\nB'), paragraphs('One', 'A', 'Babc')],
			[list, 0, () => focused().press(8), paragraphs('abcOne')],
		];
		for (const [post, at, act, expected] of cases) {
			for (const [gap, ...manners] of [
				[40],
				[130],
				[40, 'tellsGivenTexts'],
				[130, 'tellsGivenTexts'],
			] as const) {
				device.manners = ['tellsPassedCarets', ...manners];
				await open(post);
				await tapInto(/^One/, at);
				device.lag = () => 50;
				act();
				for (const letter of 'abc') {
					await wait(gap);
					focused().type(letter);
				}
				await wait(1000);
				device.lag = undefined;
				expect(await savedHtml(), `${gap} ${manners}`).toBe(expected);
			}
		}
	},
);

scenario(
	'writes on behind the words before a removed block, wherever carets have passed',
	async () => {
		device.manners = ['tellsPassedCarets'];
		const line = '<hr class="vt-block-separator has-alpha-channel-opacity"/>';
		await open(postOf(paragraphs('One'), block('separator', line)));
		await tap('Separator Block. Row 2');
		await tap('Open Block Actions Menu');
		await tap('Remove block');
		await type('ab');
		expect(await savedHtml()).toBe(paragraphs('Oneab'));
	},
);

scenario('breaks a line once where a view types Enter unless told not to', async () => {
	device.manners = ['typesEnter'];
	const quote = (words: string) =>
		`<figure class="vt-block-pullquote"><blockquote><p>${words}</p></blockquote></figure>`;
	const link = (words: string) =>
		`<div class="vt-block-button"><a class="vt-block-button__link vt-element-button">${words}</a></div>`;
	for (const write of [
		(words: string) => block('verse', `<pre class="vt-block-verse">${words}</pre>`),
		(words: string) => block('preformatted', `<pre class="vt-block-preformatted">${words}</pre>`),
		(words: string) => block('pullquote', quote(words)),
		(words: string) =>
			block('buttons', `<div class="vt-block-buttons">${block('button', link(words))}</div>`),
	]) {
		await open(write('One'));
		await tapInto('One');
		await press('Enter');
		await type('a');
		expect((await savedHtml()).replace('<br>', '\n')).toBe(write('One\na'));
	}
});

scenario('takes a size and a paste from a view that tells no more than it must', async () => {
	device.manners = ['isTerse'];
	await open(paragraphs('One '));
	await tapInto('One ');
	await paste('two');
	expect(await savedHtml()).toBe(paragraphs('One two'));
	expect(focused().view.frame.height).toBeGreaterThan(10);
});
