import { accessSync, constants, existsSync } from 'node:fs';
import { delimiter, join } from 'node:path';

const NAMES = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable', 'chrome'];
const APPLICATIONS = [
	'/Applications/Google Chrome.app/Contents/MacOS/Google Chrome',
	'/Applications/Chromium.app/Contents/MacOS/Chromium',
	'C:\\Program Files\\Google\\Chrome\\Application\\chrome.exe',
];

function isExecutable(path) {
	try {
		accessSync(path, constants.X_OK);
		return true;
	} catch {
		return false;
	}
}

/**
 * The browser that the tests drive: the one that `TESSARO_CHROMIUM` names, one of this machine, or
 * the one that Playwright has fetched. Undefined when there is none.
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
	const fetched = chromium.executablePath();
	return existsSync(fetched) ? fetched : undefined;
}
