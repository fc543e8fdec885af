import { expect, handOver, host, open, paragraphs, scenario, tapInto, type } from '@veltrane/phone';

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
