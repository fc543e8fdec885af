/** The steps of the random sessions that the host takes, such as events that it may send at any moment. */
import type { Random } from '@veltrane/blocks/testing/random';
import type { HostEventName, HostEvents, PickedMedia } from '@veltrane/host';
import {
	answerMedia,
	answering,
	fault,
	handOver,
	host,
	paragraphs,
	postOf,
	wait,
} from '@veltrane/phone';
import { TEXTS } from './first-post';
import type { Session, Step } from './session';

const SITE = 'https://site.example';

/** The last media id that the simulated site has assigned. */
let lastId = 1000;

function newFile({ manners, uploads }: Session, type: string, count: number): PickedMedia {
	const id = manners.pick([count, String(count), `F-${count}`]);
	const file = { id, type, url: `${manners.pick(['file://', 'content://media'])}/${count}.bin` };
	uploads.push(file);
	return file;
}

const thumbnailOf = ({ url }: PickedMedia) => `${url}.jpg`;

function newMedia(session: Session, type: string): PickedMedia {
	return session.random.chance(0.5)
		? newFile(session, type, ++session.files)
		: { id: ++lastId, type, url: `${SITE}/${lastId}.bin` };
}

const recordOf = (id: number) => ({
	id,
	link: `${SITE}/page/${id}`,
	source_url: `${SITE}/${id}.bin`,
	media_details: { sizes: { large: { source_url: `${SITE}/${id}.bin?large` } } },
});

/** The answers that hosts give if the user cancels a picker. */
const NOTHING = [null, {}, { id: null, url: null }, { id: 1, url: null }];

const refusal = (code: string) => Object.assign(new Error('No answer'), { code });

async function fetchRequest(path: string) {
	const answer = answerMedia(path, recordOf);
	if (!answer) throw refusal('404');
	return answer;
}

/**
 * Makes the host's media pickers answer, often with a delay. By then the site may already have the picked
 * file.
 */
export function answerPickers(session: Session): void {
	const { manners, random } = session;
	// Many hosts number their files as the site numbers its media, so that a file and another medium may have
	// the same id.
	session.files = manners.pick([0, lastId, lastId]);
	const soon = (answer: () => void) => void setTimeout(answer, manners.pick([0, 100, 1000]));
	const pick = (type: string) => {
		const media = newMedia(session, type);
		return manners.chance(0.2) ? manners.pick(NOTHING) : media;
	};
	host.answer({
		async fetchRequest(path) {
			if (manners.chance(0.2)) throw refusal('503');
			return fetchRequest(path);
		},
		requestMediaPickFrom(_source, types, multiple, answer) {
			const one = () => pick(random.pick(types).replace('any', 'file'));
			const picked = multiple ? [one(), one()] : one();
			soon(() => answering(picked as never)(answer));
		},
		requestMediaEditor(_url, answer) {
			const edited = pick('image');
			soon(() => answering(edited as never)(answer));
		},
		requestMediaImport(_url, answer) {
			const { id, url } = newFile(session, 'image', ++session.files);
			soon(() => answering(id, url)(answer));
		},
		logException: manners.pick([answering(), () => {}]),
		showUserSuggestions: async () => 'somebody',
		showXpostSuggestions: async () => 'elsewhere',
	});
}

/** Waits for a random time. Often the next step begins before the editor has finished the previous one. */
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

const successOf = ({ id }: PickedMedia) => ({
	mediaId: id,
	state: 2,
	mediaServerId: ++lastId,
	mediaUrl: `${SITE}/${lastId}.bin`,
});

/**
 * Returns the addresses and ids of the media in each block. The rest of the HTML isn't compared, because the
 * editor may derive other changes meanwhile.
 */
const mediaOf = (html: string) =>
	html
		.split(/\n\n(?=<!-- vt:)/)
		.map(
			(piece) =>
				piece.match(/(?:https?|file|content):[^"\\<]+|"(?:id|mediaId)":[^,}]+/g)?.join() ?? '',
		);

/**
 * Completes every upload that is still pending, even if it was paused or had failed. Only the address and id
 * of the uploaded file may change in the post.
 */
export async function finishUploads({ note, uploads }: Session): Promise<void> {
	// The site answers all requests again, and the editor first repeats those that had failed.
	host.answer({ fetchRequest });
	host.send('connectionStatusChange', { isConnected: true });
	await wait(1500);
	for (const file of uploads.splice(0)) {
		const before = mediaOf((await handOver()).html);
		const end = successOf(file);
		note('host: mediaUpload', end);
		host.send('mediaUpload', end);
		await wait(500);
		const { html } = await handOver();
		const after = mediaOf(html);
		const others = before.filter((piece, at) => piece !== after[at] && !piece.includes(file.url));
		if (others.length > 0)
			fault(`${file.url} has changed others:\n${others.join('\n\n')}\nto\n${html}`);
	}
}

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
		sending('mediaUpload', ({ manners, random, uploads }) => {
			const file = random.pick(uploads);
			const state = random.pick([1, 2, 2, 3, 4, 11]);
			if (!file) return false;
			// Some hosts report a finished upload without the file's address.
			if (state === 2 && manners.chance(0.2)) return { mediaId: file.id, state };
			if (state === 2 || state === 4) uploads.splice(uploads.indexOf(file), 1);
			if (state === 2) return successOf(file);
			const thumbnail = state === 1 && manners.chance(0.5) && { mediaUrl: thumbnailOf(file) };
			return { mediaId: file.id, state, progress: 0.5, ...thumbnail };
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
