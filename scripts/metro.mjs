import { execFile } from 'node:child_process';
import { mkdir, readFile, rm, stat, utimes } from 'node:fs/promises';
import { dirname, join } from 'node:path';
import { promisify } from 'node:util';
import { root } from './workspaces.mjs';

/** @typedef {'ios' | 'android'} Platform */

/** What decides how a script is written, beside its sources. */
const SETTINGS = ['babel.config.cjs', 'metro.config.cjs', 'package-lock.json'];

const APP = 'app/index.ts';

/**
 * Where a platform's script is written.
 *
 * @param {Platform} platform
 */
export function scriptPath(platform, entry = APP) {
	const name = entry === APP ? platform : `${entry.replace(/\W/g, '-')}.${platform}`;
	return join(root, 'build/scripts', `${name}.js`);
}

/**
 * Writes the script that the phone's compiler takes and gives its path; its source map is `PATH.map`.
 *
 * @param {Platform} platform
 * @param {{ entry?: string, assets?: string }} options `assets` is the folder for its pictures
 */
export async function writeScript(platform, { entry = APP, assets } = {}) {
	const script = scriptPath(platform, entry);
	await mkdir(dirname(script), { recursive: true });
	await rm(`${script}.map`, { force: true });
	const options = {
		platform,
		dev: 'false',
		// The compiler drops names and spaces by itself.
		minify: 'false',
		'entry-file': entry,
		'bundle-output': script,
		'sourcemap-output': `${script}.map`,
		...(assets && { 'assets-dest': assets }),
	};
	const flags = Object.entries(options).flatMap(([name, value]) => [`--${name}`, value]);
	const start = new Date();
	const cli = join(root, 'node_modules/react-native/cli.js');
	await promisify(execFile)(process.execPath, [cli, 'bundle', ...flags], { cwd: root });
	// A source that was saved meanwhile counts as newer.
	await utimes(script, start, start);
	return script;
}

/**
 * The files that a script was made of, in the order of their modules.
 *
 * @param {string} script
 * @returns {Promise<string[]>}
 */
export async function sourcesOf(script) {
	return JSON.parse(await readFile(`${script}.map`, 'utf8')).sources;
}

/**
 * The script of the sources as they are now; written anew only when one of them has changed.
 *
 * @param {Platform} platform
 */
export async function currentScript(platform, entry = APP) {
	const script = scriptPath(platform, entry);
	// A missing script or source means the same as a changed one.
	const isCurrent = await isNewerThanSources(script).catch(() => false);
	return isCurrent ? script : writeScript(platform, { entry });
}

/** @param {string} script */
async function isNewerThanSources(script) {
	const sources = (await sourcesOf(script)).filter((path) => path.startsWith(root));
	const files = [script, ...sources, ...SETTINGS.map((name) => join(root, name))];
	const [written = 0, ...changed] = await Promise.all(
		files.map(async (path) => (await stat(path)).mtimeMs),
	);
	return changed.every((time) => time <= written);
}
