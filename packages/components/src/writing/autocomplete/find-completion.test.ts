import { expect, it, vi } from 'vitest';

import { findCompletion } from './find-completion';
import { withIgnoreIMEEvents } from './ime-events';
import type { Completer } from './types';

const isBlank = (text: string) => !/\S/.test(text);
const slash: Completer = {
	name: 'blocks',
	triggerPrefix: '/',
	useItems: () => [[]],
	allowContext: (before, after) => isBlank(before + after),
};
const link: Completer = { name: 'links', triggerPrefix: '[[', useItems: () => [[]] };

type Changes = Partial<Parameters<typeof findCompletion>[0]>;
const empty = { hasOptions: false };

it.each<[before: string, expected: string | null | undefined, changes?: Changes]>([
	['', null],
	['no trigger', null],
	['/', 'blocks:'],
	['/hea', 'blocks:hea'],
	['  /hea', 'blocks:hea'],
	['text /hea', null],
	['/hea', null, { after: 'text' }],
	['text [[hea', 'links:hea', { after: 'text' }],
	['[[a]] [[b', 'links:b'],
	// The last trigger decides, even if its completer may not open there.
	['[[abc/', null],
	['/abc[[', 'links:'],
	['//', null],
	// Without their accents, some letters become two.
	['ÆÆ [[Æthér', 'links:AEther'],
	[`[[${'a'.repeat(50)}`, `links:${'a'.repeat(50)}`],
	[`[[${'a'.repeat(51)}`, undefined],
	// White space
	['[[ a', null],
	['[[a ', 'links:a '],
	['[[a\u00A0', 'links:a\u00A0'],
	['[[a  ', null],
	['[[a b c d', 'links:a b c d'],
	['[[a b', null, empty],
	['[[a b', 'links:a b', { ...empty, isBackspacing: true }],
	['[[a b c', 'links:a b c', { ...empty, isBackspacing: true }],
	['[[a b c d', null, { ...empty, isBackspacing: true }],
])('finds for %j: %j (%o)', (before, expected, changes) => {
	const found = findCompletion({
		before,
		after: '',
		completers: [link, slash],
		hasOptions: true,
		isBackspacing: false,
		...changes,
	});
	expect(found && `${found.completer.name}:${found.filterValue}`).toBe(expected);
});

it('keeps the keys of an input method from a handler', () => {
	const handler = vi.fn();
	const listen = withIgnoreIMEEvents(handler);
	listen({ keyCode: 229 });
	listen({ isComposing: true });
	listen({ keyCode: 13, nativeEvent: { isComposing: true } });
	expect(handler).not.toHaveBeenCalled();
	listen({ keyCode: 13, nativeEvent: {} });
	expect(handler).toHaveBeenCalledOnce();
});
