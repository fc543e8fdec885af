import { getBlobByURL } from '@veltrane/block-editor/blob-url';
import { setFetchHandler } from '@veltrane/fetch';
import { expect, it, vi } from 'vitest';
import { type MediaUploadOptions, mediaUpload } from './media-upload';

const file = (name: string, type = 'image/png', content = 'dots') =>
	new File([content], name, { type });

async function upload(filesList: File[]) {
	setFetchHandler(async ({ body }) => {
		const { name } = (body as FormData).get('file') as File;
		if (name === 'refused.png') throw { message: 'The library is full.' };
		// A network in between may want a login first.
		if (name === 'lost.png') return '<h1>Welcome on board</h1>';
		return { id: 7, source_url: `https://site/${name}` };
	});
	const onFileChange = vi.fn<MediaUploadOptions['onFileChange']>();
	const onError = vi.fn();
	await mediaUpload({
		filesList,
		allowedTypes: ['image'],
		maxUploadFileSize: 5,
		onFileChange,
		onError,
	});
	return {
		lists: onFileChange.mock.calls.map(([list]) => list),
		errors: onError.mock.calls.flat(),
	};
}

it('shows files at once and ends with those that the site took', async () => {
	const { lists, errors } = await upload(
		['refused.png', 'lost.png', 'a.png'].map((name) => file(name)),
	);
	const temporary = { url: expect.stringMatching(/^blob:/) };
	expect(lists).toMatchObject([
		[temporary, temporary, temporary],
		[{ id: 7, url: 'https://site/a.png' }],
	]);
	expect(errors).toEqual([
		'Error while uploading file refused.png to the media library. The library is full.',
	]);
	expect(getBlobByURL(lists[0]![0]!.url)).toBeUndefined();
});

it.each([
	[file('a.txt', 'text/plain'), 'a.txt: Sorry, this file type is not supported here.'],
	[file('a.png', 'image/png', ''), 'a.png: This file is empty.'],
	[
		file('a.png', 'image/png', 'many dots'),
		'a.png: This file exceeds the maximum upload size for this site.',
	],
])("sends nothing that won't do: %#", async (unfit, message) => {
	expect(await upload([unfit])).toEqual({ lists: [], errors: [message] });
});
