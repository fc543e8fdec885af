import { createBlock, parse, registerBlockType, serialize } from '@veltrane/blocks';
import { setClipboard } from '@veltrane/components/plain';
import { addAction, removeAction } from '@veltrane/hooks';
import { type MediaId, installHost, subscribeMediaAppend } from '@veltrane/host';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { createEditor } from '../../store/testing';
import { addMedia } from '../add-media';
import { owe } from './debts';
import { followUploads } from './follow-uploads';
import type { UploadSettings } from './local-files';
import { offerUploadOptions, readUploadState } from './upload-of-view';

const requestImageUploadCancel = vi.fn();
const requestMediaImport = vi.fn((url: string, answer: (id: MediaId, url: string) => void) =>
	setTimeout(() => answer(5, `${url}-again`), 500),
);
const completeUpload = vi.fn(async () => {});
const { emit } = installHost({
	requestImageUploadCancel,
	requestMediaImport,
	mediaUploadSync() {},
});

registerBlockType('test/picture', {
	title: 'Picture',
	attributes: { id: { type: ['number', 'string'] }, url: { type: 'string' } },
	save: () => null,
	completeUpload,
} as Parameters<typeof registerBlockType>[1] & UploadSettings);

subscribeMediaAppend(() => {});

const SITE = 'https://site.example/';
const report = (mediaId: MediaId, state: number) => emit('mediaUpload', { mediaId, state });
const finish = (mediaId: MediaId, mediaServerId: number) =>
	emit('mediaUpload', { mediaId, state: 2, mediaServerId, mediaUrl: SITE + mediaServerId });

let stop = () => {};
/** Opens a post, and lets the host add a file to it. */
function open(id: MediaId, url: string) {
	const { dispatch, registry, select } = createEditor([]);
	const mode = { isText: false, hasRedo: false };
	const follower = followUploads(registry, () => mode.hasRedo);
	stop = () => follower.remove();
	emit('mediaAppend', { mediaType: 'image', mediaId: id, mediaUrl: url });
	const picture = createBlock('test/picture', { id, url });
	dispatch.insertBlock(picture);
	const settle = () => vi.advanceTimersByTime(200);
	settle();
	return { dispatch, mode, picture, select, settle };
}

beforeEach(() => {
	vi.useFakeTimers();
	vi.clearAllMocks();
	setClipboard(undefined);
});
afterEach(() => stop());

test.each<[string, { isCut?: boolean; hasRedo?: boolean }, MediaId[][]]>([
	['is removed', {}, [[1]]],
	['is cut', { isCut: true }, []],
	['can come back by redo', { hasRedo: true }, []],
])('a picture that %s while it uploads', (_, { isCut = false, hasRedo = false }, cancelled) => {
	const { dispatch, mode, picture, select, settle } = open(1, 'file:///1');
	report(1, 1);
	Object.assign(mode, { hasRedo });
	if (isCut) setClipboard(serialize([picture]));
	dispatch.removeBlock(picture.clientId);
	settle();
	expect(requestImageUploadCancel.mock.calls).toEqual(cancelled);
	dispatch.insertBlock(createBlock('test/picture', picture.attributes));
	settle();
	vi.advanceTimersByTime(1000);
	expect(requestMediaImport).toHaveBeenCalledTimes(cancelled.length);
	finish(cancelled.length > 0 ? 5 : 1, 70);
	expect(select.getBlocks()[0]!.attributes).toEqual({ id: 70, url: `${SITE}70` });
	dispatch.removeBlock(select.getBlocks()[0]!.clientId);
	settle();
	expect(requestImageUploadCancel.mock.calls).toEqual(cancelled);
});

test('a picture that arrives while the post is a text is completed in the block made of that, however deep', () => {
	const { dispatch, mode, picture, settle } = open(2, 'file:///2');
	mode.isText = true;
	let html = serialize([picture]);
	addAction('native.amend-html', 'test', (change: (text: string) => string) => {
		html = change(html);
	});
	finish(2, 71);
	removeAction('native.amend-html', 'test');
	expect(completeUpload).not.toHaveBeenCalled();
	const [typed] = parse(html);
	mode.isText = false;
	report(99, 4);
	let outermost = typed!;
	for (let depth = 0; depth < 10_000; depth++) {
		outermost = createBlock('test/picture', {}, [outermost]);
	}
	dispatch.resetBlocks([outermost]);
	settle();
	expect(completeUpload.mock.calls).toEqual([[expect.anything(), typed!.clientId, 71]]);
});

test('a picture that was copied goes on uploading when its post is closed', () => {
	const { picture } = open(14, 'file:///14');
	report(14, 1);
	setClipboard(serialize([picture]));
	stop();
	expect(requestImageUploadCancel).not.toHaveBeenCalled();
});

