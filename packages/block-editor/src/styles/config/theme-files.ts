import { getValueFromObjectPath, setImmutably } from '../../store/object-path';
import type { GlobalStylesConfig, ThemeFileLink } from './types';

/**
 * Replaces the names of the theme's files in the configuration by their addresses. Returns the same object
 * when the configuration names no file.
 */
export function setThemeFileUris(
	config: GlobalStylesConfig,
	links: readonly ThemeFileLink[] = [],
): GlobalStylesConfig {
	if (!config.styles) return config;
	return links.reduce(
		(resolved, { name, href, target }) =>
			target && href && getValueFromObjectPath(resolved, target) === name
				? setImmutably(resolved, target.split('.'), href)
				: resolved,
		config,
	);
}

/** Returns the address of a theme's file; any other address is returned unchanged. */
export const getResolvedThemeFilePath = (file: string, links: readonly ThemeFileLink[] = []) =>
	links.find(({ name }) => name === file)?.href || file;
