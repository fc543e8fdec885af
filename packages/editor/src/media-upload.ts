import { createBlobURL, revokeBlobURL } from '@veltrane/block-editor/blob-url';
import type { EntityRecord } from '@veltrane/core-data';
import { request } from '@veltrane/fetch';
import { __, sprintf } from '@veltrane/i18n';

/** A file on its way has a temporary address and no id. */
export interface UploadedMedia extends EntityRecord {
	id?: number;
	url: string;
}

export interface MediaUploadOptions {
	filesList: Iterable<Blob>;
	/** Kinds such as "image", or whole types such as "image/png"; all when absent. */
	allowedTypes?: readonly string[];
	/** In bytes. */
	maxUploadFileSize?: number;
	/** Fields for the new records, such as the `post` that they belong to. */
	additionalData?: Readonly<Record<string, string | number>>;
	/** Gets all files that haven't failed, in their order: at once, and when all are stored. */
	onFileChange: (media: readonly UploadedMedia[]) => void;
	/** Called once, for the first file that failed. */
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
	// Whoever sends something else isn't the site.
	if (!url) throw new Error(__('The response is not a valid JSON response.'));
	return { ...record, url, alt, caption: caption?.raw ?? '', title: title?.raw ?? '' };
}

/** Sends files to the site's library, side by side; one that fails doesn't stop the others. Never rejects. */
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
					failures.push(error?.message || sprintf(text, nameOf(file)));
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
