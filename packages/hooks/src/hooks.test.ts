import { beforeEach, describe, expect, it } from 'vitest';
import { createHooks, type Hooks } from './index';

let hooks: Hooks;
let calls: string[];

beforeEach(() => {
	hooks = createHooks();
	calls = [];
});

const note = (name: string, then?: () => void) => () => {
	calls.push(name);
	then?.();
};

describe('order', () => {
	it('is ascending priority, then the order of addition, with 10 for callbacks that name none', () => {
		hooks.addAction('a', 'x', note('15'), 15);
		hooks.addAction('a', 'x', note('first of 10'));
		hooks.addAction('a', 'x', note('8'), 8);
		hooks.addAction('a', 'y', note('second of 10'), 10);
		hooks.addAction('a', 'y', note('1'), 1);
		hooks.doAction('a');
		expect(calls).toEqual(['1', '8', 'first of 10', 'second of 10', '15']);
	});

	it('hands the value from filter to filter, with the further arguments', () => {
		hooks.addFilter('sum', 'x', (value: number, by: number) => value + by);
		hooks.addFilter('sum', 'x', (value: number, by: number) => value * by);
		expect(hooks.applyFilters('sum', 2, 3)).toBe(15);
		expect(hooks.applyFilters('none', 'as given')).toBe('as given');
		expect(hooks.applyFilters('none')).toBeUndefined();
	});
});

describe('a hook whose callbacks change while it runs', () => {
	it.each<[string, () => void, string[]]>([
		[
			'calls no callback removed before its turn',
			() => hooks.removeAction('a', 'late'),
			['early', 'change', 'last'],
		],
		[
			'goes on after a callback that removes itself',
			() => hooks.removeAction('a', 'change'),
			['early', 'change', 'late', 'last'],
		],
		['stops when all are removed', () => hooks.removeAllActions('a'), ['early', 'change']],
		[
			'includes one added for later',
			() => hooks.addAction('a', 'n', note('new'), 15),
			['early', 'change', 'late', 'new', 'last'],
		],
		[
			'calls none twice when one is added before',
			() => hooks.addAction('a', 'n', note('new'), 1),
			['early', 'change', 'late', 'last'],
		],
	])('%s', (_, change, expected) => {
		hooks.addAction('a', 'early', note('early'), 5);
		hooks.addAction('a', 'change', note('change', change));
		hooks.addAction('a', 'late', note('late'));
		hooks.addAction('a', 'last', note('last'), 20);
		hooks.doAction('a');
		expect(calls).toEqual(expected);
	});

	it('may run itself and others inside, and forgets a run that failed', () => {
		hooks.addAction('outer', 'x', (depth: number) => {
			calls.push(`${hooks.currentAction()} ${depth}`);
			if (depth < 2) hooks.doAction('outer', depth + 1);
			hooks.doAction('inner');
		});
		hooks.addAction('inner', 'x', () => {
			expect(hooks.doingAction('outer')).toBe(true);
			throw new Error('inner');
		});
		expect(() => hooks.doAction('outer', 1)).toThrow('inner');
		expect(calls).toEqual(['outer 1', 'outer 2']);
		expect(hooks.currentAction()).toBeUndefined();
		expect(hooks.didAction('outer')).toBe(2);
	});
});

it('tells of callbacks that come and go, by hook name', () => {
	hooks.addAction('hookAdded', 'x', (name: string) => calls.push(`added ${name}`));
	hooks.addAction('hookRemoved', 'x', (name: string) => calls.push(`removed ${name}`));
	hooks.addFilter('editor.BlockEdit', 'a', (value) => value);
	hooks.addFilter('editor.BlockEdit', 'b', (value) => value);
	hooks.removeFilter('editor.BlockEdit', 'a');
	hooks.removeFilter('editor.BlockEdit', 'a');
	expect(hooks.hasFilter('editor.BlockEdit')).toBe(true);
	expect(hooks.hasFilter('editor.BlockEdit', 'a')).toBe(false);
	expect(calls).toEqual([
		'added hookRemoved',
		'added editor.BlockEdit',
		'added editor.BlockEdit',
		'removed editor.BlockEdit',
	]);
});
