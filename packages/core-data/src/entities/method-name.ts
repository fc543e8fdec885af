import { pascalCase } from './words';

/** Returns the name of the store's function for one entity, such as `getMedia` or `savePostTypePost`. */
export const getMethodName = (kind: string, name: string, prefix = 'get'): string =>
	`${prefix}${kind === 'root' ? '' : pascalCase(kind)}${pascalCase(name)}`;
