import { execFile } from 'node:child_process';
import { mkdir, rm, stat } from 'node:fs/promises';
import { join } from 'node:path';
import { promisify } from 'node:util';
import { hermesCompiler } from './hermes.mjs';
import { installPackages } from './install.mjs';
import { writeScript } from './metro.mjs';
import { root } from './workspaces.mjs';

const exec = promisify(execFile);

/** Where the project of a host app takes the script from, and the pictures beside it. */
const PLATFORMS = /** @type {const} */ ([
	{ platform: 'ios', script: 'main.jsbundle', assets: '' },
	{ platform: 'android', script: 'index.android.bundle', assets: 'res' },
]);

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
	await exec(hermesCompiler, ['-O', '-w', '-emit-binary', '-out', output, source]);
	const { size } = await stat(output);
	console.log(`build/${platform}/${script} (${(size / 2 ** 20).toFixed(1)} MB)`);
}

installPackages();
const results = await Promise.allSettled(PLATFORMS.map(bundle));
for (const result of results) {
	if (result.status === 'fulfilled') continue;
	process.exitCode = 1;
	const { stdout = '', stderr = '', message } = result.reason;
	console.error(stderr || stdout || message);
}
