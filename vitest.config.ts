import { defineConfig } from 'vitest/config';

export default defineConfig({
	test: {
		projects: [
			{
				test: {
					name: 'unit',
					environment: 'node',
					include: ['{app,packages,platform,extensions}/**/*.test.{ts,tsx}'],
					exclude: ['**/node_modules/**', '**/*.browser.test.tsx'],
				},
			},
		],
	},
});
