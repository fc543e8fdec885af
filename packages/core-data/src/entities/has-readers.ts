/** The fields of a post that decide who can read it, and when. */
export interface Access {
	readonly status?: 'auto-draft' | 'draft' | 'pending' | 'private' | 'future' | 'publish' | 'trash';
	readonly date?: string | null;
	/** True means that the user wants to protect the post, but hasn't typed the password yet. */
	readonly password?: string | true | null;
}

/** Whether readers see what is saved in this post, now or from its scheduled date on. */
export const hasReaders = ({ status }: Access = {}): boolean =>
	status === 'publish' || status === 'private' || status === 'future';

/**
 * Whether the post is to be protected by a password that isn't typed yet. If it was saved like this,
 * everybody could read it as soon as it is published. Private posts need no password.
 */
export const lacksPassword = ({ status, password }: Access): boolean =>
	password === true && status !== 'private';
