import { type Details, pickDetails } from './fields';

/**
 * What was saved with a post and hasn't reached the service, by the GUID of its video. It outlives the post, which
 * would otherwise take the service's old details for the newer ones when it is opened again.
 */
const unsent = new Map<string, Details>();

export const getUnsent = (guid: string): Details => unsent.get(guid) ?? {};

export function keepUnsent(guid: string, changes: Details): void {
	unsent.set(guid, { ...getUnsent(guid), ...changes });
}

/** Forgets details that are settled, but for those that have changed again meanwhile. */
export function forgetUnsent(guid: string, settled: Details): void {
	const kept = getUnsent(guid);
	unsent.set(
		guid,
		pickDetails((field) => (kept[field] === settled[field] ? undefined : kept[field])),
	);
}
