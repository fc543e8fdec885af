/** The events with which a host reports on its uploads. */
import { host } from '../modules/host';

/** The address of the site that the files are uploaded to. */
export const SITE = 'https://site.example';

/** Reports the state of an upload, as the number that hosts send for it. */
export const reportUpload = (mediaId: number, state: number) =>
	host.send('mediaUpload', { mediaId, state, progress: 0.5 });

export const finishUpload = (
	mediaId: number,
	mediaServerId: number,
	mediaUrl = `${SITE}/${mediaServerId}`,
) => host.send('mediaUpload', { mediaId, state: 2, mediaServerId, mediaUrl });

/**
 * Answers a request for media like a site that has a record for every id. Returns undefined for any other
 * path.
 */
export function answerMedia<Answer>(path: string, recordOf: (id: number) => Answer) {
	const [, one, many] = /media(?:\/(\d+)|.*include=([^&]+))/.exec(path) ?? [];
	if (many) return decodeURIComponent(many).split(',').map(Number).map(recordOf);
	return one && recordOf(Number(one));
}
