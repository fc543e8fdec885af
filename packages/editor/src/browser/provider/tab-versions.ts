import type { RecordKey } from '@veltrane/core-data';

/** A version of a post that was shown in this tab. */
export interface Version {
	/** When it was written. */
	readonly time: string;
	readonly texts: Readonly<Record<string, string>>;
}

interface KeptVersion extends Version {
	/** The name of the post among all that this tab opens. */
	readonly post: string;
}

const KEY = 'vt-former-versions';

/** The number of versions that a tab keeps, those of all posts together: more than anybody opens in a day. */
const MOST = 100;

/** Returns what this tab keeps for a user, beginning with the oldest version. */
export function readVersions(user: RecordKey): readonly KeptVersion[] {
	try {
		const kept = JSON.parse(sessionStorage.getItem(KEY)!);
		return kept.user === user ? kept.versions : [];
	} catch {
		return [];
	}
}

/**
 * Keeps these versions alone, so nothing of another user stays. If the tab's storage is full, keeps only the
 * latest. Does nothing if it is forbidden.
 */
export function keepVersions(user: RecordKey, versions: readonly KeptVersion[]): void {
	const kept = versions.slice(-MOST);
	try {
		sessionStorage.setItem(KEY, JSON.stringify({ user, versions: kept }));
	} catch {
		if (kept.length > 1) keepVersions(user, kept.slice(kept.length / 2));
	}
}
