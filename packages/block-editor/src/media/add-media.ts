import { mediumOf } from './uploads/medium';
import { fileOf } from './uploads/phone-files';

interface Media {
	id?: number | string | null;
	url?: string;
}

/**
 * Returns the media in `held`, followed by the picked ones that `held` doesn't contain yet. Media count as
 * the same if they have the same id on the site, the same file on the phone or the same address.
 */
export function addMedia<Held extends Media, Picked extends Media>(
	held: readonly Held[],
	picked: readonly Picked[],
): (Held | Picked)[] {
	const names = (media: Media) => {
		const { file, onSite } = mediumOf(media);
		return [onSite, file && fileOf(file), media.url].filter(Boolean);
	};
	const taken = new Set(held.flatMap(names));
	const added = picked.filter((media) => {
		const isNew = !names(media).some((name) => taken.has(name));
		names(media).forEach((name) => taken.add(name));
		return isNew;
	});
	return [...held, ...added];
}
