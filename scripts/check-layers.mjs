import { existsSync, readFileSync, readdirSync } from 'node:fs';
import { isBuiltin } from 'node:module';
import { dirname, join, relative } from 'node:path';
import { parseSync } from 'vite';
import { root, workspaces } from './workspaces.mjs';

/**
 * The packages that draw. All others are models: they load in plain Node, and nothing that they
 * import, near or far, may reach a view framework. An exception is an entry of its own, whose name
 * says so: `@veltrane/block-editor/store` is a model, `@veltrane/preferences/view` draws.
 */
const VIEW_PACKAGES = new Set(
	[
		'app',
		'block-editor',
		'block-library',
		'components',
		'compose',
		'drawing',
		'edit-post',
		'editor',
		'format-library',
		'icons',
		'preview',
		'viewport',
	].map((name) => `@veltrane/${name}`),
);
const VIEW_ENTRY = /\/(view|marquet|browser)$/;
const MODEL_ENTRY = /\/(store|plain)$/;
const VIEW_FRAMEWORK = /^(react-native|react-dom|@react-native|@react-navigation)\b/;

/** What only a browser can show; a phone's bundle never holds it. */
const BROWSER_ONLY = /^(react-dom|react-native-web|@veltrane\/preview)$/;
const BROWSER_FILE = /\.web\.tsx?$/;

/** Code that never ships may also import what the project itself names, and Node's own modules. */
const DEVELOPMENT_FILE = /^(preview|bench)\/|\.test\.tsx?$|\/(bench|testing)\b/;

/**
 * @typedef {{ name: string, exports?: string | Record<string, string>, dependencies?: Record<string, string>, devDependencies?: Record<string, string> }} Manifest
 * @typedef {{ folder: string, manifest: Manifest }} Package
 * @typedef {{ specifier: string, isType: boolean }} Import
 */

/**
 * @param {string} folder
 * @returns {Manifest}
 */
const readManifest = (folder) =>
	JSON.parse(readFileSync(join(root, folder, 'package.json'), 'utf8'));

const project = readManifest('.');
const packages = new Map(
	workspaces().map((folder) => {
		const manifest = readManifest(folder);
		return [manifest.name, { folder, manifest }];
	}),
);

/** @type {string[]} */
const faults = [];

/** @param {string} specifier */
const packageName = (specifier) =>
	specifier.split('/', specifier.startsWith('@') ? 2 : 1).join('/');

/** @param {string} entry */
const isModel = (entry) =>
	VIEW_PACKAGES.has(packageName(entry)) ? MODEL_ENTRY.test(entry) : !VIEW_ENTRY.test(entry);

/**
 * @param {string} folder
 * @returns {string[]}
 */
function sources(folder) {
	return readdirSync(join(root, folder), { withFileTypes: true }).flatMap((entry) => {
		const path = `${folder}/${entry.name}`;
		if (entry.isDirectory()) return entry.name === 'node_modules' ? [] : sources(path);
		return /\.tsx?$/.test(entry.name) ? [path] : [];
	});
}

/** @type {Map<string, Import[]>} */
const importsByFile = new Map();

