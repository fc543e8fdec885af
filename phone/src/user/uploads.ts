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
