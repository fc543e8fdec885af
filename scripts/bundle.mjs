import { execFile } from 'node:child_process';
import { mkdir, readFile, rm, stat, writeFile } from 'node:fs/promises';
import { isAbsolute, join, relative } from 'node:path';
import { promisify } from 'node:util';
import { hermesCompiler } from './hermes.mjs';
import { installPackages } from './install.mjs';
import { sourcesOf, writeScript } from './metro.mjs';
import { checkNativePackages, noticesOf, packagesAmong } from './shipped.mjs';
import { root } from './workspaces.mjs';

const exec = promisify(execFile);

/**
 * The names under which the project of a host app expects the script and, next to it, the folder of pictures.
 */
const PLATFORMS = /** @type {const} */ ([
	{ platform: 'ios', script: 'main.jsbundle', assets: '' },
	{ platform: 'android', script: 'index.android.bundle', assets: 'res' },
]);

/**
 * Compiles a script to byte code, and writes a source map next to it that leads from the byte code to the
 * sources. Because the compiler writes a map, it leaves its own position tables out of the byte code.
 *
 * @param {string} source
 * @param {string} output
 */
async function compile(source, output) {
	const flags = ['-O', '-w', '-emit-binary', '-output-source-map'];
	await exec(hermesCompiler, [...flags, '-out', output, source]);
	const maps = [source, output].map(async (path) =>
		JSON.parse(await readFile(`${path}.map`, 'utf8')),
	);
	const map = /** @type {{ sources: string[] }} */ (composeSourceMaps(await Promise.all(maps)));
	const sources = map.sources.map((path) => (isAbsolute(path) ? relative(root, path) : path));
	await writeFile(`${output}.map`, JSON.stringify({ ...map, sources }));
}

/**
 * Bundles the app for one platform, as byte code of the phone's script engine.
 *
 * @param {typeof PLATFORMS[number]} target
 */
async function bundle({ platform, script, assets }) {
	const folder = join(root, 'build', platform);
	const output = join(folder, script);
	await rm(folder, { recursive: true, force: true });
	await mkdir(join(folder, assets), { recursive: true });
	const source = await writeScript(platform, { assets: join(folder, assets) });
	await compile(source, output);
	const packages = packagesAmong(await sourcesOf(source));
	checkNativePackages(packages);
	await writeFile(join(folder, 'NOTICES.txt'), noticesOf(packages));
	writeSpecs(platform, folder);
	for (const file of [script, `${script}.map`, 'NOTICES.txt', 'specs/NativeTessaroBridge.ts']) {
		const { size } = await stat(join(folder, file));
		console.log(`build/${platform}/${file} (${Math.ceil(size / 2 ** 10)} kB)`);
	}
}

installPackages();
const { composeSourceMaps } = await import('metro-source-map');
const { writeSpecs } = await import('./specs.mjs');

console.log('Bundling for iOS and Android …');
const results = await Promise.allSettled(PLATFORMS.map(bundle));
for (const result of results) {
	if (result.status === 'fulfilled') continue;
	process.exitCode = 1;
	const { stdout = '', stderr = '', message } = result.reason;
	console.error(stderr || stdout || message);
}
