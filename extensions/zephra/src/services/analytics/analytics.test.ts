/*
 * Checks what the analytics service puts into the global queues and which pixel requests it makes.
 * All tests share one module instance with its user, switches and queues, so their order matters:
 * the first expects an otherwise empty queue, and the second a tracker that doesn't exist yet.
 */
import { expect, it, vi } from 'vitest';
import { readGlobal } from '../../site/globals';
import { analytics } from './analytics';

it("queues the plug-in's events alone, with the properties that go with all", () => {
	// No user is set yet, so this queues nothing, and neither does the unprefixed event after it.
	analytics.identifyUser();
	analytics.tracks.recordEvent('page_view');
	analytics.initialize(7, 'ann', { a: 2 });
	analytics.assignSuperProps({ b: 3 });
	analytics.tracks.recordEvent('zephra_x', { a: 1, c: 4 });
	analytics.tracks.recordZephraClick('menu');
	expect(readGlobal('_tkq')).toEqual([
		['identifyUser', 7, 'ann'],
		['recordEvent', 'zephra_x', { a: 2, b: 3, c: 4 }],
		['recordEvent', 'zephra_vta_click', { a: 2, b: 3, target: 'menu' }],
	]);
});

it('creates one tracker, and forwards purchases always but events only when told to', () => {
	analytics.purchase.record('1', 'Plan', 'p', 5, 5, 1, 'EUR');
	// The page view creates the tracker although events are still off, which is why `create`
	// precedes the single `send`.
	analytics.pageView.record('/a', 'A');
	analytics.setGoogleAnalyticsEnabled(true);
	analytics.ga.recordEvent('editor', 'open');
	expect(
		readGlobal<{ q: string[][] }>('ga')!
			.q.map(([name]) => name)
			.join(),
	).toBe('require,ecommerce:addTransaction,ecommerce:addItem,ecommerce:send,create,send');
});

it('asks for the pixel only when told to', () => {
	const request = vi.spyOn(globalThis, 'fetch').mockRejectedValue(new Error('Away'));
	analytics.mc.bumpStat('a', 'b');
	analytics.setMcAnalyticsEnabled(true);
	analytics.mc.bumpStat('a b', 'c&d');
	analytics.mc.bumpStatWithPageView({ a: '1', b: '2' });
	expect(request.mock.calls.map(([url]) => (url as string).split('&t=')[0])).toEqual([
		'https://pixel.veltranet.example/g.gif?v=vtnet-no-pv&x_a%20b=c%26d',
		'https://pixel.veltranet.example/g.gif?v=vtnet&a=1&b=2',
	]);
});
