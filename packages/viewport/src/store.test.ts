import { createRegistry } from '@veltrane/data';
import { expect, it } from 'vitest';
import { matchesOfWidth, store } from './store';

it.each<[number, string, boolean]>([
	[782, 'medium', true],
	[782, '>= medium', true],
	[782, '< medium', false],
	[782, '< large', true],
	[782, 'large', false],
	[479, '< mobile', true],
	[479, 'mobile', false],
	[2000, 'enormous', false],
	[2000, '> small', false],
	[2000, '>=  small', false],
	[2000, 'small ', false],
])('a window %i wide: "%s" is %s', (width, query, expected) => {
	const registry = createRegistry([store]);
	expect(registry.select(store).isViewportMatch(query)).toBe(false);
	registry.dispatch(store).setIsMatching(matchesOfWidth(width));
	expect(registry.select(store).isViewportMatch(query)).toBe(expected);
});
