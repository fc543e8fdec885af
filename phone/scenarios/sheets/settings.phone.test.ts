/** Where the parts of a sheet stand. A phone lays them out by other rules than a browser. */
import {
	block,
	device,
	expect,
	fill,
	find,
	focusedView,
	misplaced,
	open,
	paragraphs,
	scenario,
	scroll,
	setTextSize,
	sheets,
	swipeSheetDown,
	tap,
	tapInto,
	touch,
	views,
	wait,
} from '@veltrane/phone';

const PICTURE = 'https://site.example/a.jpg';

scenario('shows the settings of a cover', async () => {
	await open(
		block(
			'cover',
			`<div class="vt-block-cover"><span aria-hidden="true" class="vt-block-cover__background has-background-dim"></span><img class="vt-block-cover__image-background" alt="" src="${PICTURE}" data-object-fit="cover"/><div class="vt-block-cover__inner-container">${paragraphs('Sea')}</div></div>`,
			{ url: PICTURE, dimRatio: 50 },
		),
	);
	await tapInto('Sea');
	await tap('Navigate Up');
	await tap('Open Settings');
	await wait(500);

	const sheet = sheets().at(-1);
	const middle = (text: string, within = sheet) => {
		const { y, height } = find(text, within).frame;
		return Math.round(y + height / 2);
	};
	const color = find('Text, Default');
	expect(middle('Default', color)).toBe(middle('Text', color));
	expect(middle('Increase')).toBe(middle('Minimum height'));
	// The mark of the focal point is placed on the box around the picture.
	const picture = find(`network-image-${PICTURE}`, sheet).frame;
	expect(middle('Edit focal point') - picture.y - picture.height).toBeLessThan(40);
});

const HARBOUR = 'The harbour lay quiet in the evening sun. ';

async function openPictureSettings(alt = ''): Promise<void> {
	await open(
		block('image', `<figure class="vt-block-image"><img src="${PICTURE}" alt="${alt}"/></figure>`),
	);
	await tap(/^Image Block. Row 1/);
	await tap('Open Settings');
}

scenario(
	'makes a note as high as its text, so that it stands in the middle of its row',
	async () => {
		await openPictureSettings();
		expect(find(/^Changes to featured image/).frame.height).toBeLessThan(35);
	},
);

scenario('types into a value that was no field before it was tapped', async () => {
	const spacer = '<div style="height:100px" aria-hidden="true" class="vt-block-spacer"></div>';
	for (const [html, place, button, value] of [
		[paragraphs('<a href="https://a.org">One</a>'), 'One', 'Link', /^Link text/],
		[block('spacer', spacer), /^Spacer/, 'Open Settings', '100'],
	] as const) {
		await open(html);
		await (typeof place === 'string' ? tapInto(place, 1, 1) : tap(place));
		await tap(button);
		await wait(1000);
		await tap(value);
		await wait(100);
		expect(focusedView()?.isText, button).toBe(true);
	}
});

scenario(
	'gives the keyboard back to a text of the post after a visit to another page',
	async () => {
		await open('<!-- vt:search /-->');
		await tap(/^Search Block/);
		await tap('search-block-input');
		const text = focusedView();
		for (const name of ['Open Settings', /^Text, /, 'Go back']) await tap(name);
		await swipeSheetDown();
		expect([text?.isText, focusedView()?.tag]).toEqual([true, text?.tag]);
	},
);

scenario('rises at the height that it keeps', async () => {
	await open(paragraphs('One'));
	await tapInto('One');
	await touch(find('Open Settings'));
	const heights = new Set<number>();
	for (let frame = 0; frame < 20; frame++) {
		await wait(50);
		heights.add(views(sheets()[0]).find(({ props }) => props.role === 'group')!.frame.height);
	}
	expect([...heights]).toHaveLength(1);
});

scenario('lets a long alternative text be read from its start while it is written', async () => {
	await openPictureSettings();
	await tap(/^Alt Text/);
	await fill(find('Alt Text', sheets().at(-1)), HARBOUR.repeat(12));
	await wait(500);
	expect(misplaced()).toEqual([]);
});

scenario('shows what is written at the end of a long alternative text', async () => {
	for (const size of [1, 2]) {
		await setTextSize(size);
		await openPictureSettings();
		await tap(/^Alt Text/);
		const text = find('Alt Text', sheets().at(-1));
		await tap(text);
		for (let count = 1; count <= 20; count++) await fill(text, HARBOUR.repeat(count));
		const end = text.frame.y + text.frame.height - Number(text.props.paddingVertical);
		expect(end).toBeLessThan(device.height - device.keyboardHeight);
	}
	await setTextSize(1);
});

scenario('scrolls a long alternative text without opening the keyboard', async () => {
	await openPictureSettings(HARBOUR.repeat(20));
	await tap(/^Alt Text/);
	const text = find('Alt Text', sheets().at(-1));
	const list = text.lineage.find(({ name }) => name.endsWith('ScrollView'))!;
	await scroll(list, 60, text);
	expect(focusedView()).toBe(undefined);
});

scenario('lists the found links for a picture below the typed text', async () => {
	await openPictureSettings();
	await tap(/^Link to/);
	await tap(/^Custom URL/);
	const field = find('Search or type URL');
	await fill(field, 'hello');
	await wait(500);
	expect(find('Add this link').frame.x).toBe(field.frame.x);
});
