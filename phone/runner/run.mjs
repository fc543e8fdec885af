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

/** The paths in a source map start from here. */
const MAPS = join(root, 'build');

/** Only a script that never ends takes that long, or a very busy machine. */
const LONGEST_RUN = 10 * 60_000;

/** @param {string} path */
const readJSON = async (path) => JSON.parse(await readFile(resolve(root, path), 'utf8'));

/**
 * A file of scenarios and the native side that it imports, as one script.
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
 * What the native side knows from the start.
 *
 * @param {Setup['platform']} platform
 * @param {string} script
 * @param {Setup['parameters']} parameters
 * @returns {Promise<Setup>}
 */
async function setupOf(platform, script, parameters) {
	const sources = await sourcesOf(script);
	const library = async (/** @type {string} */ name) => ({
		version: (await readJSON(`node_modules/${name}/package.json`)).version,
		flags: await readJSON(`node_modules/${name}/src/featureFlags/staticFlags.json`),
	});
	return {
		platform,
		parameters,
		bridge: bridgeMethods(platform),
		marquet: marquetProperties(platform),
		// The prelude and the polyfills come first and are no modules.
		modules: sources
			.slice(sources.findLastIndex((path) => path.includes('js-polyfills')) + 1)
			.map((path) => relative(root, path).replaceAll('\\', '/')),
		reactNative: (await readJSON('node_modules/react-native/package.json')).version,
		worklets: await library('react-native-worklets'),
		reanimated: await library('react-native-reanimated'),
	};
}

/**
 * Turns the places in the joined script that a text names into places in the sources.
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
 * Runs a file of scenarios against a platform's bundle on the phone's engine, and gives what it
 * reported. The engine takes no input, so that native side, scenarios and bundle become one script.
 *
 * @param {string} file
 * @param {object} options
 * @param {Setup['platform']} options.platform
 * @param {string} [options.entry] another app than the editor, such as a yardstick
 * @param {string} [options.script] one that is written already, to be run as it is
 * @param {boolean} [options.optimize] compiles ahead as for a phone: slow to start, true in its timings
 * @param {Setup['parameters']} [options.parameters] for the scenarios, as `setup.parameters`
 * @returns {Promise<Report[]>}
 */
export async function runOnPhone(file, options) {
	const { platform, entry, optimize = false, parameters = {} } = options;
	const script = options.script ?? (await currentScript(platform, entry));
	/** @type {Piece[]} */
	const pieces = [
		{ code: `var phoneSetup = ${JSON.stringify(await setupOf(platform, script, parameters))};` },
		{ code: await yogaScript() },
		await compileScenarios(resolve(root, file)),
		{ code: await readFile(script, 'utf8'), map: () => readJSON(`${script}.map`) },
		{ code: 'runScenarios();' },
	];
	const folder = await mkdtemp(join(tmpdir(), 'tessaro-phone-'));
	const path = join(folder, 'phone-run.js');
	await writeFile(path, pieces.map(({ code }) => code).join('\n'));
	const flags = ['-w', '-Xmicrotask-queue', optimize ? '-O' : '-lazy', path];
	const { stdout, stderr } = await exec(hermes, flags, {
		maxBuffer: Infinity,
		timeout: LONGEST_RUN,
	})
		.catch((error) => ({ stdout: error.stdout ?? '', stderr: error.stderr || error.message }))
		.finally(() => rm(folder, { recursive: true }));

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
