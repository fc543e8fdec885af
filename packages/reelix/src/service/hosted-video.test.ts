/*
 * Checks how a video's details travel between blocks and a simulated service, and which requests
 * are repeated. `open` answers requests through `serve`, puts two blocks with the same GUID in the
 * editor and starts a read; the tests then change the blocks, save and compare the recorded
 * requests. Timers are fake, so delayed answers arrive only when a test advances the time. Unsent
 * details outlive a test, and any left over would reach the next video with this GUID.
 */
import { store } from '@veltrane/block-editor/store';
import { createBlock } from '@veltrane/blocks';
import { defaultRegistry, dispatch, select } from '@veltrane/data';
import { setFetchHandler } from '@veltrane/fetch';
import { store as noticesStore } from '@veltrane/notices';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import '../testing';
import { HostedVideo } from './hosted-video';
import { fetchVideoItem, getMediaToken } from './requests';

const guid = 'a1B2c3D4';
/**
 * The escaped ampersand and the privacy setting as a string let the first test check the
 * conversion to 'Sea & sky' and 0. A duration other than 0 ends the polling after one read.
 */
const ITEM = {
	post_id: 7,
	title: 'Sea &amp; sky',
	description: 'Calm',
	privacy_setting: '0',
	is_private: false,
	duration: 9,
};
const BUSY = { code: '503', message: 'Busy' };

type Route = 'videos' | 'ownership' | 'jwt' | 'meta';

/** Answers the requests of each route with these replies in turn, and repeats the last one. */
function serve(own: Partial<Record<Route, unknown[]>>) {
	const answers = {
		videos: [ITEM],
		ownership: [{ 'video-belong-to-site': true }],
		jwt: [{ metadata_token: 'T' }],
		meta: [{ data: 200 }],
		...own,
	};
	const asked: Record<Route, unknown[]> = { videos: [], ownership: [], jwt: [], meta: [] };
	setFetchHandler(async ({ path = '', data }) => {
		// The leftmost match counts, so a `videos` path with `metadata_token` in its query is
		// still `videos`. A path of no route makes the handler reject.
		const route = /videos|ownership|jwt|meta$/.exec(path)![0] as Route;
		asked[route].push(route === 'meta' ? data : (path.split('?')[1] ?? ''));
		// The request is already recorded, so the first one gets index 0. With two answers, a
		// third request finds nothing at index 2 and gets the second answer again.
		return answers[route][asked[route].length - 1] ?? answers[route].at(-1);
	});
	return asked;
}

/**
 * The five seconds start at this call, not at the request. Tables of cases hold functions for that
 * reason: a promise made there would use the real timers, before `beforeEach` runs.
 */
const slowly = (answer: unknown) => new Promise((resolve) => setTimeout(resolve, 5000, answer));

function open(own: Partial<Record<Route, unknown[]>> = {}, saved: object = { guid, id: 7 }) {
	const asked = serve(own);
	const blocks = [1, 2].map(() => createBlock('reelix/video', { ...saved }));
	dispatch(store).resetBlocks(blocks);
	// Made anew instead of taken from `getHostedVideo`, which would return the same object again.
	// This is how a test opens a post a second time.
	const video = new HostedVideo(defaultRegistry, guid);
	const stop = video.read({ skipRatingControl: true });
	// Changes a block without telling the comparison, as undo does.
	const restore = (attributes: object, index = 0) =>
		void dispatch(store).updateBlockAttributes(blocks[index]!.clientId, { ...attributes });
	return {
		asked,
		video,
		stop,
		restore,
		attributes: (index = 0) => select(store).getBlockAttributes(blocks[index]!.clientId),
		edit(attributes: object, index = 0) {
			video.comparison.choose({ ...attributes });
			restore(attributes, index);
		},
		// `write` copies the blocks before any timer runs. The two are awaited together, because
		// the write waits behind a read that may need the timers.
		save: () => Promise.all([video.write(), vi.runAllTimersAsync()]),
	};
}

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

