import { doAction } from '@veltrane/hooks';

/**
 * For an answer that may come late, to a question that is asked now, and changes blocks. The editor around makes the
 * change a step of its own, and while the post is typed as text, lets it wait for the blocks that the text becomes.
 * Once that post is closed, nothing changes: the next one has not asked.
 */
export function onceInBlocks<Answer extends unknown[]>(
	change: (...answer: Answer) => void,
): (...answer: Answer) => void {
	let changeBlocks = (now: () => void) => now();
	doAction('native.change-blocks', (ofPost: typeof changeBlocks) => (changeBlocks = ofPost));
	return (...answer) => changeBlocks(() => change(...answer));
}
