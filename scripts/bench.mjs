import { execFile } from 'node:child_process';
import { existsSync, readdirSync } from 'node:fs';
import { mkdtemp, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { promisify } from 'node:util';
import { findChromium, installChromium } from './chromium.mjs';
import { hermes } from './hermes.mjs';
import { installPackages } from './install.mjs';
import { root, workspaces } from './workspaces.mjs';

installPackages();
const { build } = await import('vite');
const { transformAsync } = await import('@babel/core');
const { chromium } = await import('playwright-core');

const exec = promisify(execFile);
/** Parts of paths that select the benches to run. Without any, all benches run. */
const paths = process.argv.slice(2);
const isChosen = (/** @type {string} */ file) =>
	paths.length === 0 || paths.some((path) => file.includes(path));

/**
 * Bundles the benches that an entry file in `bench/` collects into one script.
 *
 * @param {string} entry
 * @param {import('vite').InlineConfig} config
 */
async function bundleBenches(entry, config) {
	const result = await build({
		...config,
		root: join(root, 'bench'),
		logLevel: 'warn',
		define: {
			BENCH_PATHS: JSON.stringify(paths),
			'process.env.NODE_ENV': '"production"',
			__DEV__: 'false',
		},
		build: {
			write: false,
			minify: false,
			target: 'es2022',
			lib: { entry, formats: ['iife'], name: 'benches' },
		},
	});
	const [output] = /** @type {import('vite').Rolldown.RolldownOutput[]} */ (result);
	return output?.output[0].code ?? '';
}

/** Globals that a phone has and the bare engine lacks. */
const PHONE = `
var console = { log: print, info: print, warn: print, error: print, debug: print };
var performance = { now: Date.now };
`;

/** @param {string} script */
async function compileForPhone(script) {
	const compiled = await transformAsync(PHONE + script, {
		filename: 'benches.js',
		babelrc: false,
		configFile: false,
		presets: [
			[
				'module:@react-native/babel-preset',
				{ disableImportExportTransform: true, enableBabelRuntime: false },
			],
		],
	});
	return compiled?.code ?? '';
}

/** @type {Promise<string> | undefined} */
let models;

/**
 * Runs the benches of the models as a script of the given command, and returns the lines that it prints.
 *
 * @param {string} file
 * @param {string[]} command
 * @param {(script: string) => string | Promise<string>} compile
 */
async function runProgram(file, [program = '', ...options], compile = (script) => script) {
	// The models of blocks import icons but never draw them, so the drawing package is replaced by its plain
	// edition.
	const alias = { '@veltrane/drawing': join(root, 'packages/drawing/src/plain.ts') };
	models ??= bundleBenches('run.ts', { configFile: false, resolve: { alias } });
	const folder = await mkdtemp(join(tmpdir(), 'tessaro-bench-'));
	const path = join(folder, file);
	await writeFile(path, await compile(await models));
	const { stdout } = await exec(program, [...options, path]);
	await rm(folder, { recursive: true });
	return stdout.split('\n').filter(Boolean);
}

/**
 * Runs the benches of the views in a browser page of a phone's size. Returns no lines if none of these
 * benches was selected.
 */
async function runPage() {
	const files = workspaces()
		.map((folder) => join(folder, 'bench'))
		.filter((folder) => existsSync(join(root, folder)))
		.flatMap((folder) => readdirSync(join(root, folder)).map((name) => join(folder, name)));
	if (!files.some((file) => file.endsWith('.tsx') && isChosen(file))) return [];

	await installChromium();
	const configFile = join(root, 'vite.config.ts');
	const script = await bundleBenches('run-views.ts', { configFile });
	const browser = await chromium.launch({ executablePath: await findChromium() });
	const page = await browser.newPage({ viewport: { width: 390, height: 844 } });
	/** @type {string[]} */
	const lines = [];
	page.on('console', (message) => lines.push(message.text()));
	await page.addScriptTag({ content: script });
	await browser.close();
	return lines;
}

/** Runs the bench that types into the whole editor in a browser. */
async function runTyping() {
	if (!isChosen('bench/typing')) return [];
	const { benchTyping } = await import('../bench/typing/typing.mjs');
	return (await benchTyping()).map((comparison) => JSON.stringify(comparison));
}

/** Runs the bench that starts the shipped script on a phone's engine and writes with it. */
async function runBundle() {
	if (!isChosen('bench/phone')) return [];
	const { benchPhone } = await import('../bench/phone/phone.mjs');
	return (await benchPhone()).map((comparison) => JSON.stringify(comparison));
}

const runModelsOnHermes = () => runProgram('benches.js', [hermes, '-O', '-w'], compileForPhone);

/**
 * The engines that the benches run on. Models run on Node and on a phone's engine, views on a phone's engine
 * and in a browser. No user runs the editor on Node, so its results are printed, but limits don't apply to
 * them.
 *
 * @type {{ name: string, suites: (() => Promise<string[]>)[], isJudged: boolean }[]}
 */
const ENGINES = [
	{ name: 'Node', suites: [() => runProgram('benches.js', [process.execPath])], isJudged: false },
	{ name: 'Hermes', suites: [runModelsOnHermes, runBundle], isJudged: true },
	{ name: 'Browser', suites: [runPage, runTyping], isJudged: true },
];

/** @typedef {import('../bench/index.ts').Comparison} Comparison */

const MOST_RUNS = 5;

/**
 * Returns the comparisons of a suite. Other work on the machine can only make a time longer, and may last for
 * minutes. So the suite is repeated as long as a limit is exceeded, and the lowest times count.
 *
 * @param {() => Promise<string[]>} run
 * @param {boolean} isJudged
 */
async function measure(run, isJudged) {
	/** @type {Map<string, Comparison>} */
	const lowest = new Map();
	for (let runs = 0; runs < MOST_RUNS; runs++) {
		for (const line of await run()) {
			/** @type {Comparison} */
			const read = JSON.parse(line);
			const last = lowest.get(read.label) ?? read;
			const ours = Math.min(read.ours, last.ours);
			const yardstick = Math.min(read.yardstick, last.yardstick);
			lowest.set(read.label, { ...read, ours, yardstick });
		}
		const isKept = [...lowest.values()].every((one) => one.ours / one.yardstick <= one.limit);
		if (isKept || !isJudged) break;
	}
	return [...lowest.values()];
}

/** Runs the benches on one engine after the other. In parallel they would slow each other down. */
async function runBenches() {
	/** @type {Map<string, { limit: number, ratios: Map<string, number> }>} */
	const rows = new Map();
	for (const { name, suites, isJudged } of ENGINES) {
		for (const suite of suites) {
			for (const { label, ours, yardstick, limit } of await measure(suite, isJudged)) {
				const row = rows.get(label) ?? { limit, ratios: new Map() };
				row.ratios.set(name, ours / yardstick);
				rows.set(label, row);
			}
		}
	}
	return rows;
}

const rows = await runBenches();
const width = Math.max(...[...rows.keys()].map((label) => label.length));
const column = (/** @type {string} */ text) => text.padStart(8);
const header = [...ENGINES.map(({ name }) => name), 'limit'];
console.log('Time taken, as a multiple of the yardstick\n');
console.log(''.padEnd(width) + header.map(column).join(''));
for (const [label, { limit, ratios }] of rows) {
	const isKept = ENGINES.every(
		({ name, isJudged }) => !isJudged || (ratios.get(name) ?? 0) <= limit,
	);
	const numbers = [...ENGINES.map(({ name }) => ratios.get(name)), limit]
		.map((ratio) => column(ratio?.toFixed(2) ?? ''))
		.join('');
	console.log(`${label.padEnd(width)}${numbers}  ${isKept ? 'ok' : 'too slow'}`);
	if (!isKept) process.exitCode = 1;
}
