import { disarmCaption } from '@veltrane/blocks';
import type { Registry } from '@veltrane/data';
import { __, sprintf } from '@veltrane/i18n';
import { store as noticesStore } from '@veltrane/notices';
import { isBlobURL } from '../../media/blob-url';
import { store } from '../../store';

/** An item of the site's media library. */
export interface LibraryMedia {
	id: number;
	url: string;
	alt?: string;
	caption?: string;
	/** The title as HTML. */
	title?: string;
	media_type?: string;
	mime_type?: string;
	previewUrl?: string;
}

type Upload = (options: {
	filesList: readonly File[];
	allowedTypes?: readonly string[];
	onFileChange: (media: readonly LibraryMedia[]) => void;
	onError: (message: string) => void;
}) => Promise<void>;

/** Returns the function that uploads files to the site, or undefined if the user may not upload. */
export const getUpload = ({ select }: Pick<Registry, 'select'>) =>
	select(store).getSettings().mediaUpload as Upload | undefined;

/**
 * Uploads a file to the site's library, and returns the library item. If the upload fails, shows the reason
 * and returns undefined.
 */
async function uploadFile(
	registry: Registry,
	file: File,
	allowedTypes?: readonly string[],
): Promise<LibraryMedia | undefined> {
	// Nothing in the post shows that a file is missing, so the notice stays until it is closed. If the same file
	// fails again, its notice is replaced.
	const onError = (message: string) =>
		void registry.dispatch(noticesStore).createErrorNotice(message, { id: message });
	const upload = getUpload(registry);
	if (!upload) {
		/* translators: %s: the name of a file. */
		onError(sprintf(__('Error while uploading file %s to the media library.'), file.name));
		return undefined;
	}
	let stored: LibraryMedia | undefined;
	await upload({
		filesList: [file],
		allowedTypes,
		onFileChange: ([media]) =>
			(stored = !media || isBlobURL(media.url) ? undefined : disarmCaption(media)),
		onError,
	});
	return stored;
}

/**
 * Uploads files to the site's library, and then calls `insert` with the items of those that have arrived. The
 * post lacks the files until then, so publishing it waits for the insertion.
 */
export function addFiles(
	registry: Registry,
	files: readonly File[],
	allowedTypes: readonly string[] | undefined,
	insert: (media: readonly LibraryMedia[]) => void,
): void {
	const uploads = Promise.all(files.map((file) => uploadFile(registry, file, allowedTypes)));
	const insertion = uploads.then((media) => insert(media.filter((item) => item !== undefined)));
	const { holdPost } = registry.select(store).getSettings();
	holdPost?.(
		insertion.then(async () => {
			if ((await uploads).includes(undefined)) throw new Error('The site lacks a file.');
		}),
	);
}

/**
 * Tells the user that uploaded files are in the library only, as the block that they were meant for was
 * removed.
 */
export const tellOnlyInLibrary = (registry: Registry): void =>
	void registry
		.dispatch(noticesStore)
		.createErrorNotice(__('Block has been deleted or is unavailable.'), { type: 'snackbar' });
