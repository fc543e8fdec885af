/** The shortest absence that counts, in milliseconds. Nobody edits a post on a phone in less time. */
const PAUSE = 30_000;

/**
 * The events that show that the user is at the page. If the page's window stays in front while the user turns
 * to a phone, there is no `focus` event afterwards, so movements of the pointer count too.
 */
const SIGNS = ['focus', 'pointermove', 'pointerdown'];

/**
 * The pauses before the first look and before each time that a failed look is repeated, in milliseconds. A
 * laptop that was just opened has no connection for the first few seconds.
 */
const DELAYS = [0, 1000, 2000, 4000, 8000, 16_000];

/**
 * Calls `look` at the user's first sign of life, as the store may have had the post for long, and whenever the
 * user comes back to the page after a while. Calls it from time to time while the page is visible, too: who
 * comes back to the keyboard may write at once, and a text that is written on isn't updated. `look` resolves to
 * false if it has failed. The returned function ends this.
 */
export function followReturns(look: () => Promise<boolean>): () => void {
	let seen = 0;
	let isOver = false;
	async function lookUntilSeen(): Promise<void> {
		for (const delay of DELAYS) {
			await new Promise((resolve) => setTimeout(resolve, delay));
			if (isOver || (await look())) return;
		}
	}
	function notice(): void {
		const isBack = Date.now() - seen > PAUSE;
		seen = Date.now();
		if (isBack) void lookUntilSeen();
	}
	const timer = setInterval(() => {
		if (document.visibilityState === 'visible') void look();
	}, PAUSE);
	SIGNS.forEach((sign) => window.addEventListener(sign, notice));
	return () => {
		isOver = true;
		clearInterval(timer);
		SIGNS.forEach((sign) => window.removeEventListener(sign, notice));
	};
}
