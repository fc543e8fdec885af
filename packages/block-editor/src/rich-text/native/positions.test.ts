import { create } from '@veltrane/rich-text';
import { expect, test } from 'vitest';
import { countAsValue, countAsView } from './positions';

const TARGET = '<a id="note"></a>';

/** For each text, a selection as the view counts it and the same selection as the value counts it. */
test.each<[html: string, view: [number, number], value: [number, number]]>([
	['See the <b>harbour</b>', [8, 15], [8, 15]],
	[`See ${TARGET}the harbour`, [8, 15], [9, 16]],
	[`See <!-- a > b -->${TARGET}the harbour`, [8, 8], [10, 10]],
	[`a<wbr>b<img src="a.png"><video src="a.mp4"></video><i title="a>b"></i>c`, [4, 5], [6, 7]],
	// A selection leaves out the unseen content at its edges. A caret stands before such content, except at
	// the end of the text.
	[`See ${TARGET}the${TARGET} harbour`, [4, 7], [5, 8]],
	[`See ${TARGET}the`, [4, 4], [4, 4]],
	[`${TARGET}the`, [0, 0], [0, 0]],
	[`the<!-- end -->`, [3, 3], [4, 4]],
])('in %s the view has %j where the value has %j', (html, [start, end], [from, to]) => {
	const counted = countAsValue({ start, end }, html);
	expect(counted).toEqual({ start: from, end: to });
	expect(countAsView(counted, create({ html }), html, true)).toEqual({ start, end });
});

test('Android leaves out the line breaks that close a paragraph', () => {
	const html = `<p>${TARGET}a<br><br></p>`;
	const value = create({ html: `${TARGET}a<br><br>` });
	const send = (caret: number) => countAsView({ start: caret, end: caret }, value, html, false);
	expect([send(4).start, send(1).start]).toEqual([1, 0]);
});
