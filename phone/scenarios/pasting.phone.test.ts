import { expect, open, paragraphs, paste, savedHtml, scenario, tapInto } from '@veltrane/phone';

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
