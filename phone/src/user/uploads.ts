/** What a host tells of the files that it uploads. */
import { host } from '../modules/host';

/** Where the uploaded files are found. */
export const SITE = 'https://site.example';

/** Tells how an upload stands, by the number that hosts send. */
export const reportUpload = (mediaId: number, state: number) =>
	host.send('mediaUpload', { mediaId, state, progress: 0.5 });

export const finishUpload = (
	mediaId: number,
	mediaServerId: number,
	mediaUrl = `${SITE}/${mediaServerId}`,
) => host.send('mediaUpload', { mediaId, state: 2, mediaServerId, mediaUrl });

/** What a site answers that has a record for every number; nothing where it isn't asked for media. */
export function answerMedia<Answer>(path: string, recordOf: (id: number) => Answer) {
	const [, one, many] = /media(?:\/(\d+)|.*include=([^&]+))/.exec(path) ?? [];
	if (many) return decodeURIComponent(many).split(',').map(Number).map(recordOf);
	return one && recordOf(Number(one));
}
