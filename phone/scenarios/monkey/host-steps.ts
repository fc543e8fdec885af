/** What a host may do at any moment. */
import type { Random } from '@veltrane/blocks/testing/random';
import type { HostEventName, HostEvents } from '@veltrane/host';
import { answering, host, paragraphs, postOf, wait } from '@veltrane/phone';
import { TEXTS } from './first-post';
import type { Session, Step } from './session';

const SITE = 'https://site.example';

/** A host says nothing twice of one id, also not in a later post. */
let lastId = 1000;

function newMedia({ random, uploads }: Session, type: string) {
	const id = ++lastId;
	const isLocal = random.chance(0.5);
	if (isLocal) uploads.push(id);
	return { id, type, url: isLocal ? `file:///${id}.bin` : `${SITE}/${id}.bin` };
}

/** Lets the host's pickers answer. */
export function answerPickers(session: Session): void {
	host.answer({
		requestMediaPickFrom(_source, types, multiple, answer) {
			const pick = () => newMedia(session, session.random.pick(types).replace('any', 'file'));
			answering(multiple ? [pick(), pick()] : pick())(answer);
		},
		showUserSuggestions: async () => 'somebody',
		showXpostSuggestions: async () => 'elsewhere',
	});
}

/** Often the next step comes before the editor has come to rest. */
const settle = (random: Random) => wait(random.pick([0, 50, 1200]));

const sending =
	<Name extends HostEventName>(
		name: Name,
		payloadOf: (session: Session) => HostEvents[Name] | false = () => undefined as never,
	): Step =>
	async (session) => {
		const payload = payloadOf(session);
		if (payload === false) return;
		session.note(`host: ${name}`, payload);
		host.send(name, ...([payload] as never));
		await settle(session.random);
	};

export const toggleMode = sending('toggleHTMLMode');

export const hostSteps: [weight: number, Step][] = [
	[5, sending('onUndoPressed')],
	[3, sending('onRedoPressed')],
	[2, toggleMode],
	[1, sending('setTitle', ({ random }) => ({ title: random.pick(['', 'New <title>']) }))],
	[1, sending('onContentUpdate', () => ({ content: '# Dictated\n\nSome *words*\n\n- a\n- b' }))],
	[
		0.5,
		sending('updateHtml', ({ random }) => ({
			html: postOf(random.pick(TEXTS), random.pick(TEXTS)),
		})),
	],
	[
		1,
		sending('replaceBlock', ({ random, clientIds }) => {
			const clientId = random.pick(clientIds());
			return Boolean(clientId) && { clientId, html: paragraphs('Replaced') };
		}),
	],
	[
		2,
		sending('mediaAppend', (session) => {
			const mediaType = session.random.pick(['image', 'image', 'video', 'audio', 'file']);
			const { id, url } = newMedia(session, mediaType);
			return { mediaType, mediaId: id, mediaUrl: url };
		}),
	],
	[
		4,
		sending('mediaUpload', ({ random, uploads }) => {
			if (uploads.length === 0) return false;
			const mediaId = random.pick(uploads);
			const state = random.pick([1, 2, 2, 3, 4, 11]);
			if (state === 2 || state === 4) uploads.splice(uploads.indexOf(mediaId), 1);
			if (state !== 2) return { mediaId, state, progress: 0.5 };
			return { mediaId, state, mediaServerId: ++lastId, mediaUrl: `${SITE}/${lastId}.bin` };
		}),
	],
	[0.5, sending('setFocusOnTitle')],
	[0.5, sending('postHasBeenJustSaved')],
	[0.5, sending('notifyModalClosed')],
	[0.5, sending('showNotice', () => ({ message: 'Saved' }))],
	[0.5, sending('featuredImageIdNativeUpdated', () => ({ featuredImageId: lastId }))],
	[0.5, sending('connectionStatusChange', ({ random }) => ({ isConnected: random.chance(0.5) }))],
	[0.5, sending('updateEditorSettings', () => ({ galleryWithImageBlocks: true }))],
];
