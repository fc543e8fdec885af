import { doAction } from '@veltrane/hooks';

/**
 * Wraps a function that changes blocks when the answer to a request arrives, which may be late. The editor
 * makes the change an undo step of its own. While the user edits the post as HTML, the change waits until
 * that text has become blocks. Once the post has been closed, nothing changes, because the next post hasn't
 * sent the request.
 */
export function onceInBlocks<Answer extends unknown[]>(
	change: (...answer: Answer) => void,
): (...answer: Answer) => void {
	let changeBlocks = (now: () => void) => now();
	doAction('native.change-blocks', (ofPost: typeof changeBlocks) => (changeBlocks = ofPost));
	return (...answer) => changeBlocks(() => change(...answer));
}
