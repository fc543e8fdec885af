/** The shortest absence that counts, in milliseconds. Nobody edits a post on a phone in less time. */
const PAUSE = 30_000;

/**
 * The events that show that the user is at the page. If the page's window stays in front while the user turns
 * to a phone, there is no `focus` event afterwards, so movements of the pointer count too.
 */
const SIGNS = ['focus', 'pointermove', 'pointerdown'];

/**
 * Calls `look` whenever the user comes back to the page after a while, until the returned function is called.
 */
export function followReturns(look: () => void): () => void {
	let seen = Date.now();
	function notice(): void {
		const isBack = Date.now() - seen > PAUSE;
		seen = Date.now();
		if (isBack) look();
	}
	SIGNS.forEach((sign) => window.addEventListener(sign, notice));
	return () => SIGNS.forEach((sign) => window.removeEventListener(sign, notice));
}
