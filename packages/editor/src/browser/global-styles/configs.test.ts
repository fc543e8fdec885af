import { expect, it } from 'vitest';
import { mergeBaseAndUserConfigs, setValueAtPath, withSharedVariations } from './configs';

it('makes the levels of a path that are missing, and follows own ones only', () => {
	expect(setValueAtPath({}, ['a', 0, 'b'], 1)).toEqual({ a: [{ b: 1 }] });
	expect(setValueAtPath({}, ['toString', 'b'], 1)).toEqual({ toString: { b: 1 } });
	expect(setValueAtPath(null, ['a'], 1)).toBeNull();
});

it("merges objects key by key, while the user's list takes the place of the theme's", () => {
	const base = { styles: { list: [1], color: { text: 'red', link: 'blue' } } };
	expect(
		mergeBaseAndUserConfigs(base, { styles: { list: [2], color: { text: 'black' } } }),
	).toEqual({
		styles: { list: [2], color: { text: 'black', link: 'blue' } },
	});
	expect(base.styles.color.text).toBe('red');
});

it("lets nothing in a site's data reach what all objects share", () => {
	const variations = { polluted: { blockTypes: ['__proto__', 'constructor'] } };
	const config = { styles: { blocks: { variations } } };
	expect(withSharedVariations(config)).toEqual(config);
	const merged = mergeBaseAndUserConfigs({}, JSON.parse('{"__proto__":{"styles":{}}}'));
	expect(merged.styles).toBeUndefined();
	expect('variations' in {} || 'variations' in Object).toBe(false);
});
