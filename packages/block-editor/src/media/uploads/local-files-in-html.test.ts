import { registerBlockType } from '@veltrane/blocks';
import { installHost } from '@veltrane/host';
import { expect, test } from 'vitest';
import { watchUploads } from './ledger';
import { applyEnds } from './local-files-in-html';

const host = installHost({});
registerBlockType('test/row', {
	title: 'Row',
	attributes: {
		id: { type: 'number' },
		url: { type: 'string' },
		href: { type: 'string' },
		ids: { type: 'array' },
		images: {
			type: 'array',
			source: 'query',
			selector: 'img[data-id]',
			query: {
				id: { source: 'attribute', attribute: 'data-id' },
				url: { source: 'attribute', attribute: 'src' },
			},
		},
	},
	save: () => null,
});

/** Removes the line breaks that are added when the changed block is written. */
const applied = (html: string) => applyEnds(html).replace(/\n/g, '');

// Hosts may use negative ids for files on the phone, to distinguish them from the ids of the site.
test.each([9, -9])(
	'a typed post gets the address and id of upload %i in the block that holds it, and nowhere else',
	(mediaId) => {
		const post = (id: number, inComment: string, inMarkup: string) =>
			`<!-- vt:test/row {"id":${id},"url":"${inComment}"} --><!-- vt:test/row {"id":9,"url":"b"} --><i class="vt-image-9"><!-- /vt:test/row --> <img src="${inMarkup}" class="vt-image-${id} vt-image-99"><!-- /vt:test/row --> <p>9`;
		const typed = post(mediaId, 'file:///a\\u002d\\u002d1', 'file:///a--1');
		const stop = watchUploads(() => {});
		expect(applyEnds(typed)).toBe(typed);
		host.emit('mediaUpload', { mediaId, state: 2, mediaServerId: 70, mediaUrl: 'https://s/?a&b' });
		expect(applied(typed)).toBe(post(70, 'https://s/?a\\u0026b', 'https://s/?a&amp;b'));
		stop();
	},
);

test('an address may be typed as it is, and begin as that of another file does', () => {
	const post = (id: number, address: string) =>
		`<!-- vt:test/row {"id":${id},"url":"${address}"} --><img src="${address}"><!-- /vt:test/row -->`;
	const other = post(-82, 'file:///a&b2');
	const stop = watchUploads(() => {});
	host.emit('mediaUpload', { mediaId: -81, state: 2, mediaServerId: 71, mediaUrl: 'https://s/c' });
	expect(applied(post(-81, 'file:///a&b') + other)).toBe(post(71, 'https://s/c') + other);
	stop();
});

test('a list keeps the number of its picture of the site that a file of the phone has too', () => {
	const list = (id: number, address: string) =>
		`<!-- vt:test/row {"ids":[83,${id}]} --><img alt=">" src="https://s/b" data-id="83"><img alt=">" src="${address}" data-id="${id}" class="vt-image-${id}"><!-- /vt:test/row -->`;
	const stop = watchUploads(() => {});
	host.emit('mediaUpload', { mediaId: 83, state: 2, mediaServerId: 72, mediaUrl: 'https://s/d' });
	expect(applied(list(83, 'file:///d'))).toBe(list(72, 'https://s/d'));
	stop();
});

test('a damaged list keeps no number of a file for which the site tells none: it would be that of another picture', () => {
	const list = (id: number | null, address: string) =>
		`<!-- vt:test/row {"ids":[${id}]} --><img src="${address}" data-id="${id ?? ''}"><!-- /vt:test/row -->`;
	const stop = watchUploads(() => {});
	host.emit('mediaUpload', { mediaId: 88, state: 2, mediaUrl: 'https://s/h' });
	expect(applied(list(88, 'file:///h'))).toBe(list(null, 'https://s/h'));
	stop();
});

test('a photo that was chosen twice keeps both numbers', () => {
	const post = (id: number, address: string) =>
		`<!-- vt:test/row {"id":${id},"url":"${address}"} /-->`;
	const other = post(86, 'file:///same');
	const stop = watchUploads(() => {});
	host.emit('mediaUpload', { mediaId: 85, state: 2, mediaServerId: 73, mediaUrl: 'https://s/f' });
	expect(applyEnds(post(85, 'file:///same') + other)).toBe(post(73, 'https://s/f') + other);
	stop();
});

test('a photo that shows a thumbnail leads to the site with the link to its file', () => {
	const post = (id: number, address: string, file: string) =>
		`<!-- vt:test/row {"id":${id},"url":"${address}","href":"${file}"} --><a href="${file}"><img src="${address}"></a><!-- /vt:test/row -->`;
	const stop = watchUploads(() => {});
	host.emit('mediaUpload', { mediaId: 87, state: 2, mediaServerId: 74, mediaUrl: 'https://s/g' });
	expect(applied(post(87, 'file:///small', 'file:///g'))).toBe(
		post(74, 'https://s/g', 'https://s/g'),
	);
	stop();
});

test('a file that was given up leaves the typed post, in which nothing else changes', () => {
	const post = (attributes: string) =>
		`<p>9  <!-- vt:test/row {"id":84,"url":"https://s/e"}   /-->\n<!-- vt:test/row -->\n <!-- vt:test/row ${attributes}/--> \n<!-- /vt:test/row -->`;
	const typed = post('{"id":84,"url":"file:///e"} ');
	const stop = watchUploads(() => {});
	host.emit('mediaUpload', { mediaId: 84, state: 3 });
	expect(applyEnds(typed)).toBe(typed);
	host.emit('mediaUpload', { mediaId: 84, state: 1 });
	host.emit('mediaUpload', { mediaId: 84, state: 4 });
	expect(applyEnds(typed)).toBe(post(''));
	stop();
});
