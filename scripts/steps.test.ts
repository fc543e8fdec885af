import { expect, test } from 'vitest';
import { run } from './steps.mjs';

test('a step that hangs is ended, and says so', async () => {
	const { succeeded, output } = await run(['node', '-e', 'setInterval(() => {}, 1000)'], 0.01);
	expect(succeeded).toBe(false);
	expect(output).toMatch('Ended, because it had printed nothing for 0.01 minutes.');
});
