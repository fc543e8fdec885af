/** A store for the named values that the preview keeps from one visit to the next. */
export interface Memory {
	read<Value>(name: string): Value | undefined;
	write(name: string, value: unknown): void;
}

const key = (name: string) => `tessaro-preview.${name}`;

/** Returns the name of what was written on a post. The post of the last visit has no name of its own. */
export const nameSavedPost = (post: string) => (post ? `post-${post}` : 'post');

export const browserMemory: Memory = {
	read(name) {
		const text = localStorage.getItem(key(name));
		return text === null ? undefined : JSON.parse(text);
	},
	write: (name, value) => localStorage.setItem(key(name), JSON.stringify(value)),
};

/** Creates a store that forgets its values when the page is closed, for tests and pictures. */
export function shortMemory(): Memory {
	const values = new Map<string, unknown>();
	return {
		read: <Value>(name: string) => values.get(name) as Value | undefined,
		write: (name, value) => void values.set(name, value),
	};
}
