import { installHost } from '@veltrane/host';
import { expect, test, vi } from 'vitest';
import { installErrorHandler } from './error-handler';

test.each([
	['has written it down', 500, (answer: () => void) => setTimeout(answer, 500)],
	['has been silent for a second', 1000, () => {}],
])('hands the first fatal error on once the host %s', (_, delay, takeReport) => {
	vi.useFakeTimers();
	const previous = vi.fn();
	let handle = (_error: unknown, _isFatal: boolean) => {};
	vi.stubGlobal('ErrorUtils', {
		getGlobalHandler: () => previous,
		setGlobalHandler: (handler: typeof handle) => (handle = handler),
	});
	const logException = vi.fn((_report: object, answer: () => void) => void takeReport(answer));
	installHost({ logException });
	installErrorHandler();

	handle('harmless', false);
	handle('first', true);
	handle('second', true);
	const report = { message: 'first', isHandled: false, handledBy: 'Global Error Handler' };
	expect(logException.mock.calls).toEqual([[expect.objectContaining(report), expect.anything()]]);
	vi.advanceTimersByTime(delay - 1);
	expect(previous.mock.calls).toEqual([['harmless', false]]);
	vi.advanceTimersByTime(2000);
	expect(previous.mock.calls).toEqual([
		['harmless', false],
		['first', true],
	]);
	vi.useRealTimers();
});
