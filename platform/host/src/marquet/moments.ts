/** The length of a moment, in milliseconds. */
const MOMENT = 100;

/**
 * Calls `run` when so many moments have passed that the phone would have answered by then. Each moment is a timer of
 * its own: after a long task of the script, a single timer could end before the script has received the answer.
 */
export function afterMoments(moments: number, run: () => void): void {
	if (moments > 0) setTimeout(afterMoments, MOMENT, moments - 1, run);
	else run();
}
