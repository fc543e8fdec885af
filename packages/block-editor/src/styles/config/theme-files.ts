import { getValueFromObjectPath, setImmutably } from '../../store/object-path';
import type { GlobalStylesConfig, ThemeFileLink } from './types';

/** The configuration with addresses in place of the names of the theme's files; itself when it names none. */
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

/** The address of a file of the theme; any other as it is. */
export const getResolvedThemeFilePath = (file: string, links: readonly ThemeFileLink[] = []) =>
	links.find(({ name }) => name === file)?.href || file;
