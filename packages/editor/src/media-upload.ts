import { createBlobURL, revokeBlobURL } from '@veltrane/block-editor/blob-url';
import type { EntityRecord } from '@veltrane/core-data';
import { request } from '@veltrane/fetch';
import { __, sprintf } from '@veltrane/i18n';

/** An uploaded file. During the upload, it has a temporary address and no id. */
export interface UploadedMedia extends EntityRecord {
	id?: number;
	url: string;
}

export interface MediaUploadOptions {
	filesList: Iterable<Blob>;
	/** Kinds of files such as "image", or full types such as "image/png". By default, all types are allowed. */
	allowedTypes?: readonly string[];
	/** The maximum file size, in bytes. */
	maxUploadFileSize?: number;
	/** Additional fields for the new records, such as the `post` that the files belong to. */
	additionalData?: Readonly<Record<string, string | number>>;
	/**
	 * Called with all files that haven't failed, in their order: at once with temporary addresses, and again
	 * when all uploads have ended.
	 */
	onFileChange: (media: readonly UploadedMedia[]) => void;
	/** Called once with the message for the first file that failed. */
	onError?: (message: string) => void;
}

const nameOf = (file: Blob) => (file as File).name ?? `file.${file.type.split('/')[1] ?? 'bin'}`;

function findObjection(
	file: Blob,
	{ allowedTypes, maxUploadFileSize = Infinity }: MediaUploadOptions,
): string | undefined {
	const isOfType = (type: string) => file.type === type || file.type.startsWith(`${type}/`);
	/* translators: %s: the name of a file. */
	const tell = (text: string) => sprintf(text, nameOf(file));
	if (allowedTypes && !allowedTypes.some(isOfType)) {
		return tell(__('%s: Sorry, this file type is not supported here.'));
	}
	if (file.size === 0) {
		return tell(__('%s: This file is empty.'));
	}
	return file.size > maxUploadFileSize
		? tell(__('%s: This file exceeds the maximum upload size for this site.'))
		: undefined;
}

async function store(file: Blob, { additionalData }: MediaUploadOptions): Promise<UploadedMedia> {
	const body = new FormData();
	body.append('file', file, nameOf(file));
	Object.entries(additionalData ?? {}).forEach(([name, value]) => body.append(name, `${value}`));
	const record = await request<EntityRecord>({ path: '/vt/v2/media', method: 'POST', body });
	const { source_url: url, alt_text: alt, caption, title } = Object(record) as EntityRecord;
	// A response without an address doesn't come from the site's media library.
	if (!url) throw new Error(__('The response is not a valid JSON response.'));
	return { ...record, url, alt, caption: caption?.raw ?? '', title: title?.raw ?? '' };
}

/**
 * Uploads files to the site's library at the same time. If one of them fails, the others continue. The
 * promise is never rejected.
 */
export async function mediaUpload(options: MediaUploadOptions): Promise<void> {
	const { filesList, onFileChange, onError } = options;
	const failures: string[] = [];
	const files = [...filesList].filter((file) => {
		const objection = findObjection(file, options);
		if (objection) {
			failures.push(objection);
		}
		return !objection;
	});
	if (files.length > 0) {
		const pending = files.map((file) => ({ url: createBlobURL(file) }));
		onFileChange(pending);
		const stored = await Promise.all(
			files.map((file) =>
				store(file, options).catch((error?: { message?: string }) => {
					/* translators: %s: the name of a file. */
					const text = __('Error while uploading file %s to the media library.');
					failures.push(`${sprintf(text, nameOf(file))} ${error?.message ?? ''}`.trim());
					return undefined;
				}),
			),
		);
		onFileChange(stored.filter((media) => media !== undefined));
		pending.forEach(({ url }) => revokeBlobURL(url));
	}
	if (failures[0]) {
		onError?.(failures[0]);
	}
}
