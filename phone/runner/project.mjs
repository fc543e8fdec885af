import { fileURLToPath } from 'node:url';

/** @param {string} name */
const beside = (name) => fileURLToPath(new URL(name, import.meta.url));

/** Both, or the one that `PHONE` names. */
export const platforms = /** @type {const} */ (['ios', 'android']).filter(
	(name) => name === (process.env.PHONE || name),
);

/**
 * The test project for files of scenarios. They run on the phone's engine; what the test runner
 * loads in their place starts them there and judges what they report.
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
