import { availableParallelism } from 'node:os';
import { playwright } from '@vitest/browser-playwright';
import { defineConfig } from 'vitest/config';
import { phoneProject } from './phone/runner/project.mjs';
import { findChromium } from './scripts/chromium.mjs';
import { readPages } from './packages/blocks/src/testing/reader.ts';
import { phoneInBrowser } from './vite.config.ts';

const folders = '{app,packages,platform,extensions,languages,phone,preview,scripts}';

/** How long a busy machine may take to show what a test waits for. */
const poll = { timeout: 15_000 };

export default defineConfig({
	test: {
		projects: [
			{
				test: {
					name: 'unit',
					environment: 'node',
					// Only a failing test takes that long, or a busy machine.
					testTimeout: 30_000,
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
					// A busy machine loads the editor and draws late; only a failing test waits that long.
					testTimeout: 120_000,
					env: { SEEDS: process.env.SEEDS ?? '' },
					expect: { poll },
					// One server feeds all pages, and each draws in a process of its own: more would only slow each other.
					maxWorkers: Math.ceil(availableParallelism() / 3),
					// After the unit tests, where one path holds tests of both kinds.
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
