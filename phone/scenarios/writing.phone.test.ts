import {
	beBusy,
	block,
	device,
	expect,
	field,
	fields,
	fill,
	find,
	focused,
	focusedView,
	handOver,
	host,
	isIOS,
	open,
	paragraphs,
	paste,
	postOf,
	press,
	savedHtml,
	scenario,
	swipeSheetDown,
	tap,
	tapInto,
	touch,
	type,
	wait,
} from '@veltrane/phone';

const figure = (caption: string, id = '') =>
	block(
		'image',
		`<figure class="vt-block-image"${id}><img src="https://site.example/a.jpg" alt=""/><figcaption class="vt-element-caption">${caption}</figcaption></figure>`,
		{ linkDestination: 'none' },
	);

scenario('opens a post, takes key strokes and hands it back', async () => {
	const html = paragraphs('Hello <strong>you</strong> there');
	await open(html);
	expect(host.requests('editorDidMount')).toEqual([[[]]]);
	expect(await handOver()).toMatchObject({ html, title: 'Title', changed: false });

	await tapInto('Hello you there');
	await type(', all');
	expect(await handOver()).toMatchObject({
		html: paragraphs('Hello <strong>you</strong> there, all'),
		changed: true,
		counts: { wordCount: 4, blockCount: 1 },
	});
});

scenario(
	'leaves an empty post as it was, also when it is tapped and what was typed is undone',
	async () => {
		for (const html of ['', '<!-- vt:paragraph --><p></p><!-- /vt:paragraph -->']) {
			await open(html);
			await (html ? tapInto('') : tap('Add paragraph block'));
			expect(await handOver()).toMatchObject({ html, changed: false });
			await type('a');
			await wait(1500);
			host.send('onUndoPressed');
			await wait(1500);
			expect(await handOver()).toMatchObject({ html, changed: false });
			await type('b');
			expect(await handOver()).toMatchObject({ html: paragraphs('b'), changed: true });
			await press('Backspace');
			expect(await handOver()).toMatchObject({ html: paragraphs(''), changed: true });
		}
	},
);

scenario('splits a paragraph and joins it again', async () => {
	await open(paragraphs('OneTwo'));
	await tapInto('OneTwo', 3);
	await press('Enter');
	await type('X');
	expect(await savedHtml()).toBe(paragraphs('One', 'XTwo'));

	await press('Backspace');
	await press('Backspace');
	expect(await savedHtml()).toBe(paragraphs('OneTwo'));
	expect(focused().text).toBe('OneTwo');
});

scenario('keeps the keyboard where one writes while the views around it change', async () => {
	await open(postOf(figure('Sea'), paragraphs('One', 'Two')));
	for (const text of ['Title', 'Sea']) {
		await tapInto(text);
		await type('!');
	}
	await tap('Open Settings');
	await tap(/^HTML anchor/);
	await fill(focusedView()!, 'sea');
	await swipeSheetDown();
	await tapInto('Two');
	await touch(find(/^Move block up/));
	beBusy(400);
	await wait(1000);
	await type('!');
	expect(await handOver()).toMatchObject({
		title: 'Title!',
		html: postOf(figure('Sea!', ' id="sea"'), paragraphs('Two!', 'One')),
	});
});

scenario('goes on below a gallery after the caption of one of its pictures', async () => {
	const classes = 'vt-block-gallery has-nested-images columns-default is-cropped';
	const gallery = block('gallery', `<figure class="${classes}">${figure('Sea')}</figure>`);
	await open(postOf(gallery, paragraphs('One')));
	await tap(/^Gallery Block/);
	await tap(/^Image Block/);
	await tapInto('Sea');
	await press('Enter');
	await type('Two');
	expect(await savedHtml()).toBe(postOf(gallery, paragraphs('Two', 'One')));
});

scenario('loses no stroke that comes before the script has answered the last', async () => {
	await open(paragraphs('One'));
	await tapInto('One');
	for (const letter of ' two three') focused().type(letter);
	await wait(100);
	expect(focused().text).toBe('One two three');
	expect(await savedHtml()).toBe(paragraphs('One two three'));
});

