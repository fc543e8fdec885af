/** @public */
export const BACKSPACE = 8,
	TAB = 9,
	ENTER = 13,
	ESCAPE = 27,
	SPACE = 32,
	PAGEUP = 33,
	PAGEDOWN = 34,
	END = 35,
	HOME = 36,
	LEFT = 37,
	UP = 38,
	RIGHT = 39,
	DOWN = 40,
	DELETE = 46,
	ZERO = 48,
	F10 = 121;

export const ALT = 'alt';
export const CTRL = 'ctrl';
/** The command key of Apple keyboards. */
export const COMMAND = 'meta';
export const SHIFT = 'shift';

/**
 * Whether an input method is processing the key, such as the Enter that ends a composed word. Safari reports that Enter
 * after the end of the composition, so only the code 229 tells it from others.
 */
export const isForInputMethod = (press: { isComposing?: boolean; keyCode?: number }): boolean =>
	Boolean(press.isComposing) || press.keyCode === 229;
