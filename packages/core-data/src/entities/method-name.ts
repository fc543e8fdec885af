import { pascalCase } from './words';

/** What the store calls a function for one entity: `getMedia`, `savePostTypePost`. */
export const getMethodName = (kind: string, name: string, prefix = 'get'): string =>
	`${prefix}${kind === 'root' ? '' : pascalCase(kind)}${pascalCase(name)}`;
