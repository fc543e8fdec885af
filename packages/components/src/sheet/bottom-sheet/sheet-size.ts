/** The maximal width of a sheet. On a tablet, the sheet leaves the sides free. */
export const MAX_WIDTH = 512;

interface Surroundings {
	window: { width: number; height: number };
	keyboardHeight: number;
	headerHeight: number;
	/** The height of Android's status bar. 0 on iOS. */
	statusBarHeight: number;
	safeAreaBottomInset: number;
}

/**
 * Returns the maximal height of a sheet's content. Part of the page behind the sheet stays visible, and the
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