test('a block takes what the service has, and only what the user changes is sent, once', async () => {
	const { asked, attributes, edit, restore, save } = open();
	await save();
	expect(attributes()).toMatchObject({ title: 'Sea & sky', privacySetting: 0, duration: 9 });
	expect(asked).toMatchObject({ videos: [''], meta: [] });

	// Undo can bring back the defaults that the block had before the service answered.
	restore({ privacySetting: 1 });
	edit({ description: 'Rough' });
	await save();
	await save();
	expect(asked.meta).toEqual([{ id: 7, description: 'Rough' }]);

	// This undoes a change that was already sent, so 'Calm' has to go out although it was not
	// passed to `choose`.
	restore({ description: 'Calm' });
	await save();
	expect(asked.meta.slice(1)).toEqual([{ id: 7, description: 'Calm' }]);
});

test('a slow answer leaves what the user has changed, and the write waits for it', async () => {
	const { asked, attributes, edit, save } = open({ videos: [slowly(ITEM)] });
	// The service has privacy setting 0 as well, so only the title is left to send.
	edit({ title: 'Mine', privacySetting: 0 });
	await save();
	expect(attributes()).toMatchObject({ title: 'Mine', description: 'Calm' });
	expect(asked.meta).toEqual([{ id: 7, title: 'Mine' }]);
});

test('of copies that differ the latest choice is sent, and the others follow it', async () => {
	const { asked, attributes, edit, save } = open();
	await save();
	edit({ title: 'Earlier' }, 1);
	edit({ title: 'Later' });
	await save();
	// If the first save had left 'Earlier' in the second block, this one would send it.
	await save();
	expect(asked.meta).toEqual([{ id: 7, title: 'Later' }]);
	expect(attributes(1)!.title).toBe('Later');
});

test('a change that is undone while it is on its way stays undone, also on the service', async () => {
	const { asked, attributes, edit, restore, save } = open({
		meta: [new Promise((resolve) => setTimeout(resolve, 60_000, { data: 200 }))],
	});
	await vi.advanceTimersByTimeAsync(100);
	edit({ description: 'Rough' });
	// When the answer comes, the block differs from the copy that `write` took, so 'Rough' isn't
	// put back.
	setTimeout(restore, 1000, { description: 'Calm' });
	await save();
	expect(attributes()!.description).toBe('Calm');
	await save();
	expect(asked.meta).toEqual(['Rough', 'Calm'].map((description) => ({ id: 7, description })));
});

test('a failing service neither locks the video nor gets the defaults, and gets the changes again', async () => {
	// The read fails, so the id 7 comes from the block. The three saves meet a failed ownership
	// check, a refused write and an accepted one.
	const { asked, edit, save, video } = open({
		videos: [BUSY],
		ownership: [BUSY, { 'video-belong-to-site': true }],
		meta: [{ data: 500 }, { data: 200 }],
	});
	edit({ title: 'Mine' });
	await save();
	// Nothing is written until the site has said that the video is its own.
	expect(asked.meta).toEqual([]);
	expect(video.state.isOwn).toBeUndefined();
	expect(video.state).toMatchObject({ isRequestingVideoData: false, error: BUSY });
	await save();
	expect(video.state.error).toEqual({ data: 500 });
	await save();
	expect(asked.meta).toEqual([1, 2].map(() => ({ id: 7, title: 'Mine' })));
	expect(video.state.error).toBeNull();
});

