/** Who reads a post, and when. */
export interface Access {
	readonly status?: 'auto-draft' | 'draft' | 'pending' | 'private' | 'future' | 'publish' | 'trash';
	readonly date?: string | null;
	/** True as long as the post is to have one that is yet to be typed. */
	readonly password?: string | true | null;
}

/** Whether somebody reads what is saved of this post, now or on its date. */
export const hasReaders = ({ status }: Access = {}): boolean =>
	status === 'publish' || status === 'private' || status === 'future';

/** Whether everybody would read what is meant for those with a password. Private posts need none. */
export const lacksPassword = ({ status, password }: Access): boolean =>
	password === true && status !== 'private';
