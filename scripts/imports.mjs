import { readFileSync, readdirSync } from 'node:fs';
import { join } from 'node:path';
import { parseSync } from 'vite';
import { root } from './workspaces.mjs';

/**
 * Lists the TypeScript files below a folder, as paths from the project's root.
 *
 * @param {string} folder
 * @returns {string[]}
 */
export function sourcesIn(folder) {
	return readdirSync(join(root, folder), { withFileTypes: true }).flatMap((entry) => {
		const path = `${folder}/${entry.name}`;
		if (entry.isDirectory()) return entry.name === 'node_modules' ? [] : sourcesIn(path);
		return /\.tsx?$/.test(entry.name) ? [path] : [];
	});
}

/**
 * @typedef {object} Import
 * @property {string} specifier
 * @property {boolean} loads whether the imported module runs when the file is loaded, unlike types and
 * dynamic imports
 */

/** @type {Map<string, Import[]>} */
const known = new Map();

/**
 * Lists what a file imports, re-exports or imports dynamically.
 *
 * @param {string} path
 */
export function importsOf(path) {
	let imports = known.get(path);
	if (!imports) {
		imports = readImports(path);
		known.set(path, imports);
	}
	return imports;
}

/**
 * @param {string} path
 * @returns {Import[]}
 */
function readImports(path) {
	const text = readFileSync(join(root, path), 'utf8');
	const { staticImports, staticExports, dynamicImports } = parseSync(path, text).module;
	return [
		...staticImports.map(({ moduleRequest, entries }) => ({
			specifier: moduleRequest.value,
			loads: entries.length === 0 || entries.some((entry) => !entry.isType),
		})),
		...staticExports
			.flatMap(({ entries }) => entries)
			.flatMap(({ moduleRequest, isType }) =>
				moduleRequest ? [{ specifier: moduleRequest.value, loads: !isType }] : [],
			),
		...dynamicImports
			.map(({ moduleRequest }) => text.slice(moduleRequest.start, moduleRequest.end))
			.filter((argument) => /^['"]/.test(argument))
			.map((argument) => ({ specifier: argument.slice(1, -1), loads: false })),
	];
}
