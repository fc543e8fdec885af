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
/** The benches to run; all of them when there are none. */
const paths = process.argv.slice(2);
const isChosen = (/** @type {string} */ file) =>
	paths.length === 0 || paths.some((path) => file.includes(path));

/**
 * The benches that an entry of `bench/` picks and all that they import, as one script.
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

/** What the bare engine lacks of a phone's surroundings. */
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
 * Runs the benches of models as a program.
 *
 * @param {string} file
 * @param {string[]} command
 * @param {(script: string) => string | Promise<string>} compile
 */
async function runProgram(file, [program = '', ...options], compile = (script) => script) {
	// Models draw nothing, also those of blocks with their icons.
	const alias = { '@veltrane/drawing': join(root, 'packages/drawing/src/plain.ts') };
	models ??= bundleBenches('run.ts', { configFile: false, resolve: { alias } });
	const folder = await mkdtemp(join(tmpdir(), 'tessaro-bench-'));
	const path = join(folder, file);
	await writeFile(path, await compile(await models));
	const { stdout } = await exec(program, [...options, path]);
	await rm(folder, { recursive: true });
	return stdout.split('\n').filter(Boolean);
}

/** Runs the benches of views on a page as large as a phone, unless the chosen paths have none. */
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

/** Types into the whole editor, as its users do. */
async function runTyping() {
	if (!isChosen('bench/typing')) return [];
	const { benchTyping } = await import('../bench/typing/typing.mjs');
	return (await benchTyping()).map((comparison) => JSON.stringify(comparison));
}

/** Uses the script that a host ships, from its first line on. */
async function runBundle() {
	if (!isChosen('bench/phone')) return [];
	const { benchPhone } = await import('../bench/phone/phone.mjs');
	return (await benchPhone()).map((comparison) => JSON.stringify(comparison));
}

const runModelsOnHermes = () => runProgram('benches.js', [hermes, '-O', '-w'], compileForPhone);

/**
 * Where the benches run. Models run on Node and on a phone's engine, views there and in a browser.
 * No user runs Node: its figures are reported, and no limit holds for them.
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
 * The comparisons of a suite. Whatever else the machine does can only make a time longer, and where others share its
 * processor, that may last for minutes: as long as a limit is missed, the suite runs again, and the lowest times count.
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

/** Runs the benches on each engine, one after the other: side by side they would slow each other. */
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
