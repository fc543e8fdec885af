import { expect, test } from 'vitest';
import { dropWhatRuns } from './elements';
import { disarmAttributes, disarmText } from './settings';

const disarm = (html: string) => disarmText(html, dropWhatRuns);

test.each([
	'<mark style="background-color:rgba(0, 0, 0, 0);color:#123abc" class="has-inline-color">a</mark>',
	'<div style="margin:0 auto min(6rem, 8vw);padding:50vh var(--vt--preset--spacing--50);min-height:90vh">a</div>',
	'<a style="border-width:3px;padding:1.333em 20px;padding-left:200px;box-shadow:6px 6px 9px rgba(0, 0, 0, 0.2)">a</a>',
	'<ul style="--vt--social-links--icon-color:#123abc;list-style-type:upper-roman"><li>a</li></ul>',
	'<div style="height:100px" aria-hidden="true"></div>',
	'<p style="line-height:normal">a</p><p style="line-height:var(--vt--custom--line-height--body)">b</p>',
	'<p style="display:none">Not for readers</p>',
])('%s keeps its look', (html) => {
	expect(disarm(html)).toBe(html);
});

test.each([
	'position:fixed;inset:0',
	'margin-top:-100px',
	'margin:calc(sin(4.7)*900px)',
	'margin:var(--vt--social-links--icon-color)',
	'padding:3000px',
	'padding:var(--vt--preset--a,3000px)',
	'--vt--preset--a:3000px',
	'border:99in solid',
	'line-height:0.1',
	'line-height:var(--vt--preset--border-radius--none)',
	'font:4000px/0 a',
	'height:0',
	'aspect-ratio:9999/1',
	'display:inline',
	'background:red/*"*/;position:fixed;/*"*/',
	'font-family:"a\n;position:fixed;b:"',
	'posi\\74ion:fixed',
])('no link is laid over a page by %s', (style) => {
	expect(disarm(`<a style='color:red;${style}'>a</a>`)).toBe('<a style="color:red">a</a>');
});

test.each([
	['<svg overflow="visible" transform="scale(9)"></svg>', '<svg></svg>'],
	[
		'<math><mpadded voffset="900px" height="0" width="9px"></mpadded></math>',
		'<math><mpadded width="9px"></mpadded></math>',
	],
	['<dialog open="">a</dialog><dialog>b</dialog>', '<div>a</div><dialog>b</dialog>'],
	['<button popovertarget="a">a</button>', '<button>a</button>'],
])('nor by %s', (html, harmless) => {
	expect(disarm(html)).toBe(harmless);
});

test.each(['normal', 'var:custom|lineHeight|body', 1.5])(
	'a pasted block keeps the line height %s',
	(lineHeight) => {
		const attributes = { style: { typography: { lineHeight } } };
		expect(disarmAttributes('acme/box', attributes)).toEqual(attributes);
	},
);

test('nor by what a pasted block says in its comment', () => {
	const style = {
		position: { type: 'fixed' },
		spacing: { blockGap: '-9px', margin: { top: -900, bottom: '9px' } },
		typography: { fontSize: '900px', lineHeight: 0.1 },
	};
	expect(disarmAttributes('acme/box', { style })).toEqual({
		style: { spacing: { margin: { bottom: '9px' } }, typography: { fontSize: '900px' } },
	});
});
