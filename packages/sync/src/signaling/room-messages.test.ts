import { expect, it, vi } from 'vitest';
import { type RoomMessage, handleRoomMessage } from './room-messages';

const announce: RoomMessage = { type: 'announce', from: 'other' };
const signal = (type: string, token?: number): RoomMessage => ({
	type: 'signal',
	from: 'other',
	to: 'me',
	token,
	signal: { type },
});

interface Outcome {
	/**
	 * Which connection was created, if any: one in which this editor makes the offer, or one in which it
	 * answers an offer.
	 */
	created?: 'offering' | 'answering';
	signalled?: boolean;
	/** The token of this editor's own offer, if the offer is still valid afterwards. */
	token?: number;
}

it.each<[string, RoomMessage | null, { token?: number; isKnown?: boolean }, Outcome]>([
	['an editor who has come', announce, {}, { created: 'offering' }],
	['one who is connected already', announce, { isKnown: true, token: 5 }, { token: 5 }],
	['an offer', signal('offer', 3), {}, { created: 'answering', signalled: true }],
	['an offer that ours beats', signal('offer', 3), { token: 5 }, { token: 5 }],
	['an offer that beats ours', signal('offer', 7), { token: 5 }, { signalled: true }],
	['an answer to our offer', signal('answer'), { token: 5 }, { signalled: true }],
	['an answer without an offer', signal('answer'), {}, { created: 'answering', signalled: true }],
	['a candidate', signal('candidate'), { token: 5 }, { signalled: true, token: 5 }],
	['nothing', null, {}, {}],
	['our own message', { ...announce, from: 'me' }, {}, {}],
	['a message to somebody else', { ...signal('offer'), to: 'third' } as RoomMessage, {}, {}],
	['an editor in this browser', { ...announce, from: 'near' }, {}, {}],
])('handles %s', (_what, message, { token, isKnown = token !== undefined }, outcome) => {
	const peer = { signal: vi.fn() };
	const emit = vi.fn();
	const known = { glareToken: token, peer };
	const webrtcConns = new Map(isKnown ? [['other', known]] : []);
	const room = {
		peerId: 'me',
		bcConns: new Set(['near']),
		webrtcConns,
		provider: { maxConns: 1, emit },
	};
	const create = vi.fn((_peerId: string, _isInitiator: boolean) => ({ peer }));
	handleRoomMessage(room, message, create);

	const isOffering = outcome.created === 'offering';
	expect(create.mock.calls).toEqual(outcome.created ? [['other', isOffering]] : []);
	expect(peer.signal).toHaveBeenCalledTimes(outcome.signalled ? 1 : 0);
	expect(known.glareToken).toBe(outcome.token);
	const change = { removed: [], added: ['other'], webrtcPeers: ['other'], bcPeers: ['near'] };
	expect(emit.mock.calls).toEqual(outcome.created ? [['peers', [change]]] : []);
});

it('takes nobody more into a full room, but still answers offers', () => {
	const emit = vi.fn();
	const peer = { signal: vi.fn() };
	const webrtcConns = new Map([['third', { peer }]]);
	const room = {
		peerId: 'me',
		bcConns: new Set<string>(),
		webrtcConns,
		provider: { maxConns: 1, emit },
	};
	handleRoomMessage(room, announce, () => ({ peer }));
	expect([...webrtcConns.keys()]).toEqual(['third']);
	expect(emit).not.toHaveBeenCalled();
	handleRoomMessage(room, signal('offer', 1), () => ({ peer }));
	expect([...webrtcConns.keys()]).toEqual(['third', 'other']);
});
