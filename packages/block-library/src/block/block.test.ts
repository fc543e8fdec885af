import { expect, test } from 'vitest';
import { rewrite } from '../testing';

const saved = (attributes: object) =>
	`<!-- vt:block ${JSON.stringify({ ref: 7, ...attributes })} /-->`;
const own = { Greeting: { content: 'Hello' } };

test.each([
	['under another name', { overrides: own }, own],
	['one level down', { content: { Greeting: { values: own.Greeting } } }, own],
	[
		'beside an entry that is null',
		{ content: { Greeting: { values: own.Greeting }, Gone: null } },
		{ ...own, Gone: null },
	],
	['as they are today', { content: own }, own],
	['of an attribute "values"', { content: { List: { values: [1] } } }, { List: { values: [1] } }],
])('reads overrides %s', (_name, attributes, content) => {
	expect(rewrite(saved(attributes))).toBe(saved({ content }));
});
