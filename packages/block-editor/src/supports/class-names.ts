import { privateApis } from '@veltrane/components/plain';
import { unlock } from '../lock-unlock';

const { kebabCase } = unlock<{ kebabCase(value: unknown): string }>(privateApis);

/**
 * The class that marks a preset colour in saved posts, for the property that `contextName` names
 * ("color", "background-color", "border-color"); nothing without a slug or a context.
 */
export function getColorClassName(contextName?: string, slug?: string): string | undefined {
	return contextName && slug ? `has-${kebabCase(slug)}-${contextName}` : undefined;
}

/** The class that marks a preset gradient in saved posts. Its slug stands in it as it is stored. */
export function getGradientClass(slug?: string): string | undefined {
	return slug ? `has-${slug}-gradient-background` : undefined;
}

/** The class that marks a preset font size in saved posts. */
export function getFontSizeClass(slug?: string): string | undefined {
	return slug ? `has-${kebabCase(slug)}-font-size` : undefined;
}
