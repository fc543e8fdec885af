import { existsSync, readFileSync } from 'node:fs';
import { isBuiltin } from 'node:module';
import { dirname, join, relative } from 'node:path';
import { importsOf, sourcesIn } from './imports.mjs';
import { root, workspaces } from './workspaces.mjs';

/**
 * The packages that draw. All others are models: they load in plain Node, and nothing that they
 * import, near or far, may load a view framework. An exception is an entry of its own, whose name
 * says so: `@veltrane/block-editor/store` is a model, `@veltrane/preferences/browser` draws.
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

/** What a phone never loads, and the files that are made for a browser. */
const BROWSER_ONLY = /^(react-dom|react-native-web|@veltrane\/preview)\b|^@veltrane\/.+\/browser$/;
const BROWSER_FILE = /\.web\.tsx?$|\/browser\//;

/** Code that never ships may also import what the project itself names, and Node's own modules. */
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
 * How a package's entries are imported, and the files behind them in plain Node.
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
 * The file of this project that an import loads in plain Node; undefined for a registry's package.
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
 * A package imports what its manifest names, and nothing by a path into another.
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
 * What the project itself names has its version there alone: with another one here, an upgrade leaves two copies.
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
 * An entry that is a model loads no view, by whatever way.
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
 * The shortest chain of imports from a file to a view framework.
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
 * Packages stand on each other in one direction.
 *
 * @param {string} name
 * @param {string[]} way the packages that lead to this one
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