/** @param {string} path */
function importsOf(path) {
	const known = importsByFile.get(path);
	if (known) return known;
	const text = readFileSync(join(root, path), 'utf8');
	const { staticImports, staticExports, dynamicImports } = parseSync(path, text).module;
	/** @type {Import[]} */
	const found = [];
	for (const { moduleRequest, entries } of staticImports) {
		const isType = entries.length > 0 && entries.every((entry) => entry.isType);
		found.push({ specifier: moduleRequest.value, isType });
	}
	for (const { moduleRequest, isType } of staticExports.flatMap(({ entries }) => entries)) {
		if (moduleRequest) found.push({ specifier: moduleRequest.value, isType });
	}
	for (const { moduleRequest } of dynamicImports) {
		const literal = text.slice(moduleRequest.start, moduleRequest.end);
		if (/^['"]/.test(literal)) found.push({ specifier: literal.slice(1, -1), isType: false });
	}
	importsByFile.set(path, found);
	return found;
}

/**
 * The file of this project that an import loads in plain Node; undefined for a registry's package.
 *
 * @param {string} from
 * @param {string} specifier
 */
function resolve(from, specifier) {
	if (specifier.startsWith('.')) {
		const base = join(dirname(from), specifier);
		const candidates = [base, `${base}.ts`, `${base}.tsx`, `${base}/index.ts`, `${base}/index.tsx`];
		return candidates.find((path) => /\.tsx?$/.test(path) && existsSync(join(root, path)));
	}
	const target = packages.get(packageName(specifier));
	return target && entriesOf(target).get(specifier);
}

/**
 * Import specifiers of a package's entries, and the files behind them.
 *
 * @param {Package} target
 */
function entriesOf({ folder, manifest: { name, exports = {} } }) {
	const entries = typeof exports === 'string' ? { '.': exports } : exports;
	return new Map(
		Object.entries(entries).map(([key, path]) => [join(name, key), join(folder, path)]),
	);
}

/** @param {Package} target */
function checkImports({ folder, manifest }) {
	const { name, dependencies, devDependencies } = manifest;
	const shipped = { [name]: '*', ...dependencies };
	const forDevelopment = {
		...shipped,
		...devDependencies,
		...project.dependencies,
		...project.devDependencies,
	};
	for (const path of sources(folder)) {
		const isDevelopment = DEVELOPMENT_FILE.test(path);
		const named = isDevelopment ? forDevelopment : shipped;
		for (const { specifier } of importsOf(path)) {
			const wanted = packageName(specifier);
			if (specifier.startsWith('.')) {
				if (relative(folder, join(dirname(path), specifier)).startsWith('..')) {
					faults.push(`${path} reaches into another package: ${specifier}`);
				}
			} else if (!(wanted in named) && !(isDevelopment && isBuiltin(specifier))) {
				faults.push(`${path} imports ${specifier}, which ${folder}/package.json doesn't name`);
			} else if (BROWSER_ONLY.test(wanted) && !isDevelopment && !BROWSER_FILE.test(path)) {
				faults.push(`${path} imports ${specifier}, which only a browser has`);
			}
		}
	}
}

/**
 * Follows an entry's imports and tells how it reaches a view, if it does.
 *
 * @param {string} entry
 * @param {string} start
 */
function checkModel(entry, start) {
	const visited = new Set([start]);
	const ways = [[start]];
	for (const way of ways) {
		const path = way[way.length - 1] ?? start;
		for (const { specifier, isType } of importsOf(path)) {
			if (isType) continue;
			if (VIEW_FRAMEWORK.test(specifier)) {
				faults.push(`${entry} is a model but reaches a view: ${[...way, specifier].join(' → ')}`);
				return;
			}
			const next = resolve(path, specifier);
			if (!next || visited.has(next)) continue;
			visited.add(next);
			ways.push([...way, next]);
		}
	}
}

function checkCycles() {
	const done = new Set();
	/**
	 * @param {string} name
	 * @param {string[]} way
	 */
	function visit(name, way) {
		if (way.includes(name)) {
			faults.push(
				`Packages need each other: ${[...way.slice(way.indexOf(name)), name].join(' → ')}`,
			);
			return;
		}
		if (done.has(name)) return;
		for (const next of Object.keys(packages.get(name)?.manifest.dependencies ?? {})) {
			if (packages.has(next)) visit(next, [...way, name]);
		}
		done.add(name);
	}
	for (const name of packages.keys()) visit(name, []);
}

checkCycles();
for (const target of packages.values()) {
	checkImports(target);
	for (const [entry, path] of entriesOf(target)) {
		if (!existsSync(join(root, path))) faults.push(`${entry} names a missing file: ${path}`);
		else if (isModel(entry)) checkModel(entry, path);
	}
}
for (const fault of faults) console.error(fault);
process.exitCode = faults.length > 0 ? 1 : 0;