scenario('pastes words and blocks, and takes them back', async () => {
	await open(paragraphs('One'));
	await tapInto('One');
	await type(' ');
	await paste('two');
	await wait(1500);
	expect(await savedHtml()).toBe(paragraphs('One two'));
	await paste('A\n\nB', '<h2>A</h2><p><em>B</em></p>');
	await wait(1500);
	const pasted = await savedHtml();
	expect(pasted).toMatch(/One two<\/p>[^]+<h2[^>]*>A<\/h2>[^]+<p><em>B<\/em><\/p>/);

	host.send('onUndoPressed');
	expect(await savedHtml()).toBe(paragraphs('One two'));
	expect(field(/^One/).text).toBe('One two');
	host.send('onRedoPressed');
	expect(await savedHtml()).toBe(pasted);
});

scenario('makes a selection bold', async () => {
	await open(paragraphs('One two'));
	await tapInto('One two', 0, 3);
	await tap('Bold');
	expect(focused().html).toBe('<p><strong>One</strong> two</p>');
	expect(await savedHtml()).toBe(paragraphs('<strong>One</strong> two'));
});

scenario('links to a post of the site by the title that its readers see', async () => {
	const found = [{ title: 'Ebb &amp; flow', url: 'https://site.example/?p=1', subtype: 'post' }];
	host.answer({ fetchRequest: async () => found });
	await open(paragraphs('See'));
	await tapInto('See');
	await type(' [[Eb');
	await wait(1000);
	await tap('Ebb & flow');
	const link = '<a href="https://site.example/?p=1">Ebb &amp; flow</a>';
	expect(await savedHtml()).toBe(paragraphs(`See ${link}`));
});

scenario('links to a post that was looked for by two words', async () => {
	const found = [{ title: 'Ebb &amp; flow', url: 'https://site.example/?p=1', subtype: 'post' }];
	host.answer({ fetchRequest: async () => found });
	await open(paragraphs('See'));
	await tapInto('See', 0, 3);
	await tap('Link');
	await tap(/^Link to/);
	const search = find('Search or type URL');
	// On iOS, the keyboard for addresses has no space bar.
	expect(isIOS && search.props.keyboardType === 'url').toBe(false);
	await fill(search, 'ebb flow');
	await wait(1000);
	await tap('Ebb & flow');
	expect(await savedHtml()).toBe(paragraphs('<a href="https://site.example/?p=1">See</a>'));
});

scenario('edits the HTML, and shows the result as blocks', async () => {
	await open(paragraphs('One'));
	host.send('toggleHTMLMode');
	await wait(500);
	expect(find('html-view-content').props.text).toBe(paragraphs('One'));
	await fill(find('html-view-content'), paragraphs('One', 'Two'));
	expect(await savedHtml()).toBe(paragraphs('One', 'Two'));

	host.send('toggleHTMLMode');
	await wait(500);
	expect(field('Two').html).toBe('<p>Two</p>');

	host.send('onUndoPressed');
	expect(await savedHtml()).toBe(paragraphs('One'));
});

scenario('makes markup of what is typed in HTML mode, also while the phone is busy', async () => {
	await open(paragraphs('One'));
	host.send('toggleHTMLMode');
	await wait(500);
	await tap('html-view-content');
	const typed = '<!-- vt:html --><a id="x">One "A"</a>';
	await type(typed);
	device.lag = () => 120;
	await type(typed);
	await wait(1000);
	const shown = isIOS ? typed.replace('"A"', '“A”') : typed;
	expect(await savedHtml()).toBe(paragraphs('One') + shown + shown);
	host.send('toggleHTMLMode');
	await wait(500);
});

scenario('mounts again with nothing of the last post', async () => {
	await open(paragraphs('One'));
	await tapInto('One');
	await type('!');
	await open(paragraphs('Zwei'), { initialTitle: 'Titel' });
	host.send('onUndoPressed');
	expect(await handOver()).toMatchObject({
		html: paragraphs('Zwei'),
		title: 'Titel',
		changed: false,
	});
});

scenario(
	'opens an empty post without the keyboard, though the title of the last one had it',
	async () => {
		for (const post of ['first', 'second']) {
			await open('', { initialTitle: '' });
			expect(focusedView()?.name, post).toBeUndefined();
			await tap(fields()[0]!.view);
		}
	},
);
