import { execFile } from 'node:child_process';
import { createHash, randomUUID } from 'node:crypto';
import { mkdtemp, readFile, rename, rm, writeFile } from 'node:fs/promises';
import { SourceMap } from 'node:module';
import { tmpdir } from 'node:os';
import { join, relative, resolve } from 'node:path';
import { promisify } from 'node:util';
import { build } from 'vite';
import { hermes } from '../../scripts/hermes.mjs';
import { currentScript, sourcesOf } from '../../scripts/metro.mjs';
import { bridgeMethods, marquetProperties } from '../../scripts/specs.mjs';
import { root } from '../../scripts/workspaces.mjs';
import { lower } from './lower.mjs';
import { yogaScript } from './yoga.mjs';

/**
 * @typedef {import('../src/runtime/report.ts').Report} Report
 * @typedef {import('../src/runtime/setup.ts').Setup} Setup
 */

const exec = promisify(execFile);

/** The folder to which the paths in the source maps are relative. */
const MAPS = join(root, 'build');

/**
 * The timeout of a run. Only an endless script reaches it: the longest run takes under two minutes, and eight on a
 * very busy machine. `npm test` waits longer for a sign of life.
 */
const LONGEST_RUN = 15 * 60_000;

/** @param {string} path */
const readJSON = async (path) => JSON.parse(await readFile(resolve(root, path), 'utf8'));

/**
 * Bundles a file of scenarios and the simulated native side that it imports into one script.
 *
 * @param {string} file
 */
async function compileScenarios(file) {
	const result = await build({
		root,
		configFile: false,
		logLevel: 'warn',
		build: {
			outDir: MAPS,
			write: false,
			minify: false,
			sourcemap: 'hidden',
			target: 'es2022',
			lib: { entry: file, formats: ['iife'], name: 'scenarios' },
		},
	});
	const [{ code = '', map } = {}] =
		/** @type {import('vite').Rolldown.RolldownOutput[]} */ (result)[0]?.output ?? [];
	return lower(code, map?.toString());
}

/**
 * Collects the data that the simulated native side needs about the platform, the specs and the bundle.
 *
 * @param {Setup['platform']} platform
 * @param {string} script
 * @returns {Promise<Omit<Setup, 'parameters'>>}
 */
async function setupOf(platform, script) {
	const sources = await sourcesOf(script);
	const library = async (/** @type {string} */ name) => ({
		version: (await readJSON(`node_modules/${name}/package.json`)).version,
		flags: await readJSON(`node_modules/${name}/src/featureFlags/staticFlags.json`),
	});
	return {
		platform,
		bridge: bridgeMethods(platform),
		marquet: marquetProperties(platform),
		// The bundle starts with Metro's prelude and the polyfills, which aren't modules.
		modules: sources
			.slice(sources.findLastIndex((path) => path.includes('js-polyfills')) + 1)
			.map((path) => relative(root, path).replaceAll('\\', '/')),
		reactNative: (await readJSON('node_modules/react-native/package.json')).version,
		worklets: await library('react-native-worklets'),
		reanimated: await library('react-native-reanimated'),
	};
}

/**
 * The start of each program. It reads what follows the byte code in the file, which is the only way to pass input
 * to byte code: the setup, and the script with the native side and the scenarios.
 */
const START = `
	var phoneInput = (function () {
		var bytes = HermesInternal.getEpilogues()[0], text = '';
		for (var at = 0; at < bytes.length; at += 10000)
			text += String.fromCharCode.apply(null, bytes.subarray(at, at + 10000));
		return JSON.parse(decodeURI(text));
	})();
	var phoneSetup = phoneInput.setup;
	prepareLayout();
	(0, eval)(phoneInput.scenarios);
`.replaceAll('\n', '');

/**
 * Starts the engine with a script or byte code, and returns its output.
 *
 * @param {Buffer} program
 * @param {string[]} flags
 */
async function startEngine(program, ...flags) {
	const folder = await mkdtemp(join(tmpdir(), 'tessaro-phone-'));
	const path = join(folder, 'program.js');
	await writeFile(path, program);
	const options = { maxBuffer: Infinity, timeout: LONGEST_RUN };
	return exec(hermes, ['-w', ...flags, path], options).finally(() =>
		rm(folder, { recursive: true }),
	);
}

/**
 * Compiles a bundle and the layout engine to optimised byte code, as for a phone. This takes longer than most
 * runs, so the byte code is kept beside the bundle.
 *
 * @param {string} script
 * @param {string} scenarios the script of the scenarios if it is compiled too, instead of evaluated in each run
 */
