import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { ask, dismiss, gain, getReceiver, leave, lose, receiverOf } from './keyboard';

vi.mock('./all-events', () => ({ tagOf: () => 1, hearAll: () => ({ remove() {} }) }));

const createView = () => {
	const view = { focus: vi.fn(), blur() {}, writer: {} as never };
	onTestFinished(() => lose(view));
	return view;
};
const LONG = 5000;
const told = vi.fn();

beforeEach(() => {
	vi.useFakeTimers();
	told.mockClear();
	return () => {
		vi.advanceTimersByTime(LONG);
		vi.useRealTimers();
	};
});

test('what is typed behind a request is for the view that was asked, whoever tells of it', () => {
	const [first, second] = [createView(), createView()];
	gain(first);
	expect(receiverOf(first)).toBeUndefined();
	ask(second);
	expect(receiverOf(first)).toBe(second.writer);
	gain(second, told);
	expect(told).toHaveBeenCalledOnce();
	expect(receiverOf(second)).toBeUndefined();
});

test('who has the keyboard is told only after it was told to let go', () => {
	const view = createView();
	expect(ask(view)).toBe(true);
	expect(ask(view)).toBe(false);
	gain(view);
	expect(ask(view)).toBe(false);
	dismiss(view);
	expect(ask(view)).toBe(true);
	lose(view);
	gain(view, told);
	expect(told).toHaveBeenCalledOnce();
});

test('who was told to let go before it had the keyboard is told again, and heard of once', () => {
	const view = createView();
	ask(view);
	dismiss(view);
	expect(ask(view)).toBe(true);
	gain(view, told);
	expect(told).not.toHaveBeenCalled();
	lose(view);
	gain(view, told);
	expect(told).toHaveBeenCalledOnce();
});

test('a view on the way to another is no news', () => {
	const [first, second] = [createView(), createView()];
	[first, second].forEach(ask);
	gain(first, told);
	expect(told).not.toHaveBeenCalled();
	expect(getReceiver()).toBe(second);
	gain(second, told);
	expect(told).toHaveBeenCalledOnce();
});

test('who was told to take the keyboard and says so before its turn was not tapped', () => {
	const [first, second] = [createView(), createView()];
	[first, second].forEach(ask);
	gain(second, told);
	expect(second.focus).not.toHaveBeenCalled();
});

test('who is tapped keeps the keyboard, though another was told to take it', () => {
	const [asked, tapped] = [createView(), createView()];
	ask(asked);
	tapped.focus.mockImplementation(() => ask(tapped));
	gain(tapped, told);
	expect(told).toHaveBeenCalledOnce();
	gain(asked);
	expect(receiverOf(asked)).toBe(tapped.writer);
	gain(tapped);
	expect(receiverOf(tapped)).toBeUndefined();
});

test('a view that is gone writes for itself until another is asked', () => {
	const [gone, next] = [createView(), createView()];
	gain(gone);
	leave(gone, null, {});
	expect(receiverOf(gone)).toBeUndefined();
	ask(next);
	expect(receiverOf(gone)).toBe(next.writer);
});
