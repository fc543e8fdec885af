import { createBrowser } from './browser.mjs';

// Of the installed versions, only Debian's is used: others may be too new for Playwright, or may not be allowed
// to read its files. Elsewhere, Playwright downloads a Firefox of its own.
const { find, install } = createBrowser({
	name: 'firefox',
	programs: ['firefox-esr'],
	packages: ['firefox-esr', 'fonts-liberation'],
});

export { install as installFirefox };

/** Returns the options with which Playwright starts Firefox. */
export async function findFirefox() {
	const executablePath = await find();
	const { firefox } = await import('playwright-core');
	// Playwright controls its own Firefox by another protocol than any other.
	const isOwn = !executablePath || executablePath === firefox.executablePath();
	return isOwn ? {} : { channel: 'moz-firefox', executablePath };
}
