import { execFile } from 'node:child_process';
import { mkdir, readFile, rm, stat, utimes } from 'node:fs/promises';
import { dirname, join } from 'node:path';
import { promisify } from 'node:util';
import { root } from './workspaces.mjs';

/** @typedef {'ios' | 'android'} Platform */

/** The files that affect the bundled script, besides its sources. */
const SETTINGS = ['babel.config.cjs', 'metro.config.cjs', 'package-lock.json'];

const APP = 'app/index.ts';

/**
 * Returns the path of a platform's bundled script.
 *
 * @param {Platform} platform
 */
export function scriptPath(platform, entry = APP) {
	const name = entry === APP ? platform : `${entry.replace(/\W/g, '-')}.${platform}`;
	return join(root, 'build/scripts', `${name}.js`);
}

/**
 * Bundles a platform's script, which is the input of the byte code compiler, and returns its path. The source
 * map is at `PATH.map`.
 *
 * @param {Platform} platform
 * @param {{ entry?: string, assets?: string }} options `assets` is the folder for the pictures
 */
export async function writeScript(platform, { entry = APP, assets } = {}) {
	const script = scriptPath(platform, entry);
	await mkdir(dirname(script), { recursive: true });
	await rm(`${script}.map`, { force: true });
	const options = {
		platform,
		dev: 'false',
		// The byte code compiler removes names and white space itself.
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
	// The script gets the time at which bundling began, so that a source that was saved meanwhile counts as
	// newer.
	await utimes(script, start, start);
	return script;
}

/**
 * Lists the source files of a script, in the order of their modules.
 *
 * @param {string} script
 * @returns {Promise<string[]>}
 */
export async function sourcesOf(script) {
	return JSON.parse(await readFile(`${script}.map`, 'utf8')).sources;
}

/**
 * Returns the path of a platform's script. Bundles it again if a source has changed since the last time.
 *
 * @param {Platform} platform
 */
export async function currentScript(platform, entry = APP) {
	const script = scriptPath(platform, entry);
	// If the script or one of its sources is missing, the script is bundled again too.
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
