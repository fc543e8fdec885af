import { expect, test } from 'vitest';
import { findRemoteChanges } from './remote-changes';

const find = (sent: string, now: string) =>
	Object.keys(
		findRemoteChanges(
			{},
			{ before: { content: '' }, now: { content: now }, sent: { content: sent } },
		),
	);

test.each([
	['quotes', '<p>"No"</p>', '<p>“No”</p>'],
	['an emoji', '<p>A fish 🐟 ❤️</p>', '<p>A fish &#x1f41f; &#x2764;&#xfe0f;</p>'],
	['an accent', '<p>Caf\u00e9</p>', '<p>Cafe\u0301</p>'],
	['an accent as an entity', '<p>Café</p>', '<p>Caf&eacute;</p>'],
	['escapes', '<!-- vt:a {"b":"\\u0022é\\u0022"} /-->', '<!-- vt:a {"b":"\\"\\u00e9\\""} /-->'],
	['tags', '<p><a href="/a?b&c">A</a></p>', '<p dir="ltr"><a rel="x" href="/a?b&#038;c">A</a></p>'],
])('takes a text that was sent for one’s own where the site rewrites %s', (_what, sent, now) => {
	expect(find(sent, now)).toEqual([]);
});

test.each([
	['a letter', '<p>की</p>', '<p>का</p>'],
	['a word between signs', 'a < gull > b', 'a < tern > b'],
	['the title of a link', '<a title="A gull">A</a>', '<a title="A tern">A</a>'],
	['the description of a picture', '<img src="a.png" alt=""/>', '<img src="a.png" alt="A gull"/>'],
	['the address of a link', '<a href="/a">A</a>', '<a href="/b">A</a>'],
	['a setting', '<!-- vt:a {"b":1} /-->', '<!-- vt:a {"b":2} /-->'],
])('finds %s that was changed elsewhere after a save without an answer', (_what, sent, now) => {
	expect(find(sent, now)).toEqual(['content']);
	const change = { before: { content: sent }, now: { content: now } };
	expect(findRemoteChanges({}, change).content!.hasNewWords).toBe(true);
});
