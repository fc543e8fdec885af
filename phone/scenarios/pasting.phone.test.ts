import {
	block,
	clipboard,
	expect,
	fill,
	find,
	isIOS,
	modulesRun,
	open,
	paragraphs,
	paste,
	savedHtml,
	scenario,
	tap,
	tapInto,
	type,
	wait,
} from '@veltrane/phone';

// This scenario must be the first in the file, because a module runs only once.
scenario('loads the reader of Markdown with the first plain text', async () => {
	const isLoaded = () => modulesRun.some(({ file }) => file.includes('/markdown-it/'));
	await open(paragraphs('One'));
	await tapInto('One');
	await paste('two', '<b>two</b>');
	expect(isLoaded()).toBe(false);
	await paste('three');
	expect(isLoaded()).toBe(true);
});

scenario('links to no address that would run', async () => {
	await open(paragraphs('One'));
	await tapInto('One', 0, 3);
	await tap('Link');
	await tap(/^Link to/);
	await fill(find('Search or type URL'), 'data:text/html,run()');
	await tap('Apply');
	await wait(1000);
	expect(await savedHtml()).toBe(paragraphs('<a href="http://data:text/html,run()">One</a>'));
});

scenario('reads the clipboard for a new link only where it may hold an address', async () => {
	for (const [text, linked, isRead] of [
		['eggs, milk', 'One', !isIOS],
		['https://a.org', '<a href="https://a.org">One</a>', true],
	] as const) {
		Object.assign(clipboard, { text, reads: 0 });
		await open(paragraphs('One'));
		await tapInto('One', 0, 3);
		await tap('Link');
		await tap(/^Link to/);
		expect(clipboard.reads > 0, text).toBe(isRead);
		expect(await savedHtml()).toBe(paragraphs(linked));
	}
	clipboard.text = '';
});

scenario('keeps the words and blanks of what is pasted, and nothing that runs', async () => {
	await open(paragraphs('onetwo'));
	await tapInto('onetwo', 3, 3);
	await paste(' and List<String> ');
	expect(await savedHtml()).toMatch(/<p>one and List&lt;String(>|&gt;) two<\/p>/);

	await paste('# Día\n\n- *a* 2*3*4\n- [b](javascript:run()) https://a.org\n\n```\nc\n  d\n```');
	const html = await savedHtml();
	expect(html).toMatch(/<h1[^>]*>Día<\/h1>[^]+<li><em>a<\/em> 2\*3\*4<\/li>[^]+>c\n {2}d<\/pre>/);
	expect(html).toContain('[b](javascript:run()) <a href="https://a.org">');
});

scenario('keeps the words of a clipboard that holds HTML alone where only text fits', async () => {
	await open(block('verse', '<pre class="vt-block-verse">One </pre>'));
	await tapInto(/^One/);
	await paste('', '<p><b>two</b></p><p>three</p>');
	expect(await savedHtml()).toContain('>One two\nthree</pre>');
});

scenario('writes on behind what was pasted into the title', async () => {
	for (const [html, pasted] of [
		['<p>a</p><p>b</p>', 'b'],
		['<p>a</p><ul><li>b</li><li>c</li></ul>', 'c'],
	] as const) {
		await open(paragraphs('One'));
		await tapInto('Title');
		await paste('', html);
		await type('!');
		expect(await savedHtml()).toContain(`>${pasted}!<`);
	}
});

scenario('takes quotes and lists of any depth', async () => {
	for (const [text, html] of [
		[`a\n\n${'> '.repeat(18)}deep`],
		[`a\n\n${'- '.repeat(8000)}deep`],
		['deep\n\n', `${'<blockquote>'.repeat(60)}deep`],
		['deep\n\nb', `${'<ul><li>a'.repeat(60)}deep`],
	]) {
		await open(paragraphs('One'));
		await tapInto('One');
		await paste(text!, html);
		expect(await savedHtml()).toContain('deep');
	}
});

scenario('puts what may stand there into a container, and says what may not', async () => {
	await open(block('group', `<div class="vt-block-group">${paragraphs('One')}</div>`));
	await tapInto('One');
	await paste('', '<p>two</p><!--nextpage--><p>three</p>');
	expect(find(/^Not possible here: Page Break/)).toBeTruthy();
	expect(await savedHtml()).toMatch(/One[^]+two[^]+three[^]+<\/div>/);
});
