import { expect, test, vi } from 'vitest';
import { createSlotFillRegistry } from './registry';

test('tells who shows the fills of a name, whenever that changes', () => {
	const { getSlot, subscribe, ...registry } = createSlotFillRegistry();
	const [first, second] = [{ forceUpdate() {} }, { forceUpdate() {} }];
	const holders: unknown[] = [];
	const listener = vi.fn(() => holders.push(getSlot('x')));
	const unsubscribe = subscribe(listener);
	subscribe(listener);
	registry.registerSlot('x', first);
	registry.registerFill('x', { key: 'a', children: null });
	registry.registerSlot('x', second);
	registry.unregisterSlot('x', first);
	registry.unregisterSlot('x', second);
	expect(holders).toEqual([first, first, second, second, undefined, undefined]);
	unsubscribe();
	registry.registerSlot('x', first);
	expect(listener).toHaveBeenCalledTimes(6);
});
