import bridge, {
	fetchRequest,
	postRequest,
	requestImageFailedRetryDialog,
	requestImageUploadCancelDialog,
	requestMediaImport,
	requestMediaPicker,
	mediaUploadSync,
	showUserSuggestions,
	subscribeMediaUpload,
	subscribeParentGetHtml,
	type MediaUploadPayload,
	type PickedMedia,
} from '@veltrane/host';
import { beforeEach, describe, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';

import { keepFile, loadable } from '../native/files';
import { Host } from './host';
import { shortMemory } from './memory';
import type { UploadManner } from './uploads';

const tap = (name: string) => userEvent.click(page.getByRole('button', { name, exact: true }));

let host: Host;
let reports: MediaUploadPayload[];
const lastReport = () => reports.at(-1);

beforeEach(() => {
	document.body.replaceChildren();
	host = new Host({ uploadTime: 100 });
	reports = [];
	const subscription = subscribeMediaUpload((report) => reports.push(report));
	return () => {
		subscription.remove();
		host.uploads.stop();
	};
});

/** Opens the media picker as the editor does, and taps the media with these names. */
async function pick(source: string, types: string[], names: string[], multiple = false) {
	const picked = new Promise<unknown>((resolve) => {
		requestMediaPicker(source, types, multiple, resolve);
	});
	for (const name of names) await tap(name);
	if (multiple) await tap('Add');
	return picked;
}

const pickPhoto = async () =>
	(await pick('DEVICE_MEDIA_LIBRARY', ['image'], ['Lemons'])) as PickedMedia;

describe('a file of the phone', () => {
	test('is shown from the phone until it is on the site, and stays there', async () => {
		const photo = await pickPhoto();
		expect(photo).toMatchObject({ type: 'image', url: expect.stringMatching(/^file:.*\.jpg$/) });
		await expect.poll(lastReport).toMatchObject({ mediaId: photo.id, state: 2 });

		expect(reports.map(({ state }) => state)).toEqual([...Array(9).fill(1), 2]);
		const { mediaServerId, mediaUrl } = lastReport()!;
		expect(mediaUrl).toMatch(/^https:/);
		const shown = new Image();
		shown.src = loadable(mediaUrl!);
		await shown.decode();
		expect(shown.naturalWidth).toBe(900);
		const record = JSON.parse((await fetchRequest(`/vt/v2/media/${mediaServerId}`)) as string);
		expect(record).toMatchObject({ id: mediaServerId, source_url: mediaUrl });
	});

	test('waits for the connection, fails, is sent again and is stopped', async () => {
		// So slow that no progress is reported between the steps below.
		host = new Host({ uploadTime: 1_000_000 });
		const { id } = await pickPhoto();
		host.connect(false);
		expect(lastReport()).toMatchObject({ mediaId: id, state: 11 });
		host.connect(true);
		expect(lastReport()).toMatchObject({ state: 1 });
		host.uploads.fail(Number(id));
		expect(lastReport()).toMatchObject({ state: 3 });
		requestImageFailedRetryDialog(id);
		await tap('Try again');
		await expect.poll(lastReport).toMatchObject({ state: 1, progress: 0 });
		requestImageUploadCancelDialog(id);
		await tap('Stop');
		await expect.poll(lastReport).toEqual({ mediaId: id, state: 4 });
		// The cancelled file stays available, because the user may undo the removal of its block.
		mediaUploadSync();
		expect(lastReport()).toMatchObject({ mediaId: id, state: 3 });
	});

	test('that the editor holds without an id is taken on', async () => {
		const url = keepFile(new File(['x'], 'notes.txt', { type: 'text/plain' }));
		const taken = vi.fn<(id: number | string, url: string) => void>();
		requestMediaImport(url, taken);
		expect(taken).toHaveBeenCalledWith(expect.any(Number), url);
		await expect.poll(lastReport).toMatchObject({ mediaId: taken.mock.calls[0]![0], state: 2 });
	});
});

test('files are sent in the manner that was chosen', async () => {
	const memory = shortMemory();
	const pickFrom = async (uploadManner: UploadManner) => {
		host.uploads.stop();
		reports = [];
		host = new Host({ memory, uploadManner, uploadTime: 100 });
		const { id } = await pickPhoto();
		const reported = reports.map(({ state }) => state);
		await expect.poll(() => lastReport()?.state).toBeGreaterThan(1);
		return { id, reported, end: lastReport() };
	};
	expect((await pickFrom('texts')).id).toBe('F-9001');
	expect((await pickFrom('late')).reported.at(-1)).toBe(2);
	expect((await pickFrom('refused')).end).toMatchObject({ mediaId: 9003, state: 3 });
	expect((await pickFrom('anew')).id).toBe(9001);
});

test('media of the site come as they are, several together', async () => {
	const picked = await pick('SITE_MEDIA_LIBRARY', ['image'], ['Harbour', 'Pines'], true);
	expect(picked).toEqual([
		expect.objectContaining({ id: 1, type: 'image', caption: 'The last boat home' }),
		expect.objectContaining({ id: 3, alt: 'Pines below a snowy peak' }),
	]);
	expect(reports).toEqual([]);
});

test.each([
	['/vt/v2/media/1?context=edit', { id: 1, media_type: 'image' }],
	['/vt/v2/media?include=3,1', [{ id: 1 }, { id: 3 }]],
	['/vt/v2/search?search=QUAY&per_page=10', [{ title: 'Walking the old quay' }]],
	['/vt/v2/blocks/201', { title: { raw: 'Opening hours' } }],
	['/oembed/1.0/proxy?url=https%3A%2F%2Fwww.films.example%2F1', { provider_name: 'Films' }],
])('the site answers %s', async (path, expected) => {
	expect(JSON.parse((await fetchRequest(path)) as string)).toMatchObject(expected);
});

test('requests fail with a status, or without one when there is no connection', async () => {
	await expect(fetchRequest('/vt/v2/media/999')).rejects.toMatchObject({ code: 404 });
	await expect(postRequest('/vt/v2/media', {})).rejects.toMatchObject({ code: 404 });
	host.connect(false);
	await expect(fetchRequest('/vt/v2/media/1')).rejects.not.toHaveProperty('code');
});

test('a name is picked, or none is', async () => {
	const name = showUserSuggestions();
	await tap('grace');
	await expect(name).resolves.toBe('grace');
	const none = showUserSuggestions().catch((error: Error) => error.message);
	await userEvent.keyboard('{Escape}');
	await expect(none).resolves.toBe('Nothing was picked.');
});

test('the post is kept a moment after the last edit', async () => {
	const memory = shortMemory();
	host = new Host({ memory, savesAs: 'post' });
	const counts = { characterCount: 3, wordCount: 1, paragraphCount: 1, blockCount: 1 };
	const asked = subscribeParentGetHtml(() =>
		bridge.provideToNative_Html('one', 'One', true, counts),
	);
	bridge.editorDidAutosave();
	bridge.editorDidAutosave();
	await expect.poll(() => memory.read('post')).toEqual({ html: 'one', title: 'One' });
	expect(host.state.log.filter(({ name }) => name === 'requestGetHtml')).toHaveLength(1);
	asked.remove();
});
