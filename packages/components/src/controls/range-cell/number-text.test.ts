import { expect, test } from 'vitest';
import { removeNonDigit, toFixed } from './number-text';

test.each([
	['12.345', 12.3],
	['12,345', 12.3],
	['٢٥', 25],
	['۲۵', 25],
	['٢٫٥', 2.5],
	['1२३', 123],
	['４０', 40],
	['𝟠𝟡', 89],
	['x', NaN],
])('a typed %s is %d', (typed, expected) => {
	expect(toFixed(removeNonDigit(typed, 1), 1)).toBe(expected);
});
