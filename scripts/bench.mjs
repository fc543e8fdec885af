import { execFile } from 'node:child_process';
import { mkdtemp, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { promisify } from 'node:util';
import { hermes } from './hermes.mjs';
import { installPackages } from './install.mjs';
import { root } from './workspaces.mjs';

installPackages();
const { build } = await import('vite');
const { transformAsync } = await import('@babel/core');

const exec = promisify(execFile);

/** The benches and all that they import, as one script. */
async function bundleBenches() {
	const result = await build({
		root: join(root, 'bench'),
		configFile: false,
		logLevel: 'warn',
		define: {
			BENCH_PATHS: JSON.stringify(process.argv.slice(2)),
			'process.env.NODE_ENV': '"production"',
			__DEV__: 'false',
		},
		build: {
			write: false,
			minify: false,
			target: 'es2022',
			lib: { entry: 'run.ts', formats: ['iife'], name: 'benches' },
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

/**
 * Where the benches run. One that needs a page, such as the time from a key stroke to its frame,
 * belongs to a browser as a third engine here.
 *
 * @type {{ name: string, command: string[], compile: (script: string) => Promise<string> }[]}
 */
const ENGINES = [
	{ name: 'Node', command: [process.execPath], compile: async (script) => script },
	{ name: 'Hermes', command: [hermes, '-O', '-w'], compile: compileForPhone },
];

/** @typedef {import('../bench/index.ts').Comparison} Comparison */

/**
 * Runs the benches on each engine, one after the other: side by side they would slow each other.
 *
 * @param {string} script
 */
async function runBenches(script) {
	/** @type {Map<string, { limit: number, ratios: number[] }>} */
	const rows = new Map();
	const folder = await mkdtemp(join(tmpdir(), 'tessaro-bench-'));
	for (const { name, command, compile } of ENGINES) {
		const file = join(folder, `${name}.js`);
		await writeFile(file, await compile(script));
		const [program = '', ...options] = command;
		const { stdout } = await exec(program, [...options, file]);
		for (const line of stdout.split('\n').filter(Boolean)) {
			/** @type {Comparison} */
			const { label, ours, yardstick, limit } = JSON.parse(line);
			const row = rows.get(label) ?? { limit, ratios: [] };
			row.ratios.push(ours / yardstick);
			rows.set(label, row);
		}
	}
	await rm(folder, { recursive: true });
	return rows;
}

const rows = await runBenches(await bundleBenches());
const width = Math.max(...[...rows.keys()].map((label) => label.length));
const column = (/** @type {string} */ text) => text.padStart(8);
const header = [...ENGINES.map(({ name }) => name), 'limit'];
console.log('Time taken, as a multiple of the yardstick\n');
console.log(''.padEnd(width) + header.map(column).join(''));
for (const [label, { limit, ratios }] of rows) {
	const isKept = ratios.every((ratio) => ratio <= limit);
	const numbers = [...ratios, limit].map((ratio) => column(ratio.toFixed(2))).join('');
	console.log(`${label.padEnd(width)}${numbers}  ${isKept ? 'ok' : 'too slow'}`);
	if (!isKept) process.exitCode = 1;
}
