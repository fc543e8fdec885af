import { type Details, pickDetails } from './fields';

/**
 * Details that were saved with a post but haven't reached the service, by the GUID of their video. They are
 * kept after the post is closed: otherwise the service's old details would replace them when the post is
 * opened again.
 */
const unsent = new Map<string, Details>();

export const getUnsent = (guid: string): Details => unsent.get(guid) ?? {};

export function keepUnsent(guid: string, changes: Details): void {
	unsent.set(guid, { ...getUnsent(guid), ...changes });
}

/** Forgets details that were settled, except those that have changed again since. */
export function forgetUnsent(guid: string, settled: Details): void {
	const kept = getUnsent(guid);
	unsent.set(
		guid,
		pickDetails((field) => (kept[field] === settled[field] ? undefined : kept[field])),
	);
}
