import { expect, test } from 'vitest';
import { rewrite } from '../testing';

const saved = (comment: string) => `<!-- vt:latest-posts ${comment} /-->`;

test('the one category of an earlier list becomes the first of several, and nothing else changes', () => {
	const today = saved('{"categories":[{"id":12}],"postsToShow":3,"textColor":"red"}');
	expect(rewrite(saved('{"categories":"12","postsToShow":3,"textColor":"red"}'))).toBe(today);
	expect(rewrite(today)).toBe(today);
});

test('a category without a number is none', () => {
	expect(rewrite(saved('{"categories":"news","postsToShow":3}'))).toBe(saved('{"postsToShow":3}'));
});
