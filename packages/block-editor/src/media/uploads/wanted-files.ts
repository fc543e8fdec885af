/**
 * Keeps track of the files on the phone that the post still needs, so that the host doesn't upload files that
 * the user has removed.
 */
import { parse } from '@veltrane/blocks';
import { getClipboard } from '@veltrane/components/plain';
import { mediaUploadSync } from '@veltrane/host';
import { cancelUpload, noteSilence } from './ledger';
import { filesIn } from './local-files';
import { fileOf } from './phone-files';
import { type PhoneFile, isAwaited } from './upload';

/** Returns the files in the blocks that were cut or copied last, because the user may paste them again. */
function getCopiedFiles(): Set<PhoneFile> {
	const copied = getClipboard();
	const blocks = typeof copied === 'string' ? parse(copied) : [];
	return new Set(filesIn(blocks).map(({ id, url }) => fileOf({ id, url })));
}

/**
 * The milliseconds that a host has to report the state of the files. Files without a report then count as not
 * uploaded.
 */
const PATIENCE = 5000;

export class WantedFiles {
	private silence?: ReturnType<typeof setTimeout>;
	private wanted: ReadonlySet<PhoneFile> = new Set();

	/** `hasRedo` tells whether redo may bring back files that have left the post. */
	constructor(private readonly hasRedo: () => boolean) {}

	has(file: PhoneFile): boolean {
		return this.wanted.has(file);
	}

	/** Cancels the uploads of files that have left the post, unless a paste or redo may bring them back. */
	update(inPost: ReadonlySet<PhoneFile>): void {
		const former = this.wanted;
		const gone = [...former].filter((file) => !inPost.has(file));
		const copied = gone.length > 0 ? getCopiedFiles() : undefined;
		const returning = gone.filter((file) => copied?.has(file) || this.hasRedo());
		this.wanted = new Set([...inPost, ...returning]);
		for (const file of gone) {
			// The host can't cancel an upload that hasn't begun. So the file is marked, and its upload is
			// cancelled at the host's first report about it.
			if (isAwaited(file.upload)) file.isUnwanted = !this.wanted.has(file);
			else if (!this.wanted.has(file)) cancelUpload(file);
		}
		inPost.forEach((file) => (file.isUnwanted = false));
		// The uploads of new files may have begun before the post was opened, and may have ended since the
		// host's last report. So the host is asked for their state.
		if ([...inPost].some((file) => !former.has(file))) {
			mediaUploadSync();
			clearTimeout(this.silence);
			this.silence = setTimeout(() => this.wanted.forEach(noteSilence), PATIENCE);
		}
	}

	/**
	 * Must be called when the host has reported something about a file. Cancels the upload if the file is
	 * marked as unwanted.
	 */
	hear(file: PhoneFile): void {
		if (file.isUnwanted && !this.has(file)) cancelUpload(file);
	}

	/** Must be called when the post is closed. Cancels all unfinished uploads, except those of copied files. */
	clear(): void {
		clearTimeout(this.silence);
		const copied = getCopiedFiles();
		for (const file of this.wanted) {
			if (!copied.has(file)) cancelUpload(file, false);
		}
		this.wanted = new Set();
	}
}
