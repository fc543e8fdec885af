import { spawnSync } from 'node:child_process';
import { createHash } from 'node:crypto';
import { mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { root, workspaces } from './workspaces.mjs';

const record = join(root, 'node_modules/.cache/installed');

/** @param {string} path */
function read(path) {
	try {
		return readFileSync(path, 'utf8');
	} catch {
		return '';
	}
}

/** Returns a hash of all manifests and the lock file, which changes whenever one of them does. */
function wanted() {
	const hash = createHash('sha256')
		.update(process.version)
		.update(read(join(root, 'package-lock.json')));
	for (const folder of ['.', ...workspaces()])
		hash.update(read(join(root, folder, 'package.json')));
	return hash.digest('hex');
}

/** Installs the packages that the manifests name, unless no manifest has changed since the last installation. */
export function installPackages() {
	if (read(record) === wanted()) return;
	console.log('Installing packages …');
	const { status } = spawnSync('npm', ['install', '--no-audit', '--no-fund', '--loglevel=error'], {
		cwd: root,
		stdio: ['ignore', 'inherit', 'inherit'],
		shell: process.platform === 'win32',
	});
	if (status !== 0) process.exit(status ?? 1);
	mkdirSync(join(record, '..'), { recursive: true });
	writeFileSync(record, wanted());
}
