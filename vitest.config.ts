import { availableParallelism } from 'node:os';
import { playwright } from '@vitest/browser-playwright';
import { defineConfig } from 'vitest/config';
import { phoneProject } from './phone/runner/project.mjs';
import { findChromium } from './scripts/chromium.mjs';
import { readPages } from './packages/blocks/src/testing/reader.ts';
import { phoneInBrowser } from './vite.config.ts';

const folders = '{app,packages,platform,extensions,languages,phone,preview,scripts}';

/** How long a test may take. A busy machine needs long, so that only a failing test reaches this timeout. */
const testTimeout = 120_000;

/** The timeout for everything that a test waits for. It is long enough for a busy machine. */
const poll = { timeout: 15_000 };

export default defineConfig({
	test: {
		projects: [
			{
				test: {
					name: 'unit',
					environment: 'node',
					testTimeout,
					expect: { poll },
					include: [`${folders}/**/*.test.{ts,tsx}`],
					exclude: ['**/node_modules/**', '**/*.browser.test.tsx', '**/*.phone.test.ts'],
				},
			},
			phoneProject([`${folders}/**/*.phone.test.ts`]),
			{
				...phoneInBrowser,
				test: {
					name: 'browser',
					include: [`${folders}/**/*.browser.test.tsx`],
					exclude: ['**/node_modules/**'],
					testTimeout,
					env: { SEEDS: process.env.SEEDS ?? '', CLICKS: process.env.CLICKS ?? '' },
					expect: { poll },
					// All pages load from one server, and each renders in a process of its own. With more
					// pages, they would only slow each other down.
					maxWorkers: Math.ceil(availableParallelism() / 3),
					// If a path contains tests of both kinds, the browser tests run after the unit tests.
					sequence: { groupOrder: 1 },
					browser: {
						enabled: true,
						headless: true,
						screenshotFailures: false,
						provider: playwright({ launchOptions: { executablePath: await findChromium() } }),
						instances: [{ browser: 'chromium' }],
						commands: {
							readPages: ({ context }, pages: string[]) => readPages(context.browser()!, pages),
						},
						viewport: { width: 390, height: 844 },
					},
				},
			},
		],
	},
});
