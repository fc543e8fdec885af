export const BACKSPACE = 8;
export const TAB = 9;
export const ENTER = 13;
export const ESCAPE = 27;
export const SPACE = 32;
export const PAGEUP = 33;
export const PAGEDOWN = 34;
export const END = 35;
export const HOME = 36;
export const LEFT = 37;
export const UP = 38;
export const RIGHT = 39;
export const DOWN = 40;
export const DELETE = 46;
export const ZERO = 48;
export const F10 = 121;

export const ALT = 'alt';
export const CTRL = 'ctrl';
/** The command key of Apple keyboards. */
export const COMMAND = 'meta';
export const SHIFT = 'shift';
