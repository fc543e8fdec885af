import { doAction, hasAction } from '@veltrane/hooks';

const ACTION = 'native.change-blocks';

/**
 * Does what changes a block by an answer of the host, which may come late. The editor around makes it a step of its
 * own, and while the post is typed as text, lets it wait for the blocks that the text becomes.
 */
export function onceInBlocks(change: () => void): void {
	if (hasAction(ACTION)) {
		doAction(ACTION, change);
	} else {
		change();
	}
}
