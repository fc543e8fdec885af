import { hasAction } from '@veltrane/hooks';

const waiting: (() => void)[] = [];

/**
 * Does what changes a block, such as with a late answer of the host. While the post is typed as text, the change
 * waits for the blocks that are made of it: it would be gone with those that they replace.
 */
export function onceInBlocks(change: () => void): void {
	if (hasAction('native.amend-html')) {
		waiting.push(change);
	} else {
		change();
	}
}

/** The text has become blocks. */
export const changeBlocks = (): void => waiting.splice(0).forEach((change) => change());
