import { color } from '../text/supports';

/** A container's colours also reach the headings and buttons in it. */
export const containerColor = { ...color, heading: true, button: true };

const lines = { color: true, radius: true, style: true, width: true };

export const border = { ...lines, __experimentalDefaultControls: lines };

/** The attribute that says what may be done to the blocks inside. */
export const templateLock = {
	type: ['string', 'boolean'],
	enum: ['all', 'insert', 'contentOnly', false],
} as const;
