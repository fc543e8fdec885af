import { execFile } from 'node:child_process';
import { mkdtemp, readFile, rm, writeFile } from 'node:fs/promises';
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
 * @typedef {{ code: string, map?: () => Promise<unknown> }} Piece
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
 * @returns {Promise<Piece>}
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
	const lowered = await lower(code, map?.toString());
	return { code: lowered.code, map: async () => lowered.map };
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
 * Replaces the positions in the joined script that occur in a text, such as a stack trace, by positions in
 * the source files.
 *
 * @param {string} text
 * @param {Piece[]} pieces
 */
async function trace(text, pieces) {
	const PLACE = /[^\s("]*phone-run\.js:(\d+):(\d+)/g;
	const lines = [...text.matchAll(PLACE)].map(([, line]) => Number(line));
	let first = 1;
	/** @type {{ first: number, map: SourceMap | undefined }[]} */
	const ranges = [];
	for (const { code, map } of pieces) {
		const next = first + code.split('\n').length;
		const isNamed = map && lines.some((line) => line >= first && line < next);
		const payload = /** @type {import('node:module').SourceMapPayload} */ (
			isNamed && (await map())
		);
		ranges.unshift({ first, map: payload ? new SourceMap(payload) : undefined });
		first = next;
	}
	return text.replace(PLACE, (place, line, column) => {
		const range = ranges.find((one) => one.first <= line);
		const entry = range?.map?.findEntry(line - range.first, column - 1);
		if (!entry || !('originalSource' in entry) || !entry.originalSource) return place;
		const source = resolve(MAPS, entry.originalSource).replaceAll('\\', '/');
		return `${source}:${entry.originalLine + 1}:${entry.originalColumn + 1}`;
	});
}

/**
 * @typedef {object} Options
 * @property {Setup['platform']} platform
 * @property {string} [entry] the entry file of an app other than the editor, such as a yardstick
 * @property {string} [script] the path of a finished bundle, which is run as it is
 */

/**
 * Returns the parts of the script to run: the native side, the scenarios and the bundle. They are joined into
 * one script, because the engine can't read files.
 *
 * @param {string} file
 * @param {Options} options
 * @param {string} parameters an expression whose value is passed to the scenarios as their parameters
 * @returns {Promise<Piece[]>}
 */
async function piecesOf(file, { platform, entry, script: written }, parameters) {
	const script = written ?? (await currentScript(platform, entry));
	const setup = JSON.stringify(await setupOf(platform, script));
	return [
		{ code: `var phoneSetup = ${setup}; phoneSetup.parameters = ${parameters};` },
		{ code: await yogaScript() },
		await compileScenarios(resolve(root, file)),
		{ code: await readFile(script, 'utf8'), map: () => readJSON(`${script}.map`) },
		{ code: 'runScenarios();' },
	];
}

/** @param {Piece[]} pieces */
const joined = (pieces) => pieces.map(({ code }) => code).join('\n');

/**
 * Writes a program to a temporary file, calls `work` with its path, and removes the file afterwards.
 *
 * @template Result
 * @param {string | Buffer} program
 * @param {(path: string) => Promise<Result>} work
 */
async function withFile(program, work) {
	const folder = await mkdtemp(join(tmpdir(), 'tessaro-phone-'));
	const path = join(folder, 'phone-run.js');
	await writeFile(path, program);
	return work(path).finally(() => rm(folder, { recursive: true }));
}

/**
 * Runs the joined script, or its byte code, on the engine and returns the reports.
 *
 * @param {string | Buffer} program
 * @param {Piece[]} pieces
 * @param {Setup['platform']} platform
 */
async function run(program, pieces, platform) {
	const flags = ['-w', '-Xmicrotask-queue', typeof program === 'string' ? '-lazy' : '-b'];
	const { stdout, stderr } = await withFile(program, (path) =>
		exec(hermes, [...flags, path], { maxBuffer: Infinity, timeout: LONGEST_RUN }),
	).catch((error) => ({ stdout: error.stdout ?? '', stderr: error.stderr || error.message }));

	/** @type {Report[]} */
	const reports = (await trace(stdout, pieces))
		.split('\n')
		.filter(Boolean)
		.map((line) => (line.startsWith('{"kind"') ? JSON.parse(line) : { kind: 'log', text: line }));
	if (reports.at(-1)?.kind === 'end') return reports;
	const faults = reports.flatMap((report) => (report.kind === 'fault' ? [report.text] : []));
	throw new Error(
		[`The run on ${platform} broke off.`, await trace(stderr, pieces), ...faults].join('\n'),
	);
}

/**
 * Runs a file of scenarios against a platform's bundle on the phone's engine, and returns the reports.
 * Scenarios read the parameters from `setup.parameters`.
 *
 * @param {string} file
 * @param {Options & { parameters?: Setup['parameters'] }} options
 */
export async function runOnPhone(file, { parameters = {}, ...options }) {
	const pieces = await piecesOf(file, options, JSON.stringify(parameters));
	return run(joined(pieces), pieces, options.platform);
}

/**
 * An expression that reads the parameters from the end of the byte code file. This is the only way to pass
 * input to compiled byte code.
 */
const APPENDED =
	'JSON.parse(decodeURI(String.fromCharCode.apply(null, HermesInternal.getEpilogues().pop())))';

/**
 * Compiles the scenarios and the bundle to optimised byte code, as for a phone, which is slow but makes
 * timings realistic. Each call of the returned function runs the byte code in a new engine and returns the
 * reports.
 *
 * @param {string} file
 * @param {Options} options
 */
export async function compileForPhone(file, options) {
	const pieces = await piecesOf(file, options, APPENDED);
	const byteCode = await withFile(joined(pieces), async (path) => {
		await exec(hermes, ['-w', '-O', '-emit-binary', '-out', `${path}.hbc`, path]);
		return readFile(`${path}.hbc`);
	});
	return (/** @type {Setup['parameters']} */ parameters) => {
		const appended = Buffer.from(encodeURI(JSON.stringify(parameters)));
		return run(Buffer.concat([byteCode, appended]), pieces, options.platform);
	};
}
