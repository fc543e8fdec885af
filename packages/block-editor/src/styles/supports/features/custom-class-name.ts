/*
 * Lets blocks keep the user's own classes, unless their type sets `customClassName` to `false`.
 */
import { hasBlockSupport } from '@veltrane/blocks';
import { joinClasses } from '../presets/class-names';
import type { BlockSupportFeature } from '../feature';

/** The CSS classes that the user gave the block. */
export const customClassName: BlockSupportFeature = {
	hasSupport: (type) => hasBlockSupport(type, 'customClassName', true),
	attributeKeys: ['className'],
	// Replaces a `className` that the type declares itself, including its default, unlike
	// `declareAttributes`.
	addAttribute: (type) => ({
		...type,
		attributes: { ...type.attributes, className: { type: 'string' } },
	}),
	addSaveProps(props, _type, { className }) {
		props.className = joinClasses(props.className, className);
	},
};
