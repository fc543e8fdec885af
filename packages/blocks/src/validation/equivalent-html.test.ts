import { describe, expect, it } from 'vitest';

import { getNormalizedStyleValue } from './equivalent-attributes';
import { isEquivalentHTML } from './equivalent-html';
import { createQueuedLogger } from './logger';

it.each([
	['class names in another order', '<p class="a  b a">x</p>', '<p class="b a">x</p>'],
	['spelling of styles', '<p style="color:red;margin: 0px;">', '<p style="margin:0;color: red">'],
	['fractions', '<p style="width:.5em">', '<p style="width:0.5em">'],
	['quoted addresses', `<p style="background:url( 'a b' )">`, '<p style="background:url(a b)">'],
	['empty attributes', '<p id="" lang="">x</p>', '<p>x</p>'],
	['values of boolean attributes', '<input checked="checked">', '<input checked>'],
	['case of names', '<P ID="a">x</P>', '<p id="a">x</p>'],
	['names of end tags', '<p>x</b>', '<p>x</p>'],
	['tags that close themselves', '<br/><img></img>', '<br></br><img/>'],
	['white space between tags', '<ul>\n\t<li>x</li>\n</ul>', '<ul><li>x</li></ul>'],
	['runs of white space', 'a \n b ', 'a b'],
	['character references', 'a &amp; &#38; &#x26; b', 'a & & & b'],
	['captions that say nothing', 'a<figcaption class="b">\t</figcaption>', 'a'],
	['comments', 'a<!-- b\nc -->', 'a<!--b c-->'],
])('does not mind %s', (_, one, other) => {
	expect(isEquivalentHTML(one, other)).toBe(true);
	expect(isEquivalentHTML(other, one)).toBe(true);
});

it('gives the value of a style in one spelling', () => {
	expect(getNormalizedStyleValue(" 0px  .5em  url( 'a b' ) ")).toBe('0 0.5em url(a b)');
});

describe('says what is different', () => {
	it.each([
		['<p>x</p><p>', '<p>x</p>', 'Expected end of content, instead saw %o.'],
		['<p>x</p>', '<p>x</p><p>', 'Expected %o, instead saw end of content.'],
		['x', '<p>', 'Expected token of type `%s` (%o), instead saw `%s` (%o).'],
		['<p>', '<b>', 'Expected tag name `%s`, instead saw `%s`.'],
		['<p dir="">', '<p>', 'Expected attributes %o, instead saw %o.'],
		['<p data-a="">', '<p data-b="">', 'Encountered unexpected attribute `%s`.'],
		['<p id="a">', '<p id="b">', 'Expected attribute `%s` of value `%s`, saw `%s`.'],
		['<p class="a">', '<p class="a b">', 'Expected attribute `%s` of value `%s`, saw `%s`.'],
		['a&zz-z;', 'a', 'Expected text `%s`, saw `%s`.'],
		['a<!-- b -->', 'a', 'Expected end of content, instead saw %o.'],
		['<p', '<p>', 'Malformed HTML detected: %s'],
	])('%s is not %s', (actual, expected, format) => {
		const logger = createQueuedLogger();
		expect(isEquivalentHTML(actual, expected, logger)).toBe(false);
		expect(logger.getItems().map(({ args }) => args[0])).toEqual([format]);
	});
});
