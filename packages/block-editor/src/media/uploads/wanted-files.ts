/** Which files of the phone are still wanted, so that the host doesn't send to the site what the writer took back. */
import { parse } from '@veltrane/blocks';
import { getClipboard } from '@veltrane/components/plain';
import { mediaUploadSync } from '@veltrane/host';
import { cancelUpload, noteSilence } from './ledger';
import { filesIn } from './local-files';
import { fileOf } from './phone-files';
import { type PhoneFile, isAwaited } from './upload';

/** The files of what was cut or copied last, which may come back at another place. */
function getCopiedFiles(): Set<PhoneFile> {
	const copied = getClipboard();
	const blocks = typeof copied === 'string' ? parse(copied) : [];
	return new Set(filesIn(blocks).map(({ id, url }) => fileOf({ id, url })));
}

/** How long a host may take to say how files stand. */
const PATIENCE = 5000;

export class WantedFiles {
	private silence?: ReturnType<typeof setTimeout>;
	private wanted: ReadonlySet<PhoneFile> = new Set();

	/** `hasRedo` tells whether the user may bring back in that way what has left the post. */
	constructor(private readonly hasRedo: () => boolean) {}

	has(file: PhoneFile): boolean {
		return this.wanted.has(file);
	}

	/** Cancels what has left the post, unless it may come back in a moment. */
	update(inPost: ReadonlySet<PhoneFile>): void {
		const former = this.wanted;
		const gone = [...former].filter((file) => !inPost.has(file));
		const copied = gone.length > 0 ? getCopiedFiles() : undefined;
		const returning = gone.filter((file) => copied?.has(file) || this.hasRedo());
		this.wanted = new Set([...inPost, ...returning]);
		for (const file of gone) {
			// A file that waits for its turn can't be cancelled before the host has said a word of it.
			if (isAwaited(file.upload)) file.isUnwanted = !this.wanted.has(file);
			else if (!this.wanted.has(file)) cancelUpload(file);
		}
		inPost.forEach((file) => (file.isUnwanted = false));
		// Uploads may have begun before the post was opened, and have ended since the host spoke of them.
		if ([...inPost].some((file) => !former.has(file))) {
			mediaUploadSync();
			clearTimeout(this.silence);
			this.silence = setTimeout(() => this.wanted.forEach(noteSilence), PATIENCE);
		}
	}

	/** The host has said something of this file. */
	hear(file: PhoneFile): void {
		if (file.isUnwanted && !this.has(file)) cancelUpload(file);
	}

	/** The post is being closed. */
	clear(): void {
		clearTimeout(this.silence);
		const copied = getCopiedFiles();
		for (const file of this.wanted) {
			if (!copied.has(file)) cancelUpload(file, false);
		}
		this.wanted = new Set();
	}
}
