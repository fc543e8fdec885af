import { expect, test } from 'vitest';
import { run } from './steps.mjs';

test('a step that hangs is ended with what it has started, and says so', async () => {
	const serve = `http.createServer((_, answer) => answer.end())
		.listen(0, function () { console.log(this.address().port); })`;
	const start = `child_process.spawn('node', ['-e', ${JSON.stringify(serve)}], { stdio: 'inherit' })`;
	const { succeeded, output } = await run(['node', '-e', start], 0.2);
	expect(succeeded).toBe(false);
	expect(output).toMatch('Ended, because it had printed nothing for 0.2 minutes.');
	const [port] = output.match(/^\d+$/m)!;
	await expect.poll(() => fetch(`http://localhost:${port}`).catch(() => 'ended')).toBe('ended');
});
