/** In milliseconds. Nobody goes on with a post on a phone in less. */
const PAUSE = 30_000;

/** A window that stays in front beside the phone gets no focus: there, a hand at the mouse shows who is back. */
const SIGNS = ['focus', 'pointermove', 'pointerdown'];

/** Calls `look` when somebody comes back to the page after a while, until the returned function is called. */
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
