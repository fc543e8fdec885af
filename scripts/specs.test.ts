import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import { bridgeMethods, marquetEvents, marquetProperties } from './specs.mjs';
import { root } from './workspaces.mjs';

const read = (path: string) => readFileSync(join(root, path), 'utf8');
const findAll = (text: string, pattern: RegExp) =>
	[...text.matchAll(pattern)].map(([, name]) => name!);

/**
 * Methods that every native module has. The samples don't define them under these names: on one platform they
 * are called differently, on the other they are inherited.
 */
const OWN = ['getConstants', 'addListener', 'removeListeners'];

test.each([
	['ios', 'ios/HostBridge.mm', /^- \(void\)(\w+)/gm],
	['android', 'android/TessaroBridge.java', /public void (\w+)/g],
] as const)('the smallest host for %s takes every request', (platform, path, method) => {
	const taken = [...OWN, ...findAll(read(`docs/host/${path}`), method)];
	const requests = Object.keys(bridgeMethods(platform));
	expect(requests.filter((name) => !taken.includes(name))).toEqual([]);
});

test('the smallest view for Android takes every property', () => {
	const manager = read('docs/host/android/MarquetManager.java');
	const taken = findAll(manager, /public void (set\w+)\(MarquetView/g);
	const setters = marquetProperties('android').map(
		({ name }) => `set${name[0]!.toUpperCase()}${name.slice(1)}`,
	);
	expect(setters.filter((name) => !taken.includes(name))).toEqual([]);
});

test('the smallest host for iOS may send every event', () => {
	const contract = read('platform/host/src/bridge/contract.ts').split('interface HostEvents {')[1]!;
	const events = findAll(contract.split('\n}')[0]!, /^\t(\w+): /gm);
	const sent = read('docs/host/ios/HostBridge.mm').split('supportedEvents')[1]!.split(']')[0]!;
	expect(findAll(sent, /@"(\w+)"/g).toSorted()).toEqual(events.toSorted());
});

test('the smallest view for iOS names its text in each event, and all data in the order that C++ wants', () => {
	const view = read('docs/host/ios/HostMarquetView.mm').replaceAll(/= \{[^{}]*\}/g, '= inner');
	const sent = [...view.matchAll(/->(on\w+)\(([^;]*)\);/g)].map(
		([, event, data]) => [event!, findAll(data!, /[{,]\s*\.(\w+) =/g)] as const,
	);
	const events = marquetEvents();
	expect(sent.map(([event]) => event).toSorted()).toEqual(Object.keys(events).toSorted());
	for (const [event, data] of sent) {
		const all = events[event]!;
		expect(data, event).toEqual(all.filter((name) => name === 'number' || data.includes(name)));
	}
});
