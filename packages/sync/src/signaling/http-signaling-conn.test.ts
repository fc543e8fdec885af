import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { Doc } from 'yjs';
import { HttpSignalingConn, connectionTo } from './http-signaling-conn';
import { decryptMessage, encryptMessage } from './room-cipher';
import type { RoomMessage } from './room-messages';
import { WebrtcProviderWithHttpSignaling } from './webrtc-provider';

const URL = 'https://site.test/ajax?lang=en';

/** Replaces the browser's `EventSource`. The test decides which messages arrive. */
class ScriptedStream {
	static readonly all: ScriptedStream[] = [];
	onopen = () => {};
	onmessage = (_event: { data: string }) => {};
	isClosed = false;
	constructor(readonly url: string) {
		ScriptedStream.all.push(this);
	}
	close() {
		this.isClosed = true;
	}
	say(...messages: object[]) {
		this.onmessage({ data: JSON.stringify(messages) });
	}
}

const posted: Record<string, string>[] = [];
const takeMessages = () => posted.splice(0).map(({ message }) => JSON.parse(message!));

beforeEach(() => {
	vi.useFakeTimers({
		toFake: ['setTimeout', 'setInterval', 'clearTimeout', 'clearInterval', 'Date'],
	});
	vi.stubGlobal('EventSource', ScriptedStream);
	vi.stubGlobal('fetch', async (url: string, { body }: { body: URLSearchParams }) => {
		const ok = url === URL;
		if (ok) {
			posted.push(Object.fromEntries(body));
		}
		return { ok };
	});
});

afterEach(() => {
	posted.length = ScriptedStream.all.length = 0;
	vi.useRealTimers();
	vi.unstubAllGlobals();
});

function connect() {
	const connection = new HttpSignalingConn(URL);
	const events: string[] = [];
	connection.on('connect', () => events.push('connect'));
	connection.on('disconnect', () => events.push('disconnect'));
	connection.on('message', ({ type }) => events.push(type));
	return { connection, events, stream: ScriptedStream.all[0]! };
}

it('says who it is to the server, on the stream and with each message', () => {
	const { connection, events, stream } = connect();
	const { searchParams } = new globalThis.URL(stream.url);
	expect(Object.fromEntries(searchParams)).toEqual({
		lang: 'en',
		subscriber_id: expect.stringMatching(/^[1-9]\d{5}$/),
		action: 'tessaro_signaling_server',
	});
	stream.onopen();
	stream.onopen();
	expect(events).toEqual(['connect']);
	expect(posted).toEqual([
		{
			subscriber_id: searchParams.get('subscriber_id'),
			action: 'tessaro_signaling_server',
			message: '{"type":"subscribe","topics":[]}',
		},
	]);
	connection.destroy();
});

it('asks whether the server is there 15 seconds after it last said so', () => {
	const { connection, events, stream } = connect();
	stream.onopen();
	takeMessages();
	vi.advanceTimersByTime(10_000);
	stream.say({ type: 'pong' }, { type: 'other' });
	expect(events.slice(1)).toEqual(['pong', 'other']);
	vi.advanceTimersByTime(14_999);
	expect(posted).toEqual([]);
	vi.advanceTimersByTime(1);
	expect(takeMessages()).toEqual([{ type: 'ping' }]);
	vi.advanceTimersByTime(15_000);
	expect(posted).toEqual([]);
	connection.destroy();
});

it('closes a stream that has been silent, and opens another one only when asked to', () => {
	const { connection, events, stream } = connect();
	stream.onopen();
	vi.advanceTimersByTime(30_000);
	expect(stream.isClosed).toBe(false);
	vi.advanceTimersByTime(15_000);
	expect(stream.isClosed).toBe(true);
	expect(events).toEqual(['connect', 'disconnect']);
	takeMessages();
	connection.send({ type: 'ping' });
	vi.advanceTimersByTime(60_000);
	expect(posted).toEqual([]);
	expect(ScriptedStream.all).toHaveLength(1);

	connection.connect();
	connection.connect();
	expect(ScriptedStream.all).toHaveLength(2);
	expect(connection).toMatchObject({ connected: false, connecting: true });
	connection.disconnect();
	expect(connection).toMatchObject({ connecting: false, unsuccessfulReconnects: 1 });
	expect(events).toEqual(['connect', 'disconnect']);
	connection.destroy();
});

