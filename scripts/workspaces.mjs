import { existsSync, readFileSync, readdirSync } from 'node:fs';
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';

export const root = fileURLToPath(new URL('..', import.meta.url));

/** Lists the folders of the project's packages, which the root package.json names. */
export function workspaces() {
	/** @type {{ workspaces: string[] }} */
	const manifest = JSON.parse(readFileSync(join(root, 'package.json'), 'utf8'));
	return manifest.workspaces
		.flatMap((pattern) => {
			if (!pattern.endsWith('/*')) return [pattern];
			const group = pattern.slice(0, -2);
			if (!existsSync(join(root, group))) return [];
			return readdirSync(join(root, group)).map((name) => `${group}/${name}`);
		})
		.filter((folder) => existsSync(join(root, folder, 'package.json')))
		.sort();
}
