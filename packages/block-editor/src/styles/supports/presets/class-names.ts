import { privateApis } from '@veltrane/components/plain';
import { unlock } from '../../../lock-unlock';

const { kebabCase } = unlock<{ kebabCase(value: unknown): string }>(privateApis);

// Cached because a theme has few slugs, and blocks use each of them many times.
const inClasses = new Map<string, string>();

/** Converts a slug to kebab case, as the classes in saved posts have it. */
export function toClass(slug: string): string {
	let name = inClasses.get(slug);
	if (name === undefined) {
		name = kebabCase(slug);
		inClasses.set(slug, name);
	}
	return name;
}

/** Joins class names with blanks, without empty ones. Returns undefined when none is left. */
export const joinClasses = (...names: unknown[]): string | undefined =>
	names.filter(Boolean).join(' ') || undefined;

/**
 * Returns the class for a preset colour in saved posts. `contextName` is the coloured property: "color",
 * "background-color" or "border-color".
 */
export function getColorClassName(contextName?: string, slug?: string): string | undefined {
	return contextName && slug ? `has-${toClass(slug)}-${contextName}` : undefined;
}

/**
 * Returns the class for a preset gradient in saved posts. Unlike other presets' slugs, this one isn't
 * converted to kebab case.
 */
export function getGradientClass(slug?: string): string | undefined {
	return slug ? `has-${slug}-gradient-background` : undefined;
}

/** Returns the class for a preset font size in saved posts. */
export function getFontSizeClass(slug?: string): string | undefined {
	return slug ? `has-${toClass(slug)}-font-size` : undefined;
}

/** Returns the class for a preset font family in saved posts. */
export function getFontFamilyClass(slug?: string): string | undefined {
	return slug ? `has-${toClass(slug)}-font-family` : undefined;
}

const ELEMENT_CLASSES: Readonly<Record<string, string>> = {
	button: 'vt-element-button',
	caption: 'vt-element-caption',
};

/** Returns the class that themes use to style an element inside any block, or an empty text if there is none. */
export const getElementClassName = (element: string): string => ELEMENT_CLASSES[element] ?? '';
