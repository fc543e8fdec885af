import { fileURLToPath } from 'node:url';

/** @param {string} name */
const beside = (name) => fileURLToPath(new URL(name, import.meta.url));

/** Both platforms, or only the one that the environment variable `PHONE` names. */
export const platforms = /** @type {const} */ (['ios', 'android']).filter(
	(name) => name === (process.env.PHONE || name),
);

/**
 * Creates the test project for files of scenarios. Scenarios run on the phone's engine, not in the test
 * runner. The runner loads a small module in place of each file, which starts the run and checks its reports.
 *
 * @param {string[]} include
 * @returns {import('vitest/config').TestProjectInlineConfiguration}
 */
export const phoneProject = (include) => ({
	plugins: [
		{
			name: 'scenarios',
			enforce: 'pre',
			load: (file) =>
				file.endsWith('.phone.test.ts')
					? `import { judge } from ${JSON.stringify(beside('judge.mjs'))};
						await judge(${JSON.stringify(file)});`
					: undefined,
		},
	],
	test: {
		name: 'phone',
		include,
		exclude: ['**/node_modules/**'],
		globalSetup: beside('prepare.mjs'),
	},
});
