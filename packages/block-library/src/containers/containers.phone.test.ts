import { expect, findAll, open, savedHtml, scenario, tap, type, wait } from '@veltrane/phone';

async function insert(title: string) {
	await tap('Add block');
	await tap(title);
	await wait(500);
}

scenario('writes buttons that stand side by side, and sets one', async () => {
	await open('');
	await insert('Buttons');
	await type('Buy');
	await tap('appender-button');
	await wait(500);
	await type('Ask');
	const [first, second] = findAll('button-box').map(({ frame }) => frame);
	expect(second!.y).toBe(first!.y);
	await tap('Open Settings');
	await tap('Button width');
	await tap('50%');
	expect(await savedHtml()).toMatch(/>Buy<[^]*width-50[^]*>Ask</);
});

scenario('lays out columns, and writes in a group in one of them', async () => {
	await open('');
	await insert('Columns');
	await tap('33 / 66');
	await tap(findAll('empty-container')[0]!);
	await tap('appender-button');
	await tap('Group');
	await tap('appender-button');
	await tap('Paragraph');
	await type('Hello');
	expect(await savedHtml()).toMatch(/33\.33%[^]*vt-block-group[^]*<p>Hello<[^]*66\.66%/);
	for (let level = 0; level < 3; level++) await tap('Navigate Up');
	await tap('Open Settings');
	expect(findAll('Column 2').length).toBeGreaterThan(0);
});
