/*
 * Pins down what `lock` and `unlock` promise: which objects they accept, who can open them and
 * what happens to copies.
 */
import { describe, expect, it } from 'vitest';
import { __dangerousOptInToUnstableAPIsOnlyForCoreModules as optIn, CONSENT } from '.';

const { lock, unlock } = optIn(CONSENT, '@veltrane/a');

describe('private lock', () => {
	it('opens in another package what one package locked', () => {
		const api = {};
		lock(api, { secret: 1 });
		expect(optIn(CONSENT, '@veltrane/b').unlock(api)).toEqual({ secret: 1 });
		// The locked data must not show up among the object's ordinary keys.
		expect(Object.keys(api)).toEqual([]);
	});

	it('keeps private data through shallow copies, each copy free to lock its own', () => {
		const settings = { a: 1 };
		lock(settings, 'first');
		const copy = { ...settings, b: 2 };
		expect(unlock(copy)).toBe('first');
		// Locking the copy again replaces what it inherited, and the original keeps its own data.
		lock(copy, 'second');
		expect([unlock(settings), unlock(copy), unlock(Object.assign({}, copy))]).toEqual([
			'first',
			'second',
			'second',
		]);
	});

	it('locks frozen objects and functions', () => {
		// A frozen object can't take new properties, so locking it must work without adding one.
		const frozen = Object.freeze({ ...{ a: 1 } });
		const view = () => null;
		lock(frozen, 'frozen');
		lock(view, 'view');
		expect([unlock(frozen), unlock(view)]).toEqual(['frozen', 'view']);
	});

	it('refuses a wrong consent, what was never locked and what is no object', () => {
		// The message names the package that asked, and the later ones name the value that was
		// refused.
		expect(() => optIn('Let me in.', '@veltrane/c')).toThrow('@veltrane/c');
		expect(() => unlock({})).toThrow('nothing was locked');
		expect(() => unlock(undefined as never)).toThrow('undefined');
		expect(() => lock('text' as never, {})).toThrow('text');
	});
});
