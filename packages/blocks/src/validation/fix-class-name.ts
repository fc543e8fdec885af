import { parseWithAttributeSchema } from '../attributes/read';
import { hasBlockSupport } from '../registration/registry';
import { getSaveContent } from '../serialize/save';
import type { Block, BlockAttributeSchema, BlockAttributeValues, BlockType } from '../types';

const ROOT_CLASSES: BlockAttributeSchema = {
	type: 'string',
	source: 'attribute',
	selector: '[data-custom-class-name] > *',
	attribute: 'class',
};

/** Returns the class names of the first root element in the HTML. */
export function getHTMLRootElementClasses(html: string): string[] {
	const wrapped = `<div data-custom-class-name>${html}</div>`;
	const classes = parseWithAttributeSchema(wrapped, ROOT_CLASSES) as string | undefined;
	return classes ? classes.trim().split(/\s+/) : [];
}

/** Returns the attributes with the class names that somebody has added to the block's HTML by hand. */
export function fixCustomClassname(
	attributes: BlockAttributeValues,
	type: BlockType,
	innerHTML: string,
): BlockAttributeValues {
	if (!hasBlockSupport(type, 'customClassName', true)) return attributes;
	const { className: _, ...others } = attributes;
	const savedContent = getSaveContent(type, others);
	const ownClasses = getHTMLRootElementClasses(savedContent);
	const added = getHTMLRootElementClasses(innerHTML).filter((name) => !ownClasses.includes(name));
	if (added.length > 0) return { ...attributes, className: added.join(' ') };
	return savedContent ? others : attributes;
}

/** Returns the attributes without those custom class names that the block type saves anyway. */
export function withoutSavedClasses(
	attributes: BlockAttributeValues,
	type: BlockType,
): BlockAttributeValues {
	const { className, ...others } = attributes;
	if (typeof className !== 'string') return attributes;
	const saved = getHTMLRootElementClasses(getSaveContent(type, others));
	const added = className.split(/\s+/).filter((name) => name && !saved.includes(name));
	return added.length > 0 ? { ...others, className: added.join(' ') } : others;
}

/**
 * Tries to repair a block whose HTML differs from what its type would save. This comes before earlier
 * versions of the type are tried.
 */
export function applyBuiltInValidationFixes(block: Block, type: BlockType): Block {
	try {
		const { attributes, originalContent = '' } = block;
		return { ...block, attributes: fixCustomClassname(attributes, type, originalContent) };
	} catch {
		// The save view has failed, so the block type's own classes aren't known.
		return block;
	}
}
