/** Which files of the phone are still wanted, so that the host doesn't send to the site what the writer took back. */
import { parse } from '@veltrane/blocks';
import { getClipboard } from '@veltrane/components/plain';
import { doAction, hasAction } from '@veltrane/hooks';
import { type MediaId, mediaUploadSync, requestImageUploadCancel } from '@veltrane/host';
import { getUploadState, isAwaited, noteCancelled, noteSilence } from './ledger';
import { filesIn } from './local-files';

/** The files of what was cut or copied last, which may come back at another place. */
function getCopiedFiles(): Set<MediaId | undefined> {
	const copied = getClipboard();
	const blocks = typeof copied === 'string' ? parse(copied) : [];
	return new Set(filesIn(blocks).map(({ id }) => id));
}

/** How long a host may take to say how files stand. */
const PATIENCE = 5000;

export class WantedFiles {
	private silence?: ReturnType<typeof setTimeout>;
	private wanted: ReadonlySet<MediaId> = new Set();
	/** Left the post before the host had said a word of them, as do files that wait for their turn. */
	private readonly unwanted = new Set<MediaId>();

	/** `hasRedo` tells whether the user may bring back in that way what has left the post. */
	constructor(private readonly hasRedo: () => boolean) {}

	has(id: MediaId): boolean {
		return this.wanted.has(id);
	}

	/** Cancels what has left the post, unless it may come back in a moment. */
	update(inPost: ReadonlySet<MediaId>): void {
		const former = this.wanted;
		const gone = [...former].filter((id) => !inPost.has(id));
		const copied = gone.length > 0 ? getCopiedFiles() : undefined;
		const returning = gone.filter((id) => copied?.has(id) || this.hasRedo());
		this.wanted = new Set([...inPost, ...returning]);
		inPost.forEach((id) => this.unwanted.delete(id));
		for (const id of gone.filter((one) => !this.wanted.has(one))) {
			if (isAwaited(id)) this.unwanted.add(id);
			this.cancel(id);
		}
		// Uploads may have begun before the post was opened.
		if ([...inPost].some((id) => !former.has(id) && getUploadState(id) !== 'uploading')) {
			mediaUploadSync();
			clearTimeout(this.silence);
			this.silence = setTimeout(() => this.wanted.forEach(noteSilence), PATIENCE);
		}
	}

	/** Nobody wants this file, unless it is found in the post by the host's next word of it. */
	doubt(id: MediaId): void {
		this.unwanted.add(id);
	}

	/** The host has said something of this file. */
	hear(id: MediaId): void {
		if (this.unwanted.delete(id)) {
			this.cancel(id);
		}
	}

	/** The post is being closed. */
	clear(): void {
		clearTimeout(this.silence);
		const copied = getCopiedFiles();
		for (const id of this.wanted) {
			if (!copied.has(id)) this.cancel(id);
		}
		this.wanted = new Set();
	}

	private cancel(id: MediaId): void {
		const state = getUploadState(id);
		if (state === 'idle' || isAwaited(id)) {
			return;
		}
		const action = 'blocks.onRemoveBlockCheckUpload';
		if (state === 'uploading' && hasAction(action)) {
			doAction(action, id);
		}
		noteCancelled(id);
		requestImageUploadCancel(id);
	}
}
