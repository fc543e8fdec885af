import { spawn } from 'node:child_process';
import { root } from './workspaces.mjs';

/**
 * @typedef {object} Step
 * @property {string} name
 * @property {string[]} command
 * @property {() => Counts | undefined} [counts] returns the numbers of passed and failed tests, if the step
 * runs more than one check
 *
 * @typedef {{ passed: number, failed: number }} Counts
 */

/**
 * How many minutes a step may print nothing before it is ended. Each file of tests prints a dot, so a slow
 * machine may take as long as it needs.
 */
const LONGEST_SILENCE = 20;
/** How many milliseconds pass between the messages that a step is still running. */
const SIGN_OF_LIFE = 60_000;

const isWindows = process.platform === 'win32';

/**
 * Runs a command to its end. Its output is collected instead of printed, because steps run in parallel.
 *
 * @param {string[]} command
 * @param {number} [minutes] how long it may print nothing
 * @returns {Promise<{ succeeded: boolean, output: string }>}
 */
export async function run([program = '', ...parameters], minutes = LONGEST_SILENCE) {
	const child = spawn(program, parameters, {
		cwd: root,
		stdio: ['ignore', 'pipe', 'pipe'],
		shell: isWindows,
		// The command leads a group of processes, so that whatever it has started can be ended with it.
		detached: !isWindows,
	});
	const end = () => {
		try {
			if (child.pid) process.kill(isWindows ? child.pid : -child.pid);
		} catch {
			// Nothing of the group is left.
		}
	};
	process.on('exit', end);
	/** @type {{ succeeded: boolean, output: string }} */
	const result = await new Promise((resolve) => {
		let output = '';
		const silence = setTimeout(() => {
			const reason = `Ended, because it had printed nothing for ${minutes} minutes. Before:`;
			resolve({ succeeded: false, output: `${reason}\n\n${output}` });
		}, minutes * 60_000).unref();
		const keep = (/** @type {string} */ text) => {
			output += text;
			silence.refresh();
		};
		child.stdout.setEncoding('utf8').on('data', keep);
		child.stderr.setEncoding('utf8').on('data', keep);
		child.on('error', (error) => resolve({ succeeded: false, output: `${error}\n` }));
		// A killed command never emits `close` if a process that it had started keeps the output open.
		child.on('exit', (_, signal) => {
			if (signal) resolve({ succeeded: false, output: `${output}\nEnded by ${signal}.\n` });
		});
		child.on('close', (code) => resolve({ succeeded: code === 0, output }));
	});
	process.off('exit', end);
	end();
	return result;
}

/**
 * Runs the steps in parallel, reports each one as it ends, and prints the output of those that fail.
 *
 * @param {Step[]} steps
 * @returns {Promise<Counts>}
 */
export async function runSteps(steps) {
	const total = { passed: 0, failed: 0 };
	await Promise.all(
		steps.map(async ({ name, command, counts }) => {
			const start = performance.now();
			const secondsSoFar = () => (performance.now() - start) / 1000;
			const signs = setInterval(
				() => console.log(`… ${name} (${secondsSoFar().toFixed()} s so far)`),
				SIGN_OF_LIFE,
			);
			const { succeeded, output } = await run(command);
			clearInterval(signs);
			const seconds = secondsSoFar().toFixed(1);
			const result = counts?.();
			const { passed, failed } = result ?? { passed: Number(succeeded), failed: 0 };
			total.passed += passed;
			// The test runner can also fail without a failing test, for example if a file can't be loaded.
			total.failed += succeeded ? failed : Math.max(failed, 1);
			const tests = result ? `, ${passed} passed` : '';
			console.log(`${succeeded ? '✓' : '✗'} ${name} (${seconds} s${tests})`);
			if (!succeeded) console.log(`\n${output.trim()}\n`);
		}),
	);
	return total;
}