it.each(['no JSON', '', '{"type":"pong"}', '[null]'])('ignores an event of %j', (data) => {
	const { connection, events, stream } = connect();
	stream.onmessage({ data });
	expect(events).toEqual([]);
	connection.destroy();
});

it('brings all rooms to the server over one connection, the late ones too', async () => {
	const open = (name: string) =>
		new WebrtcProviderWithHttpSignaling(name, new Doc(), { signaling: [URL], password: 'secret' });
	const early = open('post-1');
	await early.key;
	const [stream] = ScriptedStream.all;
	stream!.onopen();
	const late = open('post-2');
	expect(late.signalingConns).toEqual(early.signalingConns);
	expect(ScriptedStream.all).toHaveLength(1);

	await expect.poll(() => posted).toHaveLength(4);
	const messages = takeMessages();
	expect(messages.filter(({ type }) => type === 'subscribe')).toEqual([
		{ type: 'subscribe', topics: ['post-1'] },
		{ type: 'subscribe', topics: ['post-2'] },
	]);
	for (const { room } of [early, late]) {
		const { data } = messages.find(({ topic }) => topic === room!.name);
		const announced = { type: 'announce', from: room!.peerId };
		expect(await decryptMessage(data, room!.key)).toEqual(announced);
	}

	// Messages for an unknown room are ignored, and so are messages from somebody without the password.
	stream!.say(
		{ type: 'publish', topic: 'post-3', data: messages[1].data },
		{ type: 'publish', topic: 'post-1', data: 'AAAA' },
		{ type: 'publish', topic: 'post-1', data: { type: 'announce', from: 'stranger' } },
	);
	await vi.advanceTimersByTimeAsync(0);
	expect(early.room!.webrtcConns.size).toBe(0);

	// If an editor loses the connection to another one, it searches for that editor again.
	early.emit('peers', [{ removed: ['other'], added: [], webrtcPeers: [], bcPeers: [] }]);
	await expect.poll(() => posted).toHaveLength(2);
	expect(takeMessages()).toMatchObject([
		{ type: 'subscribe', topics: ['post-1'] },
		{ type: 'publish', topic: 'post-1' },
	]);

	connectionTo(URL).disconnect();
	const latest = open('post-3');
	expect(ScriptedStream.all).toHaveLength(2);

	for (const { doc } of [early, late, latest]) {
		doc.destroy();
	}
	connectionTo(URL).destroy();
});

it('finds the others again after the line was away, also where only one end has lost it', async () => {
	const signaling = [URL];
	const provider = new WebrtcProviderWithHttpSignaling('post-1', new Doc(), {
		signaling,
		password: 'secret',
	});
	await provider.key;
	const room = provider.room!;
	/** Whether the editor has announced itself over the last stream. */
	const isCalling = () =>
		posted.some(
			({ subscriber_id: id, message }) =>
				ScriptedStream.all.at(-1)!.url.includes(id!) && message!.includes('"publish"'),
		);
	// Each stream gets no messages for 45 seconds, so the editor replaces it with a new one.
	for (const count of [1, 2, 3]) {
		expect(ScriptedStream.all).toHaveLength(count);
		ScriptedStream.all.at(-1)!.onopen();
		await expect.poll(isCalling).toBe(true);
		vi.advanceTimersByTime(45_000);
	}

	// An editor that offers a connection must have lost its former one, so the former one is closed here too. So
	// is an attempt of this editor that is older than the offer.
	for (const state of [{ connected: true }, { glareToken: 1 }]) {
		const close = (_event: 'close', then: () => void) => then();
		const peer = { initiator: true, once: close, signal: vi.fn() };
		const former = { ...state, peer, destroy: vi.fn() };
		room.webrtcConns.set('other', former as never);
		const signal = { type: 'offer' };
		const offer = { type: 'signal', from: 'other', to: room.peerId, token: 2, signal };
		const data = await encryptMessage(offer as RoomMessage, room.key);
		ScriptedStream.all.at(-1)!.say({ type: 'publish', topic: room.name, data });
		await expect.poll(() => former.destroy.mock.calls).toHaveLength(1);
		room.webrtcConns.clear();
	}
	provider.doc.destroy();
	connectionTo(URL).destroy();
});
