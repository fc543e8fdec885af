import { spawnSync } from 'node:child_process';
import { mkdtempSync, readFileSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { installChromium } from './chromium.mjs';
import { installPackages } from './install.mjs';
import { runSteps } from './steps.mjs';
import { root } from './workspaces.mjs';

installPackages();
await installChromium();

// Makes the test runner collect the browser's garbage after each test file. A page keeps a file open for each
// module that it has loaded, until its garbage is collected. Without the setting, this happens ever more
// rarely, and the page runs out of files and crashes. The test runner only does it if less than this many
// gigabytes of the disk are free.
process.env.VITEST_CHROMIUM_GC_DISK_THRESHOLD_GB = '1000000';

const paths = process.argv.slice(2);
if (paths.length > 0) {
	const { status } = spawnSync('vitest', ['run', ...paths], {
		cwd: root,
		stdio: 'inherit',
		shell: process.platform === 'win32',
	});
	process.exit(status ?? 1);
}

const reports = mkdtempSync(join(tmpdir(), 'tessaro-test-'));

/**
 * Creates the step that runs the tests of a vitest project.
 *
 * @param {string} name
 * @param {string} project
 * @returns {import('./steps.mjs').Step}
 */
function tests(name, project) {
	const report = join(reports, `${project}.json`);
	return {
		name,
		command: [
			'vitest',
			'run',
			`--project=${project}`,
			'--reporter=minimal',
			'--reporter=./scripts/dots.mjs',
			'--reporter=json',
			`--outputFile.json=${report}`,
		],
		counts() {
			try {
				const { numPassedTests, numFailedTests } = JSON.parse(readFileSync(report, 'utf8'));
				return { passed: numPassedTests, failed: numFailedTests };
			} catch {
				// A test runner that has crashed leaves no report.
				return undefined;
			}
		},
	};
}

/**
 * The steps of each stage run in parallel. The browser tests have a stage of their own, because they need the
 * whole machine.
 */
const STAGES = [
	[
		{ name: 'Types', command: ['tsc'] },
		{ name: 'Lint', command: ['oxlint', '--quiet'] },
		{ name: 'Format', command: ['oxfmt', '--list-different'] },
		{ name: 'Unused files, exports and packages', command: ['knip'] },
		{ name: 'Layers', command: ['node', 'scripts/check-layers.mjs'] },
		tests('Unit tests', 'unit'),
	],
	[tests('Browser tests', 'browser')],
	[{ name: 'Phone bundles', command: ['node', 'scripts/bundle.mjs'] }],
	[tests('Scenarios on the phone bundles', 'phone')],
];

// A terminal's Ctrl+C reaches only this script, as each step leads a group of processes. The steps end with it.
for (const signal of ['SIGINT', 'SIGTERM', 'SIGHUP']) process.on(signal, () => process.exit(1));

let passed = 0;
let failed = 0;
for (const stage of STAGES) {
	const counts = await runSteps(stage);
	passed += counts.passed;
	failed += counts.failed;
}
rmSync(reports, { recursive: true });
console.log(`\n${passed} passed, ${failed} failed`);
process.exit(failed > 0 ? 1 : 0);