test('a picture that left its post for a moment is sent, though it is only copied by the time its host begins', () => {
	const { dispatch, picture, settle } = open(26, 'file:///26');
	dispatch.removeBlock(picture.clientId);
	settle();
	dispatch.insertBlock(picture);
	settle();
	setClipboard(serialize([picture]));
	stop();
	open(27, 'file:///27');
	report(26, 1);
	expect(requestImageUploadCancel).not.toHaveBeenCalled();
});

test('a picture that reached the site before its post has it is there, though its host says late that it was given up', () => {
	const { dispatch, select, settle } = open(15, 'file:///15');
	report(16, 1);
	finish(16, 86);
	report(16, 4);
	emit('mediaAppend', { mediaType: 'image', mediaId: 16, mediaUrl: 'file:///16' });
	dispatch.insertBlock(createBlock('test/picture', { id: 16, url: 'file:///16' }));
	settle();
	expect(select.getBlocks()[1]!.attributes).toEqual({ id: 86, url: `${SITE}86` });
});

test('hosts may count their files anew for each post, and answer when a file is on the site', () => {
	const first = open(3, 'file:///3');
	finish(3, 72);
	expect(first.select.getBlocks()[0]!.attributes.id).toBe(72);
	stop();
	const second = open(3, 'file:///3');
	expect(second.select.getBlocks()[0]!.attributes.id).toBe(3);
	finish(3, 73);
	finish(4, 74);
	expect(second.select.getBlocks()[0]!.attributes.id).toBe(73);
	emit('mediaAppend', { mediaType: 'image', mediaId: 4, mediaUrl: 'file:///4' });
	second.dispatch.insertBlock(createBlock('test/picture', { id: 4, url: 'file:///4' }));
	second.settle();
	expect(second.select.getBlocks()[1]!.attributes.id).toBe(74);
});

test('a post that was closed as a picture arrived gets the rest when it is opened again', () => {
	open(11, 'file:///11');
	finish(11, 90);
	stop();
	completeUpload.mockClear();
	const { picture } = open(90, `${SITE}90`);
	expect(completeUpload.mock.calls).toEqual([[expect.anything(), picture.clientId, 90]]);
});

test('what a picture brings with it comes also if its post was closed before it arrived', () => {
	const { picture } = open(23, 'file:///23');
	const file = { id: 23, url: 'file:///23' };
	const pay = vi.fn();
	owe({ when: 'uploaded', file, isOfPost: () => true, pay });
	report(23, 1);
	stop();
	const { dispatch, settle } = open(24, 'file:///24');
	dispatch.insertBlock(createBlock('test/picture', picture.attributes));
	settle();
	finish(23, 92);
	finish(23, 92);
	expect(pay).toHaveBeenCalledTimes(1);
});

test('a picture that is pasted into the next post is no file of that, whatever its host calls it', () => {
	const { picture } = open(6, 'file:///first');
	report(6, 1);
	setClipboard(serialize([picture]));
	stop();
	const { dispatch, select, settle } = open(6, 'file:///second');
	report(6, 1);
	dispatch.insertBlock(createBlock('test/picture', picture.attributes));
	settle();
	vi.advanceTimersByTime(1000);
	finish(6, 75);
	finish(5, 76);
	expect(select.getBlocks().map(({ attributes }) => attributes.id)).toEqual([75, 76]);
});

test('a stored picture is not the one of another post that the host has called alike since its start', () => {
	open(12, 'file:///new');
	report(12, 3);
	stop();
	const { dispatch, select, settle } = open(13, 'file:///13');
	dispatch.resetBlocks([createBlock('test/picture', { id: 12, url: 'file:///old' })]);
	settle();
	expect(select.getBlocks()[0]!.attributes).toEqual({ url: 'file:///old' });
});

test('a stored picture is not the one that the host has sent, though it speaks of that again', () => {
	open(17, 'file:///new');
	finish(17, 87);
	report(17, 1);
	stop();
	const { dispatch, select, settle } = open(18, 'file:///18');
	dispatch.resetBlocks([createBlock('test/picture', { id: 17, url: 'file:///old' })]);
	settle();
	finish(17, 87);
	expect(select.getBlocks()[0]!.attributes).toEqual({ url: 'file:///old' });
});

test('a picture stays while its host says that it is sent, but not where to', () => {
	const { select } = open(7, 'file:///7');
	for (const nowhere of [{}, { mediaServerId: 77, metadata: {} }, { mediaUrl: 'file:///7' }]) {
		emit('mediaUpload', { mediaId: 7, state: 2, ...nowhere });
		expect(select.getBlocks()[0]!.attributes).toEqual({ id: 7, url: 'file:///7' });
		expect(readUploadState(7, 'file:///7')).toBe('failed');
	}
	finish(7, 77);
	expect(select.getBlocks()[0]!.attributes.id).toBe(77);
});