test.each([
	['before', () => BUSY, 1],
	['after', () => slowly(BUSY), 0],
])(
	'a title that the service refuses %s the post is closed is still there when it is opened again, and is sent',
	async (_, refuse, toldAtOnce) => {
		const takeNotices = () => {
			const notices = select(noticesStore).getNotices();
			dispatch(noticesStore).removeAllNotices();
			return notices.map(({ content }) => content);
		};
		const told = [expect.stringMatching(/^Video details could not be saved/)];
		const first = open({ meta: [refuse()] });
		await vi.advanceTimersByTimeAsync(100);
		first.edit({ title: 'Tide' });
		void first.video.write();
		await vi.advanceTimersByTimeAsync(100);
		expect(takeNotices()).toEqual(told.slice(0, toldAtOnce));

		// The title was kept before the service answered, so the new object knows it in both
		// cases. In the 'after' case the refusal arrives during this second opening; its notice
		// has the same id as the one that follows the read, and a single notice is expected.
		const second = open({}, first.attributes()!);
		await vi.runAllTimersAsync();
		expect(second.attributes()!.title).toBe('Tide');
		expect(takeNotices()).toEqual(told);
		await second.save();
		expect(second.asked.meta).toEqual([{ id: 7, title: 'Tide' }]);

		// The user's change has been sent, so the service's title counts again.
		const third = open({}, second.attributes()!);
		await third.save();
		expect(third.attributes()!.title).toBe('Sea & sky');
		expect([third.asked.meta, takeNotices()]).toEqual([[], []]);
	},
);

test.each([
	['was read', slowly.bind(null, ITEM)],
	['could not be read', () => BUSY],
])('a video of another site that %s is never written', async (_, item) => {
	// A reply without the flag, both at the top and in `body`, counts as a no.
	const { asked, edit, save } = open({ videos: [item()], ownership: [{ body: {} }] });
	edit({ title: 'Mine' });
	await save();
	expect(asked.meta).toEqual([]);
});

test('a new video is read until it has a duration, five times at most, and not after its view has gone', async () => {
	const fresh = { ...ITEM, duration: 0 };
	for (const [videos, reads] of [
		[[fresh, fresh, ITEM], 3],
		[[fresh], 5],
	] as const) {
		const { asked, attributes } = open({ videos: [...videos] });
		await vi.runAllTimersAsync();
		expect([asked.videos.length, attributes()!.description]).toEqual([reads, 'Calm']);
	}
	// The first read is stopped in the pause of 1500 ms before the next request, the second while
	// its answer is still awaited.
	for (const getItem of [() => fresh, () => slowly(ITEM)]) {
		const { asked, attributes, stop } = open({ videos: [getItem()] });
		await vi.advanceTimersByTimeAsync(100);
		stop();
		await vi.runAllTimersAsync();
		expect([asked.videos.length, attributes()!.description]).toEqual([1, undefined]);
	}
});

const AUTH = { code: 403, error: 'auth', message: 'Private' };
const BIRTH = { code: 400, message: 'Please supply the birthdate parameters.' };

// A missing birth date adds the token as well, since each repetition treats the video as private.
// The third case ends after three attempts. The last is not repeated, and the token is cut out of
// its message.
test.each([
	[[AUTH, ITEM], ['', 'metadata_token=T'], 7],
	[[BIRTH, ITEM], ['', 'birth_day=1&birth_month=1&birth_year=2000&metadata_token=T'], 7],
	[[AUTH], ['', 'metadata_token=T', 'metadata_token=T'], 'Private'],
	[[{ code: 500, message: 'At ?metadata_token=T' }], [''], 'At ?metadata_token=…'],
])(
	'an item is asked for again after two kinds of failure only (%#)',
	async (videos, queries, outcome) => {
		const asked = serve({ videos });
		const result = await fetchVideoItem({ guid, skipRatingControl: true }).then(
			(item) => item.post_id,
			(error: Error) => error.message,
		);
		expect([asked.videos, result]).toEqual([queries, outcome]);
	},
);

test('only tokens for playing are asked for', async () => {
	// The two refused scopes fail before a request is made, so the one recorded request is for
	// playback. Its reply has no token, which gives null.
	const asked = serve({ jwt: [{}] });
	await expect(getMediaToken('upload', { guid })).rejects.toBe('"upload" scope is not supported.');
	await expect(getMediaToken('other', { guid })).rejects.toBe('Invalid scope');
	expect(await getMediaToken('playback', { guid })).toEqual({ token: null });
	expect(asked.jwt).toHaveLength(1);
});
