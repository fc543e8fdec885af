/** On a tablet a sheet leaves the sides free. */
export const MAX_WIDTH = 512;

interface Surroundings {
	window: { width: number; height: number };
	keyboardHeight: number;
	headerHeight: number;
	/** 0 where the window begins below it. */
	statusBarHeight: number;
	safeAreaBottomInset: number;
}

/**
 * The greatest height of a sheet's content: what lies behind the sheet stays in sight, and the
 * sheet never reaches under the keyboard or the status bar.
 */
export function getMaxHeight({
	window: { width, height },
	keyboardHeight,
	headerHeight,
	statusBarHeight,
	safeAreaBottomInset,
}: Surroundings): number {
	const besideKeyboard = 0.95 * (height - keyboardHeight - statusBarHeight - headerHeight);
	const usual =
		width > height
			? 0.96 * height - headerHeight
			: 0.59 * height - safeAreaBottomInset - headerHeight;
	return Math.min(usual, besideKeyboard);
}
