import { existsSync, readFileSync } from 'node:fs';
import { isBuiltin } from 'node:module';
import { dirname, join, relative } from 'node:path';
import { importsOf, sourcesIn } from './imports.mjs';
import { root, workspaces } from './workspaces.mjs';

/**
 * The packages that contain views. All other packages are models: they load in plain Node, and none of their
 * imports, direct or indirect, may load a view framework. The only exceptions are entries with a name that
 * says so: `@veltrane/block-editor/store` is a model, `@veltrane/preferences/browser` contains views.
 */
const VIEW_PACKAGES = [
	'@veltrane/app',
	'@veltrane/block-editor',
	'@veltrane/block-library',
	'@veltrane/components',
	'@veltrane/compose',
	'@veltrane/drawing',
	'@veltrane/edit-post',
	'@veltrane/editor',
	'@veltrane/format-library',
	'@veltrane/icons',
	'@veltrane/layout-grid',
	'@veltrane/preview',
	'@veltrane/reelix',
	'@veltrane/viewport',
	'@veltrane/zephra',
];
const VIEW_ENTRY = /\/(view|marquet|browser)$/;
const MODEL_ENTRY = /\/(store|plain|supports|models)$/;
const VIEW_FRAMEWORK = /^(react-native|react-dom|@react-native|@react-navigation)\b/;

/**
 * The packages that a phone never loads. Only files for the browser, which `BROWSER_FILE` matches, may import
 * them.
 */
const BROWSER_ONLY = /^(react-dom|react-native-web|@veltrane\/preview)\b|^@veltrane\/.+\/browser$/;
const BROWSER_FILE = /\.web\.tsx?$|\/browser\//;

/**
 * Files that are never shipped. They may also import Node's own modules and the packages that the root
 * package.json names.
 */
const DEVELOPMENT_FILE = /^(preview|phone|bench)\/|\.test\.tsx?$|\/(bench|testing)\b/;

/**
 * @typedef {object} Manifest
 * @property {string} name
 * @property {string | Record<string, string | { node: string, default: string }>} [exports]
 * @property {Record<string, string>} [dependencies]
 * @property {Record<string, string>} [devDependencies]
 *
 * @typedef {{ folder: string, manifest: Manifest }} Package
 */

/**
 * @param {string} folder
 * @returns {Manifest}
 */
function readManifest(folder) {
	return JSON.parse(readFileSync(join(root, folder, 'package.json'), 'utf8'));
}

const project = readManifest('.');
/** @type {Map<string, Package>} */
const packages = new Map();
for (const folder of workspaces()) {
	const manifest = readManifest(folder);
	packages.set(manifest.name, { folder, manifest });
}

/** @param {string} specifier */
function packageName(specifier) {
	return specifier.split('/', specifier.startsWith('@') ? 2 : 1).join('/');
}

/**
 * Lists a package's entries: the specifier that imports each one, and the file that plain Node loads for it.
 *
 * @param {Package} owner
 */
function entriesOf({ folder, manifest: { name, exports = {} } }) {
	const entries = typeof exports === 'string' ? { '.': exports } : exports;
	return Object.entries(entries).map(([key, path]) => ({
		entry: join(name, key),
		file: join(folder, typeof path === 'string' ? path : path.node),
	}));
}

/**
 * Returns the file of this project that an import loads in plain Node, or undefined for a third-party
 * package.
 *
 * @param {string} importer
 * @param {string} specifier
 */
function resolve(importer, specifier) {
	if (!specifier.startsWith('.')) {
		const owner = packages.get(packageName(specifier));
		return owner && entriesOf(owner).find(({ entry }) => entry === specifier)?.file;
	}
	const base = join(dirname(importer), specifier);
	return [base, `${base}.ts`, `${base}.tsx`, `${base}/index.ts`, `${base}/index.tsx`].find(
		(path) => /\.tsx?$/.test(path) && existsSync(join(root, path)),
	);
}

/**
 * Yields the faulty imports of a package. It may only import packages that its manifest names, and no file of
 * another package by its path.
 *
 * @param {Package} owner
 */
