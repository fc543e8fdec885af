import { color } from '../text/supports';

/** A container can also set the colours of the headings and buttons in it. */
export const containerColor = { ...color, heading: true, button: true };

const lines = { color: true, radius: true, style: true, width: true };

export const border = { ...lines, __experimentalDefaultControls: lines };

/** The attribute that restricts how the inner blocks may be changed. */
export const templateLock = {
	type: ['string', 'boolean'],
	enum: ['all', 'insert', 'contentOnly', false],
} as const;
