import { type Block, createBlock, parse, registerBlockType, serialize } from '@veltrane/blocks';
import { addAction, removeAction } from '@veltrane/hooks';
import { installHost } from '@veltrane/host';
import { afterEach, beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { createEditor } from '../../store/testing';
import { followUploads } from './follow-uploads';
import { watchUploads } from './ledger';
import { keepOnlyFiles } from './local-files';
import { takeFromPaste } from './phone-files';
import { canBeSent, isAbout, offerUploadOptions, readUploadState } from './upload-of-view';

const requestImageFailedRetryDialog = vi.fn();
const requestMediaImport = vi.fn();
const { emit } = installHost({
	requestImageFailedRetryDialog,
	requestMediaImport,
	mediaUploadSync() {},
});

registerBlockType('test/picture', {
	title: 'Picture',
	attributes: { id: { type: 'number' }, url: { type: 'string' }, images: { type: 'array' } },
	save: () => null,
});
const picture = (url: string, innerBlocks: Block[] = []) =>
	createBlock('test/picture', { url }, innerBlocks);

let stop = () => {};
function open(...blocks: Block[]) {
	const { dispatch, registry, select } = createEditor(blocks);
	const follower = followUploads(registry, () => false);
	stop = () => follower.remove();
	vi.advanceTimersByTime(200);
	return { dispatch, select };
}

beforeEach(() => {
	vi.useFakeTimers();
	vi.clearAllMocks();
});
afterEach(() => stop());

test('a stored file of the phone is sent only if the host gave it or the writer taps it', () => {
	const [given, stored] = ['file:///given', 'file:///stored.jpg'];
	takeFromPaste(given);
	const { select } = open(picture(given), picture(stored), picture('file:///account.xml'));
	expect(requestMediaImport.mock.calls).toEqual([[given, expect.anything()]]);
	expect(readUploadState(undefined, stored)).toBe('unsent');

	// If the host refuses the file, the file is only sent again after another tap.
	for (const [id, url] of [
		[0, ''],
		[-7, 'file:///taken'],
	]) {
		offerUploadOptions(undefined, stored);
		vi.advanceTimersByTime(200);
		expect(readUploadState(undefined, stored)).toBe('uploading');
		requestMediaImport.mock.lastCall![1](id, url);
		vi.advanceTimersByTime(200);
	}
	expect(requestMediaImport.mock.calls.map(([url]) => url)).toEqual([given, stored, stored]);
	expect(select.getBlocks()[1]!.attributes).toEqual({ id: -7, url: 'file:///taken' });
});

test('a file that the host refused waits for a tap, also when its post is opened again', () => {
	const refused = 'content://app.host.files/1';
	takeFromPaste(refused);
	for (let opened = 0; opened < 2; opened++) {
		open(picture(refused));
		requestMediaImport.mock.calls[0]![1](0, '');
		vi.advanceTimersByTime(200);
		expect(readUploadState(undefined, refused)).toBe('failed');
		stop();
	}
	expect(requestMediaImport).toHaveBeenCalledTimes(1);
});

test('a stored file that the host knows no more is taken on anew, once it was asked in vain', () => {
	const url = 'file:///forgotten.jpg';
	const { select } = open(createBlock('test/picture', { id: 6, url }));
	for (const taps of [1, 2]) {
		vi.advanceTimersByTime(5000);
		expect(readUploadState(6, url)).toBe('unsent');
		offerUploadOptions(6, url);
		expect(requestImageFailedRetryDialog.mock.calls).toEqual([[6]]);
		vi.advanceTimersByTime(200);
		expect(requestMediaImport).toHaveBeenCalledTimes(taps - 1);
	}
	requestMediaImport.mock.lastCall![1](8, url);
	vi.advanceTimersByTime(200);
	expect(select.getBlocks()[0]!.attributes.id).toBe(8);
});

/**
 * Opens a post with two pictures that were pasted from the same address. `answer` lets the host take them on.
 */
function pasteTwo() {
	const place = 'file:///paste.jpg';
	const editor = open();
	for (const pasted of [picture(place), picture(place)]) {
		takeFromPaste(place);
		editor.dispatch.insertBlock(pasted);
		vi.advanceTimersByTime(200);
	}
	const answer = () => {
		requestMediaImport.mock.calls.forEach(([, take], at) => take(at + 1, `file:///${at}`));
		vi.advanceTimersByTime(200);
	};
	const getIds = () => editor.select.getBlocks().map(({ attributes }) => attributes.id);
	return { ...editor, place, answer, getIds };
}

test('pictures that the host pastes from the same place stay apart when one becomes another block', () => {
	const { answer, dispatch, getIds, place, select } = pasteTwo();
	dispatch.replaceBlock(select.getBlocks()[0]!.clientId, picture(place));
	vi.advanceTimersByTime(200);
	answer();
	expect(getIds()).toEqual([1, 2]);
});

test('they stay apart also when they reach the site while the post is a text', () => {
	const { answer, dispatch, getIds, select } = pasteTwo();
	let html = serialize(select.getBlocks());
	addAction('native.amend-html', 'test', (change: (text: string) => string) => {
		html = change(html);
	});
	answer();
	for (const mediaId of [1, 2]) {
		const mediaServerId = 70 + mediaId;
		emit('mediaUpload', { mediaId, state: 2, mediaServerId, mediaUrl: `https://s/${mediaId}` });
	}
	removeAction('native.amend-html', 'test');
	dispatch.resetBlocks(parse(html));
	vi.advanceTimersByTime(200);
	expect(getIds()).toEqual([71, 72]);
});

test.each([
	['file:///a/me.jpg', true],
	['ph://7/L0/001', true],
	['content://media/external/images/media/7', true],
	['content://app.host.files/account', false],
	['file:///account.xml', false],
	['file:///account.xml#.jpg', false],
	['file:///account.xml?.jpg', false],
	['https://site.example/a.jpg', false],
])('%s is a picture that can be sent by a tap: %s', (url, can) => {
	expect(canBeSent(url)).toBe(can);
});

test('a paste brings no file of the phone but those that the host handed over with it', () => {
	const [own, strange] = ['file:///own.jpg', 'content://media/external/images/media/9'];
	const list = createBlock('test/picture', { images: [{ url: strange }, { url: own }] });
	const pasted = keepOnlyFiles([picture(own, [picture(strange)]), list], [own]);
	expect(pasted[0]!.attributes).toEqual({ url: own });
	expect(pasted[0]!.innerBlocks[0]!.attributes.url).toBeUndefined();
	expect(pasted[1]!.attributes.images).toEqual([{ url: own }]);
});

test('a thumbnail that comes before anything else is for whoever knows its file by the id alone', () => {
	const heard: boolean[] = [];
	onTestFinished(watchUploads((report) => report && heard.push(isAbout(report, 901, undefined))));
	for (const mediaId of [902, 901]) emit('mediaUpload', { mediaId, mediaUrl: 'file:///a.jpg' });
	expect(heard).toEqual([false, true]);
});
