import { expect, test } from 'vitest';
import type { ReelixAttributes } from './metadata';
import { beginUpload, forgetReplaced, getUploadChanges } from './uploads';

const film = { id: 1, guid: 'AbCd1234', title: 'Waves' } as ReelixAttributes;
const file = { id: 9001, url: 'file:///a.webm', type: 'video' };
const giveUp = () =>
	getUploadChanges({ src: 'file:///b.webm' } as ReelixAttributes, { mediaId: 9001 });

test('a film comes back when the upload in its place is given up, and never into another post', () => {
	beginUpload(film, file);
	expect(giveUp()).toMatchObject(film);
	forgetReplaced();
	expect(giveUp()).toEqual({});

	beginUpload(film, file);
	getUploadChanges({ id: 2, src: 'https://site.example/2' } as ReelixAttributes, { mediaId: 9001 });
	expect(giveUp()).toEqual({});
});
