/*
 * Checks by object identity when `createSelector` reuses an answer: `byLetter` builds a new object
 * on each run, so getting the same object proves that it didn't run again.
 */
import { expect, test } from 'vitest';
import { createSelector } from '../index';

interface State {
	names: readonly string[];
	other: number;
}

const byLetter = createSelector(
	(state: State, letter?: string, options?: object) => ({
		found: state.names.filter((name) => !letter || name.startsWith(letter)),
		options,
	}),
	(state) => [state.names],
);

const state: State = { names: ['Ada', 'Bo'], other: 0 };
const options = {};

test.each([
	['the same call', () => byLetter(state, 'A'), true],
	['another part changed', () => byLetter({ ...state, other: 1 }, 'A'), true],
	['absent arguments at the end', () => byLetter(state, 'A', undefined), true],
	['a named part changed', () => byLetter({ ...state, names: [...state.names] }, 'A'), false],
	['other arguments', () => byLetter(state, 'B'), false],
	['a further argument', () => byLetter(state, 'A', options), false],
])('a memoised answer: %s', (_case, call, isKept) => {
	const answer = byLetter(state, 'A');
	byLetter(state, 'B');
	expect(call() === answer).toBe(isKept);
});

test('answers in use outlive any number of others', () => {
	const answers = new Set<unknown>();
	// Each round adds a new answer, so the limit of 5000 is passed twice. The answer for 'A'
	// survives because each round asks for it, which carries it over from the former generation.
	for (let index = 0; index < 12_000; index++) {
		byLetter(state, `${index}`);
		answers.add(byLetter(state, 'A'));
	}
	expect(answers.size).toBe(1);
});
