import type { MediaCallback, MediaId, PickedMedia } from './contract';

/** A number of the site. One that stays a text is saved as such, and its block can't be read again. */
export const readSiteId = <Id extends MediaId | undefined>(id: Id): Id | number =>
	typeof id === 'string' && /^\d+$/.test(id) ? Number(id) : id;

/** Takes the host's answer, as hosts in the field give it, and passes it on as blocks expect it. */
export function readingMedia(
	callback: MediaCallback,
	usual: Partial<PickedMedia> = {},
): MediaCallback {
	const read = (media: PickedMedia): PickedMedia => {
		// Native code has a null for all that it doesn't know.
		const known = Object.entries(media).filter(([, value]) => value !== null);
		const { id, ...others } = {
			...usual,
			...(Object.fromEntries(known) as unknown as PickedMedia),
		};
		// The host's own name for a file that it has yet to upload goes back to it as it came.
		return { ...others, id: /^file:/i.test(others.url) ? id : readSiteId(id) };
	};
	return (answer) =>
		callback(Array.isArray(answer) ? answer.filter(Boolean).map(read) : answer && read(answer));
}
