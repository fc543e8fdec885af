import { type MediaId, type MediaUploadPayload, subscribeMediaUpload } from '@veltrane/host';
import { MEDIA_UPLOAD_STATE_SUCCEEDED } from './upload-states';

/** A file of the phone on its way to the site, and the host's report once it is there. */
interface SentFile {
	urls: Set<string>;
	arrival?: MediaUploadPayload;
}

const files = new Map<MediaId, SentFile>();
let isListening = false;

function note(report: MediaUploadPayload): void {
	const file = files.get(report.mediaId);
	if (file && report.state === MEDIA_UPLOAD_STATE_SUCCEEDED) {
		file.arrival = report;
	}
}

/**
 * Where a file of the phone is on the site, if it has been sent there. Hosts say so once, and undo or a
 * post that is opened again can bring the phone's address back long after.
 */
export function getArrival(mediaId: MediaId, url: string): MediaUploadPayload | undefined {
	if (!isListening) {
		isListening = true;
		subscribeMediaUpload(note);
	}
	let file = files.get(mediaId);
	if (!file || (file.arrival && !file.urls.has(url))) {
		// Hosts may use an id again for another file.
		file = { urls: new Set() };
		files.set(mediaId, file);
	}
	file.urls.add(url);
	return file.arrival;
}
