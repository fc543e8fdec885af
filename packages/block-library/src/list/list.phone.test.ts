import {
	block,
	expect,
	field,
	fields,
	fill,
	find,
	isIOS,
	open,
	postOf,
	reveal,
	savedHtml,
	scenario,
	tap,
	tapInto,
	views,
	wait,
} from '@veltrane/phone';

const items = Array.from(
	{ length: 40 },
	(_, index) => `<!-- vt:list-item --><li>Line ${index}.</li><!-- /vt:list-item -->`,
);
const list = `<!-- vt:list {"ordered":true} --><ol class="vt-block-list">${items.join('')}</ol><!-- /vt:list -->`;

scenario('keeps the edited line clear of the breadcrumb, and counts from below zero', async () => {
	await open(list);
	await reveal(field('Line 20.').view);
	await wait(500);
	const [top, bottom] = [find('block-list').frame.y, find('add-block-button').frame.y];
	const inSight = fields().filter(
		({ view: { frame } }) => frame.y >= top && frame.y + frame.height <= bottom,
	);
	// The breadcrumb is at the bottom of the screen on iOS, and at the top on Android.
	const line = inSight.at(isIOS ? -1 : 0)!.text;
	await tapInto(line, 0);
	await wait(1000);
	const [text, up] = [field(line).view.frame, find('Navigate Up').frame];
	expect(isIOS ? text.y + text.height <= up.y : text.y >= up.y + up.height).toBe(true);

	await tap('Navigate Up');
	await tap('Open Settings');
	await tap('Start value. Empty');
	const input = views(find('Start value. Empty')).find(({ name }) => name.includes('TextInput'))!;
	await fill(input, '-');
	expect(input.props.text).toBe('-');
	await fill(input, '-3');
	expect(await savedHtml()).toContain('start="-3"');
});

scenario('shows numbers in a colour that can be seen, on the page and on a cover', async () => {
	const numbered = (start: number, text?: string) => {
		const style = text ? ` class="has-text-color" style="color:${text}"` : '';
		const attributes = { ordered: true, start, ...(text && { style: { color: { text } } }) };
		return block('list', `<ol start="${start}"${style}>${items[0]}</ol>`, attributes);
	};
	const cover = (html: string) =>
		block(
			'cover',
			`<div class="vt-block-cover"><span aria-hidden="true" class="vt-block-cover__background has-background-dim-100 has-background-dim" style="background-color:#000000"></span><div class="vt-block-cover__inner-container">${html}</div></div>`,
			{ customOverlayColor: '#000000' },
		);
	await open(postOf(numbered(2, '#ffffff'), numbered(3, '#cf2e2e'), cover(numbered(4))));
	const colorOf = (text: string) => ((find(text).props.color as number) >>> 0).toString(16);
	expect(['2.', '3.', '4.'].map(colorOf)).toEqual(['ff1a1a1a', 'ffcf2e2e', 'ffffffff']);
});