function* faultsOfImports({ folder, manifest }) {
	const { name, dependencies, devDependencies } = manifest;
	const shipped = { [name]: '', ...dependencies };
	const all = {
		...shipped,
		...devDependencies,
		...project.dependencies,
		...project.devDependencies,
	};
	for (const file of sourcesIn(folder)) {
		const isDevelopment = DEVELOPMENT_FILE.test(file);
		for (const { specifier, loads } of importsOf(file)) {
			if (specifier.startsWith('.')) {
				if (relative(folder, join(dirname(file), specifier)).startsWith('..')) {
					yield `${file} reaches into another package: ${specifier}`;
				}
			} else if (isDevelopment) {
				if (packageName(specifier) in all || isBuiltin(specifier)) continue;
				yield `${file} imports ${specifier}, which no manifest names for it`;
			} else if (!(packageName(specifier) in shipped)) {
				yield `${file} imports ${specifier}, which ${folder}/package.json doesn't name`;
			} else if (loads && BROWSER_ONLY.test(specifier) && !BROWSER_FILE.test(file)) {
				yield `${file} imports ${specifier}, which is for a browser alone`;
			}
		}
	}
}

/**
 * Yields the dependencies whose version the package repeats although the root package.json has it. If the two
 * versions differed after an upgrade, two copies would be installed.
 *
 * @param {Package} owner
 */
function* faultsOfVersions({ folder, manifest: { dependencies, devDependencies } }) {
	const shared = { ...project.dependencies, ...project.devDependencies };
	for (const [name, version] of Object.entries({ ...dependencies, ...devDependencies })) {
		if (version !== '*' && name in shared) {
			yield `${folder}/package.json names a version of ${name}: that belongs into package.json, "*" here`;
		}
	}
}

/**
 * Yields the entries that are models but load a view framework, directly or indirectly.
 *
 * @param {Package} owner
 */
function* faultsOfEntries(owner) {
	for (const { entry, file } of entriesOf(owner)) {
		const mayDraw = VIEW_PACKAGES.includes(owner.manifest.name)
			? !MODEL_ENTRY.test(entry)
			: VIEW_ENTRY.test(entry);
		if (!existsSync(join(root, file))) {
			yield `${entry} names a missing file: ${file}`;
		} else if (!mayDraw) {
			const way = wayToView(file);
			if (way) yield `${entry} is a model but loads a view: ${way.join(' → ')}`;
		}
	}
}

/**
 * Returns the shortest chain of imports from a file to a view framework, or undefined if there is none.
 *
 * @param {string} start
 */
function wayToView(start) {
	const seen = new Set([start]);
	const ways = [{ file: start, way: [start] }];
	for (const { file, way } of ways) {
		for (const { specifier, loads } of importsOf(file)) {
			if (!loads) continue;
			if (VIEW_FRAMEWORK.test(specifier)) return [...way, specifier];
			const next = resolve(file, specifier);
			if (!next || seen.has(next)) continue;
			seen.add(next);
			ways.push({ file: next, way: [...way, next] });
		}
	}
	return undefined;
}

/**
 * Yields the circular dependencies between packages.
 *
 * @param {string} name
 * @param {string[]} way the packages that depend on this one, from the first to the last
 * @param {Set<string>} done
 * @returns {Generator<string>}
 */
function* cyclesFrom(name, way, done) {
	if (way.includes(name)) {
		yield `Packages need each other: ${[...way.slice(way.indexOf(name)), name].join(' → ')}`;
	} else if (!done.has(name)) {
		for (const next of Object.keys(packages.get(name)?.manifest.dependencies ?? {})) {
			if (packages.has(next)) yield* cyclesFrom(next, [...way, name], done);
		}
		done.add(name);
	}
}

const checked = new Set();
const faults = [...packages].flatMap(([name, owner]) => [
	...cyclesFrom(name, [], checked),
	...faultsOfImports(owner),
	...faultsOfVersions(owner),
	...faultsOfEntries(owner),
]);
for (const fault of faults) console.error(fault);
process.exitCode = faults.length > 0 ? 1 : 0;
