import type { RecordKey } from '@veltrane/core-data';

/** A version of a post that was shown in this tab. */
export interface Version {
	readonly post: string;
	/** When it was written. */
	readonly time: string;
	readonly texts: Readonly<Record<string, string>>;
}

const KEY = 'vt-former-versions';

/** The number of versions that a tab keeps, those of all posts together: more than anybody opens in a day. */
const MOST = 100;

/** Several sites can have the same origin, and several people can log in there one after another. */
const nameOwner = (user: RecordKey) => `${new URL('.', document.baseURI).href} ${user}`;

/** Returns what this tab keeps for a user of this site, beginning with the oldest version. */
export function readVersions(user: RecordKey): readonly Version[] {
	try {
		const { owner, versions } = JSON.parse(sessionStorage.getItem(KEY)!);
		return owner === nameOwner(user) ? versions : [];
	} catch {
		return [];
	}
}

/**
 * Keeps these versions alone, and only the latest if the tab's storage is full. Does nothing if it is forbidden.
 */
export function keepVersions(user: RecordKey, versions: readonly Version[]): void {
	const kept = versions.slice(-MOST);
	try {
		sessionStorage.setItem(KEY, JSON.stringify({ owner: nameOwner(user), versions: kept }));
	} catch {
		if (kept.length > 1) keepVersions(user, kept.slice(kept.length / 2));
	}
}
