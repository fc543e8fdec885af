import { expect, it } from 'vitest';
import { compileCSS, getCSSRules } from './index';

const everything = {
	background: { backgroundSize: 'cover', backgroundImage: 'none' },
	shadow: 'var:preset|shadow|natural',
	typography: {
		lineHeight: 1.5,
		fontSize: 'var:preset|font-size|x-large',
		textColumns: 3,
		fontFamily: 'Georgia, serif',
	},
	spacing: { padding: { left: 'var:preset|spacing|20', top: '1em' }, margin: '0', blockGap: '2em' },
	outline: { width: '2px', color: 'red' },
	dimensions: { minHeight: '50vh' },
	color: { background: '#fff', gradient: 'linear-gradient(#fff,#000)', text: '#111' },
	border: { top: { width: '1px', color: 'var:preset|color|accent2' }, radius: { topLeft: '4px' } },
	elements: { link: { color: { text: 'red' } } },
};

it('writes all that it knows, in the order of saved posts', () => {
	expect(compileCSS(everything).split('; ')).toEqual([
		'border-top-left-radius: 4px',
		'border-top-color: var(--vt--preset--color--accent-2)',
		'border-top-width: 1px',
		'color: #111',
		'background: linear-gradient(#fff,#000)',
		'background-color: #fff',
		'min-height: 50vh',
		'outline-color: red',
		'outline-width: 2px',
		'margin: 0',
		'padding-top: 1em',
		'padding-left: var(--vt--preset--spacing--20)',
		'font-family: Georgia, serif',
		'font-size: var(--vt--preset--font-size--x-large)',
		'line-height: 1.5',
		'column-count: 3',
		'box-shadow: var(--vt--preset--shadow--natural)',
		'background-image: none',
		'background-size: cover;',
	]);
});

it('gives its rules a selector', () => {
	const style = { spacing: { margin: '0', padding: { top: '1em' } } };
	expect(compileCSS(style, { selector: '.x' })).toBe('.x { margin: 0; padding-top: 1em; }');
	expect(getCSSRules({ shadow: 'none' }, { selector: '.x' })).toEqual([
		{ selector: '.x', key: 'boxShadow', value: 'none' },
	]);
});

it.each([
	['nothing', undefined, ''],
	['an empty group', { spacing: {}, color: null }, ''],
	['empty values', { shadow: '', color: { text: false }, typography: { lineHeight: 0 } }, ''],
	['a bare number for a box', { spacing: { padding: 4 } }, ''],
	[
		'a reference for a whole box',
		{ spacing: { padding: 'var:preset|spacing|20' } },
		'padding: var:preset|spacing|20;',
	],
	[
		'a custom value',
		{ typography: { lineHeight: 'var:custom|lineHeight|body' } },
		'line-height: var(--vt--custom--line-height--body);',
	],
	[
		'a slug that begins with a digit',
		{ typography: { fontSize: 'var:preset|font-size|2xl' } },
		'font-size: var(--vt--preset--font-size--2-xl);',
	],
	['what only looks like a reference', { color: { text: 'VAR:x' } }, 'color: VAR:x;'],
	['an image without an address', { background: { backgroundImage: { id: 3 } } }, ''],
])('takes %s', (_name, style, css) => {
	expect(compileCSS(style)).toBe(css);
	expect(compileCSS(style, { selector: '.x' })).toBe(css && `.x { ${css} }`);
});

it.each([
	['a b.jpg', 'a%20b.jpg'],
	['a%20b.jpg', 'a%20b.jpg'],
	['100%.jpg', '100%25.jpg'],
	['a%2Fb.jpg', 'a%252Fb.jpg'],
	["a');color:red", 'a%27);color:red'],
	['\ud800.jpg', '%EF%BF%BD.jpg'],
])('encodes the address %s once', (url, address) => {
	const [rule] = getCSSRules({ background: { backgroundImage: { url } } });
	expect(rule?.value).toBe(`url( '${address}' )`);
});

it.each([
	['calc((1px + 2em) * 3)', true],
	["\"a;b\", '}\\''", true],
	['url(data:image/png;base64,AA==)', true],
	['url("a\'b;c")', true],
	['1px; color: red', false],
	['1px } body { color: red', false],
	['1px{}body:has(&){color:red}', false],
	['(1px', false],
	['1px) (', false],
	['(1px]', false],
	['1px /*', false],
	['"', false],
	['"\n;color:red;"', false],
	// An address without quotes ends at the first closing bracket, even after a quote in the address.
	["url(a'){}body{color:red}/*')", false],
	["u\\72l(a'){}body{color:red}/*')", false],
	["url(\u00a0'){}body{color:red}/*')", false],
	['('.repeat(100_000), false],
])('takes %j for one value: %s', (value, isOne) => {
	const style = { background: { backgroundImage: value }, color: { text: 'red' } };
	expect(compileCSS(style, { selector: '.x' })).toBe(
		`.x { color: red;${isOne ? ` background-image: ${value};` : ''} }`,
	);
});

it('has a page load nothing but pictures', () => {
	const address = 'url(https://a.test/b)';
	const style = { background: { backgroundImage: address }, color: { gradient: address } };
	expect(compileCSS(style)).toBe(`background-image: ${address};`);
});
