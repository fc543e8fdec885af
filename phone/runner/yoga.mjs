import { execFileSync } from 'node:child_process';
import { existsSync, mkdirSync, readFileSync, renameSync, rmSync, writeFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { root } from '../../scripts/workspaces.mjs';
import { lower } from './lower.mjs';

/** @param {string} path */
const read = (path) => readFileSync(join(root, 'node_modules/yoga-layout', path), 'utf8');

/**
 * Turns a module's source into code for a plain script.
 *
 * @param {string} path
 * @param {string} name the variable that gets the module's default export
 */
function inline(path, name) {
	return read(path)
		.replace(/^import .*$/gm, '')
		.replace(/^export default /m, `var ${name} = `)
		.replace(/^export /gm, '')
		.replace('import.meta.url', '""')
		.replace(/\/\/# source.*/, '');
}

/**
 * Returns React Native's layout engine as a script that sets the global `Yoga`. The package contains
 * WebAssembly, which the phone's engine can't run, so it is converted to JavaScript once and cached.
 */
export async function yogaScript() {
	const { version } = JSON.parse(read('package.json'));
	const kept = join(root, 'node_modules/.cache/phone', `yoga-${version}.js`);
	if (existsSync(kept)) return readFileSync(kept, 'utf8');

	const loader = inline('dist/binaries/yoga-wasm-base64-esm.js', 'load');
	const [, binary = ''] = loader.match(/base64,([A-Za-z0-9+/=]{1000,})/) ?? [];
	const draft = `${kept}.${process.pid}`;
	mkdirSync(dirname(kept), { recursive: true });
	writeFileSync(`${draft}.wasm`, Buffer.from(binary, 'base64'));
	const converter = join(root, 'node_modules/binaryen/bin/wasm2js');
	const flags = ['-O', '--emscripten', '--all-features'];
	const instantiate = execFileSync(process.execPath, [converter, `${draft}.wasm`, ...flags], {
		maxBuffer: Infinity,
	});
	rmSync(`${draft}.wasm`);
	const { code } = await lower(`
		var WebAssembly = {}, console = { log: print, warn: print };
		${instantiate}
		${loader.replace(binary, '')}
		${inline('dist/src/generated/YGEnums.js', 'YGEnums')}
		${inline('dist/src/wrapAssembly.js', 'wrap')}
		var assembly = { instantiateWasm: (imports, done) => (done({ exports: instantiate(imports) }), {}) };
		load(assembly);
		globalThis.Yoga = wrap(assembly);
	`);
	writeFileSync(draft, code);
	renameSync(draft, kept);
	return code;
}
