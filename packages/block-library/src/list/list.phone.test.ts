import {
	expect,
	field,
	fields,
	fill,
	find,
	isIOS,
	open,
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
	// iOS has its breadcrumb at the bottom, Android at the top.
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
