import {
	block,
	expect,
	focused,
	handOver,
	open,
	paragraphs,
	postOf,
	press,
	savedHtml,
	scenario,
	tapInto,
	type,
} from '@veltrane/phone';

const PICTURE = 'https://site.example/a.jpg';
const cover = (text: string) =>
	block(
		'cover',
		`<div class="vt-block-cover"><span aria-hidden="true" class="vt-block-cover__background has-background-dim"></span><img class="vt-block-cover__image-background" alt="" src="${PICTURE}" data-object-fit="cover"/><div class="vt-block-cover__inner-container">${text}</div></div>`,
		{ url: PICTURE, dimRatio: 50 },
	);
const mediaText = (text: string) =>
	block(
		'media-text',
		`<div class="vt-block-media-text is-stacked-on-mobile"><figure class="vt-block-media-text__media"><img src="${PICTURE}" alt="Boat"/></figure><div class="vt-block-media-text__content">${text}</div></div>`,
		{ mediaType: 'image' },
	);
const title = (text: string) =>
	block('paragraph', `<p class="has-text-align-center">${text}</p>`, { align: 'center' });

scenario('keeps a picture whose text is deleted, and goes on in that text', async () => {
	for (const [around, textOf] of [
		[cover, title],
		[mediaText, paragraphs],
	] as const) {
		const post = (text: string) => postOf(paragraphs('One'), around(textOf(text)));
		await open(post('ab'));
		await tapInto('ab');
		for (let times = 0; times < 3; times++) await press('Backspace');
		expect(await savedHtml()).toBe(post(''));

		await tapInto('One');
		await press('Delete');
		expect(await savedHtml()).toBe(post(''));
		await tapInto('');
		await type('c');
		expect(await savedHtml()).toBe(post('c'));
	}
});

scenario('deletes the next letter or everything selected, also on the screen', async () => {
	await open(paragraphs('One'));
	for (const text of ['Title', 'One']) {
		await tapInto(text, 1);
		await press('Delete');
		expect(focused().text).toBe(text[0] + text.slice(2));
		focused().select(0, text.length - 1);
		await press('Delete');
		expect(focused().text).toBe('');
		await type('a');
	}
	expect(await handOver()).toMatchObject({ title: 'a', html: paragraphs('a') });
});

scenario('goes on before the text behind an empty one in which Delete is pressed', async () => {
	for (const before of [[], ['One']]) {
		await open(paragraphs(...before, '', 'Two'));
		await tapInto('');
		await press('Delete');
		await type('a');
		expect(await savedHtml()).toBe(paragraphs(...before, 'aTwo'));
	}
});

scenario('goes on in the next text after Backspace has removed the first block', async () => {
	const list = block('list', `<ul class="vt-block-list">${block('list-item', '<li></li>')}</ul>`);
	const quote = block('quote', `<blockquote class="vt-block-quote">${paragraphs('')}</blockquote>`);
	for (const first of [list, quote]) {
		await open(postOf(first, paragraphs('One')));
		await tapInto('');
		await press('Backspace');
		await type('a');
		expect(await savedHtml()).toBe(paragraphs('aOne'));
	}
});

scenario('keeps each line around a damaged one, and one that stands in no list', async () => {
	const line = (text: string, more = '') => block('list-item', `<li>${text}</li>${more}`);
	const list = (...lines: string[]) =>
		block('list', `<ul class="vt-block-list">${postOf(...lines)}</ul>`);
	const damaged = list(line('One'), line('Two', '<p>Torn</p>'), line('Three'));
	await open(postOf(damaged, line('Four')));
	await tapInto('One');
	await press('Delete');
	await tapInto('Three', 0);
	await press('Backspace');
	expect(await savedHtml()).toBe(postOf(damaged, line('Four')));

	await tapInto('Four');
	await press('Enter');
	await type('Five');
	expect(await savedHtml()).toBe(postOf(damaged, line('Four'), list(line('Five'))));
});
