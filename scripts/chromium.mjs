import { createBrowser } from './browser.mjs';

export const { find: findChromium, install: installChromium } = createBrowser({
	name: 'chromium',
	programs: ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable', 'chrome'],
	applications: [
		'/Applications/Google Chrome.app/Contents/MacOS/Google Chrome',
		'/Applications/Chromium.app/Contents/MacOS/Chromium',
		'C:\\Program Files\\Google\\Chrome\\Application\\chrome.exe',
	],
	packages: ['chromium', 'fonts-liberation'],
});