export async function byteCodeOf(script, scenarios = '') {
	const program = Buffer.concat([
		Buffer.from(`${START}\n${scenarios}\n`),
		await readFile(script),
		Buffer.from(`\nrunScenarios();\nfunction prepareLayout() { ${await yogaScript()} }`),
	]);
	// An engine of another version needs other byte code.
	const { version } = await readJSON('node_modules/hermes-engine-cli/package.json');
	const path = `${script}.${version}${scenarios && '.timed'}.hbc`;
	const kept = await readFile(path).catch(() => undefined);
	// The header of byte code contains the hash of the program that it was compiled from.
	if (kept?.subarray(12, 32).equals(createHash('sha1').update(program).digest())) return kept;

	// The byte code gets its name when it is complete, because other processes may read or compile it too.
	const draft = `${path}.${randomUUID()}`;
	await startEngine(program, '-O', '-emit-binary', '-out', draft);
	const byteCode = await readFile(draft);
	await rename(draft, path);
	return byteCode;
}

/**
 * A script in a program, or one that the program evaluates.
 *
 * @typedef {object} Part
 * @property {'program' | 'scenarios'} file
 * @property {number} first its first line in the file
 * @property {() => unknown} map returns its source map
 */

/**
 * Replaces the positions in scripts that occur in a text, such as a stack trace, by positions in the source files.
 *
 * @param {string} text
 * @param {Part[]} parts from the last to the first in a file
 */
async function trace(text, parts) {
	const PLACE = /[^\s("]*(scenarios|program)\.js:(\d+):(\d+)/g;
	const partAt = (/** @type {string} */ file, /** @type {string} */ line) =>
		parts.find((part) => part.file === file && part.first <= Number(line));
	/** @type {Map<Part | undefined, SourceMap>} */
	const maps = new Map();
	for (const [, file = '', line = ''] of text.matchAll(PLACE)) {
		const part = partAt(file, line);
		if (!part || maps.has(part)) continue;
		const map = /** @type {import('node:module').SourceMapPayload} */ (await part.map());
		maps.set(part, new SourceMap(map));
	}
	return text.replace(PLACE, (place, file, line, column) => {
		const part = partAt(file, line);
		const row = line - (part?.first ?? 0);
		const entry = maps.get(part)?.findEntry(row, column - 1);
		if (!entry || !('originalSource' in entry) || !entry.originalSource) return place;
		// For a line after the script, `findEntry` returns the script's last entry.
		if (entry.generatedLine !== row) return place;
		const source = resolve(MAPS, entry.originalSource).replaceAll('\\', '/');
		return `${source}:${entry.originalLine + 1}:${entry.originalColumn + 1}`;
	});
}

/**
 * @typedef {object} Options
 * @property {Setup['platform']} platform
 * @property {string} [entry] the entry file of an app other than the editor, such as a yardstick
 * @property {string} [script] the path of a finished bundle, which is run as it is
 * @property {boolean} [isTimed] whether to compile the native side and the scenarios beforehand, so that the time
 *   for it isn't measured. It takes long after each change.
 */

/**
 * Prepares a file of scenarios. Each call of the returned function runs it against a platform's bundle in a new
 * engine, and returns the reports. Scenarios read the parameters from `setup.parameters`.
 *
 * @param {string} file
 * @param {Options} options
 */
export async function prepareOnPhone(file, { platform, entry, script: written, isTimed }) {
	const script = written ?? (await currentScript(platform, entry));
	const setup = await setupOf(platform, script);
	const { code, map } = await compileScenarios(resolve(root, file));
	const compiled = isTimed ? code : '';
	const scenarios = isTimed ? '' : `${code}\n//# sourceURL=scenarios.js`;
	const byteCode = await byteCodeOf(script, compiled);
	/** @type {Part[]} */
	const parts = [
		{
			file: 'program',
			first: 2 + compiled.split('\n').length,
			map: () => readJSON(`${script}.map`),
		},
		{ file: isTimed ? 'program' : 'scenarios', first: isTimed ? 2 : 1, map: () => map },
	];

	return async (/** @type {Setup['parameters']} */ parameters) => {
		const input = JSON.stringify({ setup: { ...setup, parameters }, scenarios });
		const program = Buffer.concat([byteCode, Buffer.from(encodeURI(input))]);
		const { stdout, stderr } = await startEngine(program, '-Xmicrotask-queue', '-b').catch(
			(error) => ({ stdout: error.stdout ?? '', stderr: error.stderr || error.message }),
		);
		/** @type {Report[]} */
		const reports = (await trace(stdout, parts))
			.split('\n')
			.filter(Boolean)
			.map((line) => (line.startsWith('{"kind"') ? JSON.parse(line) : { kind: 'log', text: line }));
		if (reports.at(-1)?.kind === 'end') return reports;
		const faults = reports.flatMap((report) => (report.kind === 'fault' ? [report.text] : []));
		throw new Error(
			[`The run on ${platform} broke off.`, await trace(stderr, parts), ...faults].join('\n'),
		);
	};
}

/**
 * Runs a file of scenarios once.
 *
 * @param {string} file
 * @param {Options & { parameters?: Setup['parameters'] }} options
 */
export async function runOnPhone(file, { parameters = {}, ...options }) {
	return (await prepareOnPhone(file, options))(parameters);
}
