import { spawnSync } from 'node:child_process';
import { accessSync, constants } from 'node:fs';
import { delimiter, join } from 'node:path';

const NAMES = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable', 'chrome'];
const APPLICATIONS = [
	'/Applications/Google Chrome.app/Contents/MacOS/Google Chrome',
	'/Applications/Chromium.app/Contents/MacOS/Chromium',
	'C:\\Program Files\\Google\\Chrome\\Application\\chrome.exe',
];

/** @param {string} path */
function isExecutable(path) {
	try {
		accessSync(path, constants.X_OK);
		return true;
	} catch {
		return false;
	}
}

/**
 * Returns the path of the browser for the tests: the one that `TESSARO_CHROMIUM` names, one that is installed
 * on this machine, or the one that Playwright has downloaded. Returns undefined if there is none.
 */
export async function findChromium() {
	const chosen = process.env.TESSARO_CHROMIUM;
	if (chosen) {
		if (!isExecutable(chosen)) {
			throw new Error(`TESSARO_CHROMIUM names "${chosen}", which can't be run.`);
		}
		return chosen;
	}
	const folders = (process.env.PATH ?? '').split(delimiter).filter(Boolean);
	const onPath = folders.flatMap((folder) => NAMES.map((name) => join(folder, name)));
	const own = [...onPath, ...APPLICATIONS].find(isExecutable);
	if (own) return own;
	const { chromium } = await import('playwright-core');
	return [chromium.executablePath()].find(isExecutable);
}

const APT = ['apt-get', '-qq', '-o', 'Dpkg::Use-Pty=0'];

/** The ways to install the browser, in the order in which they are tried. */
const SOURCES = [
	// The system's package also installs the libraries and fonts that the browser needs.
	{
		isOffered: () => process.getuid?.() === 0 && isExecutable('/usr/bin/apt-get'),
		commands: [
			[...APT, 'update'],
			[...APT, 'install', '--yes', '--no-install-recommends', 'chromium', 'fonts-liberation'],
		],
	},
	{ isOffered: () => true, commands: [['playwright-core', 'install', 'chromium']] },
];

/** Installs a browser for the tests if the machine has none. */
export async function installChromium() {
	if (await findChromium()) return;
	console.log('Installing Chromium for the browser tests …');
	for (const { isOffered, commands } of SOURCES) {
		if (!isOffered()) continue;
		for (const [command = '', ...parameters] of commands) {
			spawnSync(command, parameters, {
				stdio: ['ignore', 'ignore', 'inherit'],
				shell: process.platform === 'win32',
				env: { ...process.env, DEBIAN_FRONTEND: 'noninteractive' },
			});
		}
		if (await findChromium()) return;
	}
	throw new Error(
		'The browser tests need Chromium: install it, or name its program in TESSARO_CHROMIUM.',
	);
}
