import type { MediaId, MediaUploadPayload, PickedMedia } from '@veltrane/host';

import { fileAt, keepFile, keepFileAt } from '../native/files';
import type { Memory } from './memory';
import { SITE_ADDRESS } from './site/address';
import type { MediaType } from './site/media';
import type { Site } from './site/site';

/**
 * The ways in which a host's uploads may differ from the usual: `texts` uses strings as file ids, `anew`
 * restarts the ids with each post, `late` answers the media picker long after the upload has begun, and
 * `refused` lets every upload fail.
 */
export const uploadManners = ['texts', 'anew', 'late', 'refused'] as const;
export type UploadManner = (typeof uploadManners)[number];

/** A file that isn't on the site yet. If its upload was stopped or has failed, it can be started again. */
export interface Upload {
	mediaId: MediaId;
	/** The file's address on the phone. */
	file: string;
	name: string;
	type: MediaType;
	state: 'uploading' | 'paused' | 'failed';
	progress: number;
}

const states = { uploading: 1, succeeded: 2, failed: 3, reset: 4, paused: 11 };
const STEPS = 10;
const FIRST_ID = 9001;

export const mediaTypeOf = ({ type }: Blob): MediaType =>
	(['image', 'video', 'audio'] as const).find((known) => type.startsWith(known)) ?? 'file';

interface Listeners {
	report(payload: MediaUploadPayload): void;
	changed(uploads: readonly Upload[]): void;
}

/** Simulates the uploads of the phone's files to the site, and reports their progress like a host. */
export class Uploads {
	private uploads: readonly Upload[] = [];
	private timer: ReturnType<typeof setInterval> | undefined;

	constructor(
		private readonly site: Site,
		private readonly memory: Memory,
		/** How many milliseconds the upload of a file takes. */
		private readonly duration: number,
		private readonly manner: UploadManner | undefined,
		private readonly listeners: Listeners,
	) {
		if (manner === 'anew') memory.write('nextUpload', FIRST_ID);
		// Uploads don't continue between visits, so those that were pending at the last visit have failed.
		const left = (manner !== 'anew' && memory.read<Upload[]>('uploads')) || [];
		this.set(left.map((upload) => ({ ...upload, state: 'failed' })));
	}

	/** How many milliseconds after the start of an upload the host answers the media picker. */
	get answerDelay(): number {
		return this.manner === 'late' ? 1.5 * this.duration : 0;
	}

	/**
	 * Starts the upload of a file. Returns the id and the local address that the editor uses until the file
	 * is on the site.
	 */
	start(file: File, address = keepFile(file)): PickedMedia {
		const running = this.uploads.find((upload) => upload.file === address);
		if (running) {
			if (running.state === 'failed') this.resume(running.mediaId);
			return { id: running.mediaId, url: address, type: running.type };
		}
		const count = this.memory.read<number>('nextUpload') ?? FIRST_ID;
		this.memory.write('nextUpload', count + 1);
		const mediaId = this.manner === 'texts' ? `F-${count}` : count;
		const type = mediaTypeOf(file);
		const upload: Upload = {
			mediaId,
			file: address,
			name: file.name,
			type,
			state: 'uploading',
			progress: 0,
		};
		this.set([...this.uploads, upload]);
		return { id: mediaId, url: address, type };
	}

	/** Reports the state of every file that isn't on the site yet. */
	sync(): void {
		for (const upload of this.uploads) this.tell(upload);
	}

	pause(mediaId: MediaId): void {
		this.change(mediaId, { state: 'paused' });
	}

	/** Continues a paused upload, or restarts a failed one. */
	resume(mediaId: MediaId): void {
		const isFailed = this.find(mediaId)?.state === 'failed';
		this.change(mediaId, { state: 'uploading', ...(isFailed && { progress: 0 }) });
	}

	fail(mediaId: MediaId): void {
		this.change(mediaId, { state: 'failed' });
	}

	/** Stops an upload without notifying the editor, which has already removed the file. */
	cancel(mediaId: MediaId): void {
		this.set(
			this.uploads.map((upload) =>
				upload.mediaId === mediaId ? { ...upload, state: 'failed' } : upload,
			),
		);
	}

	/** Stops an upload and makes the editor remove the file. */
	reset(mediaId: MediaId): void {
		if (!this.find(mediaId)) return;
		this.cancel(mediaId);
		this.listeners.report({ mediaId, state: states.reset });
	}

	find(mediaId: unknown): Upload | undefined {
		return this.uploads.find((upload) => upload.mediaId === mediaId);
	}

	private change(mediaId: MediaId, change: Partial<Upload>): void {
		const upload = this.find(mediaId);
		if (!upload) return;
		const next = { ...upload, ...change };
		this.set(this.uploads.map((other) => (other === upload ? next : other)));
		this.tell(next);
	}

	private tell({ mediaId, state, progress, file }: Upload): void {
		this.listeners.report({ mediaId, state: states[state], progress, mediaUrl: file });
	}

	private set(uploads: readonly Upload[]): void {
		this.uploads = uploads;
		this.memory.write('uploads', uploads);
		this.listeners.changed(uploads);
		const isRunning = uploads.some(({ state }) => state === 'uploading');
		if (isRunning) this.timer ??= setInterval(this.advance, this.duration / STEPS);
		else this.stop();
	}

	/** Sends nothing more until an upload is started or continued. */
	stop(): void {
		clearInterval(this.timer);
		this.timer = undefined;
	}

	private readonly advance = () => {
		for (const upload of this.uploads) {
			if (upload.state !== 'uploading') continue;
			const progress = (Math.round(upload.progress * STEPS) + 1) / STEPS;
			if (progress < 1) this.change(upload.mediaId, { progress });
			else if (this.manner === 'refused') this.fail(upload.mediaId);
			else this.finish(upload);
		}
	};

	private finish({ mediaId, file, name, type }: Upload): void {
		const url = `${SITE_ADDRESS}uploads/${mediaId}/${encodeURIComponent(name)}`;
		keepFileAt(url, fileAt(file)!);
		const media = this.site.add({ type, title: name, url });
		this.set(this.uploads.filter((upload) => upload.mediaId !== mediaId));
		this.listeners.report({
			mediaId,
			state: states.succeeded,
			progress: 1,
			mediaUrl: media.url,
			mediaServerId: media.id,
			...this.site.metadataOf(media),
		});
	}
}