test('a file of the phone may have the number of a picture of the site that was added', () => {
	const { dispatch, select, settle } = open(8, 'https://site.example/8');
	dispatch.insertBlock(createBlock('test/picture', { id: 8, url: 'file:///stored' }));
	settle();
	finish(8, 78);
	expect(select.getBlocks().map(({ attributes }) => attributes.id)).toEqual([8, 78]);
});

test.each<[string, () => void, MediaId | undefined]>([
	['the host sends', () => report(9, 1), 5],
	['is on the site', () => finish(9, 79), 79],
	['was handed over before the app started anew', () => {}, undefined],
])('a file may be called like one that %s', (_, before, idOfOther) => {
	const isStored = idOfOther === undefined;
	const { dispatch, select, settle } = open(isStored ? 10 : 9, 'file:///other');
	if (isStored)
		dispatch.resetBlocks([createBlock('test/picture', { id: 9, url: 'file:///stored' })]);
	settle();
	before();
	emit('mediaAppend', { mediaType: 'image', mediaId: 9, mediaUrl: 'file:///new' });
	dispatch.insertBlock(createBlock('test/picture', { id: 9, url: 'file:///new' }));
	settle();
	vi.advanceTimersByTime(1000);
	finish(9, 80);
	expect(select.getBlocks().map(({ attributes }) => attributes.id)).toEqual([idOfOther, 80]);
});

test('a picture that comes back is sent, though its host calls it as before', () => {
	const { dispatch, picture, select, settle } = open(25, 'file:///25');
	report(25, 1);
	dispatch.resetBlocks([]);
	settle();
	requestMediaImport.mockImplementationOnce((url, answer) => answer(25, url) as never);
	dispatch.resetBlocks([picture]);
	settle();
	report(25, 1);
	expect(requestImageUploadCancel).toHaveBeenCalledTimes(1);
	finish(25, 93);
	expect(select.getBlocks()[0]!.attributes.id).toBe(93);
});

test('a picture that comes back in two blocks is sent once', () => {
	const { dispatch, picture, select, settle } = open(19, 'file:///19');
	report(19, 1);
	dispatch.resetBlocks([]);
	settle();
	dispatch.resetBlocks([1, 2].map(() => createBlock('test/picture', picture.attributes)));
	settle();
	vi.advanceTimersByTime(1000);
	expect(requestMediaImport).toHaveBeenCalledTimes(1);
	finish(5, 88);
	expect(select.getBlocks().map(({ attributes }) => attributes.id)).toEqual([88, 88]);
});

test('a stored picture that the writer taps may be on the site with the answer of the host', () => {
	const { dispatch, select, settle } = open(20, 'file:///20');
	dispatch.resetBlocks([createBlock('test/picture', { url: 'file:///stored.jpg' })]);
	settle();
	requestMediaImport.mockImplementationOnce((_, answer) => answer(89, `${SITE}89`) as never);
	offerUploadOptions(undefined, 'file:///stored.jpg');
	settle();
	settle();
	expect(select.getBlocks()[0]!.attributes).toEqual({ id: 89, url: `${SITE}89` });
	expect(completeUpload).toHaveBeenCalledTimes(1);
});

test('pictures of others who write in the same post are left to them, whatever their hosts call them', () => {
	const [early, own, late] = ['early', 'own', 'late'].map((name) => ({
		id: 22,
		url: `file:///${name}.jpg`,
	}));
	// Reads the state before `followUploads` is called, as a view does that is mounted earlier.
	readUploadState(22, early!.url);
	const { dispatch, registry, select } = createEditor([]);
	const follower = followUploads(registry, () => false, true);
	stop = () => follower.remove();
	const show = (...pictures: object[]) => {
		dispatch.resetBlocks(pictures.map((each) => createBlock('test/picture', each)));
		vi.advanceTimersByTime(200);
	};
	show(early!);
	expect(readUploadState(22, early!.url)).toBe('unsent');
	emit('mediaAppend', { mediaType: 'image', mediaId: 22, mediaUrl: own!.url });
	show(early!, own!, late!);
	finish(22, 91);
	const inPost = select.getBlocks().map(({ attributes }) => attributes);
	expect(inPost).toEqual([early, { id: 91, url: `${SITE}91` }, late]);
	expect(requestMediaImport).not.toHaveBeenCalled();
});

test('a new picture is none that the post has, though its host calls it so, and has a sign while nothing is said of it', () => {
	const [old, next] = ['file:///old', 'file:///next'].map((url) => ({ id: 21, url }));
	const { dispatch, select, settle } = open(old!.id, old!.url);
	vi.advanceTimersByTime(5000);
	expect(readUploadState(21, old!.url)).toBe('unsent');
	emit('mediaAppend', { mediaType: 'image', mediaId: 21, mediaUrl: next!.url });
	expect(addMedia([old!], [next!, next!])).toEqual([old, next]);
	dispatch.updateBlockAttributes(select.getBlocks()[0]!.clientId, next!);
	settle();
	vi.advanceTimersByTime(5000);
	expect(readUploadState(21, next!.url)).toBe('unsent');
});
