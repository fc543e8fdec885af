import { privateApis } from '@veltrane/components/plain';
import { unlock } from '../../../lock-unlock';

const { kebabCase } = unlock<{ kebabCase(value: unknown): string }>(privateApis);

// A theme has few slugs, and its blocks name them over and over.
const inClasses = new Map<string, string>();

/** The words of a name in lower case, joined by hyphens, as classes in saved posts have them. */
export function toClass(slug: string): string {
	let name = inClasses.get(slug);
	if (name === undefined) {
		name = kebabCase(slug);
		inClasses.set(slug, name);
	}
	return name;
}

/** The class names as a list for an element; nothing for an empty one. */
export const joinClasses = (...names: unknown[]): string | undefined =>
	names.filter(Boolean).join(' ') || undefined;

/**
 * The class that marks a preset colour in saved posts, for the property that `contextName` names
 * ("color", "background-color", "border-color"); nothing without a slug or a context.
 */
export function getColorClassName(contextName?: string, slug?: string): string | undefined {
	return contextName && slug ? `has-${toClass(slug)}-${contextName}` : undefined;
}

/** The class that marks a preset gradient in saved posts. Its slug stands in it as it is stored. */
export function getGradientClass(slug?: string): string | undefined {
	return slug ? `has-${slug}-gradient-background` : undefined;
}

/** The class that marks a preset font size in saved posts. */
export function getFontSizeClass(slug?: string): string | undefined {
	return slug ? `has-${toClass(slug)}-font-size` : undefined;
}

/** The class that marks a font of the theme in saved posts. */
export function getFontFamilyClass(slug?: string): string | undefined {
	return slug ? `has-${toClass(slug)}-font-family` : undefined;
}

const ELEMENT_CLASSES: Readonly<Record<string, string>> = {
	button: 'vt-element-button',
	caption: 'vt-element-caption',
};

/** The class by which themes know an element in any block; empty for those that they don't know. */
export const getElementClassName = (element: string): string => ELEMENT_CLASSES[element] ?? '';
