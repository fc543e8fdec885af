import { spawnSync } from 'node:child_process';
import { accessSync, constants } from 'node:fs';
import { delimiter, join } from 'node:path';

/** @param {string} path */
function isExecutable(path) {
	try {
		accessSync(path, constants.X_OK);
		return true;
	} catch {
		return false;
	}
}

const APT = ['apt-get', '-qq', '-o', 'Dpkg::Use-Pty=0'];

/**
 * Creates the functions that find and install a browser for the tests.
 *
 * @param {object} browser
 * @param {'chromium' | 'firefox'} browser.name
 * @param {string[]} browser.programs The names of its program on the search path.
 * @param {string[]} [browser.applications] The paths of its program on other systems.
 * @param {string[]} browser.packages The packages of Debian that install it.
 */
export function createBrowser({ name, programs, applications = [], packages }) {
	const title = name[0]?.toUpperCase() + name.slice(1);
	const variable = `TESSARO_${name.toUpperCase()}`;

	/** The ways to install the browser, in the order in which they are tried. */
	const sources = [
		// The system's package also installs the libraries and fonts that the browser needs.
		{
			isOffered: () => process.getuid?.() === 0 && isExecutable('/usr/bin/apt-get'),
			commands: [
				[...APT, 'update'],
				[...APT, 'install', '--yes', '--no-install-recommends', ...packages],
			],
		},
		{ isOffered: () => true, commands: [['playwright-core', 'install', name]] },
	];

	/**
	 * Returns the path of the browser for the tests: the one that the environment names, one that is installed
	 * on this machine, or the one that Playwright has downloaded. Returns undefined if there is none.
	 */
	async function find() {
		const chosen = process.env[variable];
		if (chosen) {
			if (!isExecutable(chosen)) {
				throw new Error(`${variable} names "${chosen}", which can't be run.`);
			}
			return chosen;
		}
		const folders = (process.env.PATH ?? '').split(delimiter).filter(Boolean);
		const onPath = folders.flatMap((folder) => programs.map((program) => join(folder, program)));
		const own = [...onPath, ...applications].find(isExecutable);
		if (own) return own;
		const playwright = await import('playwright-core');
		return [playwright[name].executablePath()].find(isExecutable);
	}

	/** Installs the browser if the machine has none. */
	async function install() {
		if (await find()) return;
		console.log(`Installing ${title} for the browser tests …`);
		for (const { isOffered, commands } of sources) {
			if (!isOffered()) continue;
			for (const [command = '', ...parameters] of commands) {
				spawnSync(command, parameters, {
					stdio: ['ignore', 'ignore', 'inherit'],
					shell: process.platform === 'win32',
					env: { ...process.env, DEBIAN_FRONTEND: 'noninteractive' },
				});
			}
			if (await find()) return;
		}
		throw new Error(
			`The browser tests need ${title}: install it, or name its program in ${variable}.`,
		);
	}

	return { find, install };
}
