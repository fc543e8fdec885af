import { expect, test } from 'vitest';
import { dropWhatRuns } from './elements';
import { disarmText } from './settings';

const disarm = (html: string) => disarmText(html, dropWhatRuns);

test.each([
	// This editor's own.
	'<mark style="background-color:rgba(0, 0, 0, 0);color:#123abc" class="has-inline-color">a</mark>',
	'<div style="margin-top:-100px;padding:50vh var(--vt--preset--spacing--50);min-height:90vh">a</div>',
	'<a style="border-width:3px;padding:1.333em 5%;box-shadow:6px 6px 9px rgba(0, 0, 0, 0.2)">a</a>',
	'<ul style="--vt--social-links--icon-color:#123abc;list-style-type:upper-roman"><li>a</li></ul>',
	// Of offices.
	'<p style="margin:0cm 0cm 8.0pt 36.0pt;text-indent:-18.0pt;line-height:107%;mso-list:l0 level1 lfo1">a</p>',
	'<span style="font:7.0pt &quot;Times New Roman&quot;">a</span>',
	'<table style="border-collapse:collapse;border:none;margin-left:-5.4pt"><tbody><tr style="height:15.0pt"><td>a</td></tr></tbody></table>',
	'<span style="font-size:11pt;text-decoration:none;vertical-align:baseline;white-space:pre-wrap;">a</span>',
	'<p style="display:none">Not for readers</p>',
])('%s keeps its look', (html) => {
	expect(disarm(html)).toBe(html);
});

test.each([
	'position:fixed;inset:0',
	'-webkit-transform:scale3d(999,999,1)',
	'offset:path("M0,-500 L1,1")',
	'margin:-3000px',
	'margin-top:calc(0px - 3000px)',
	'padding:1e4px',
	'padding:calc(9px*999)',
	'--a:3000px',
	'border:99in solid',
	'font:4000px/0 a',
	'font-size:4000px',
	'opacity:0',
	'background:red/*"*/;position:fixed;/*"*/',
	'font-family:"a\n;position:fixed;b:"',
	'posi\\74ion:fixed',
])('no link is laid over a page by %s', (style) => {
	expect(disarm(`<a style='color:red;${style}'>a</a>`)).toBe('<a style="color:red">a</a>');
});

test.each([
	['<svg overflow="visible" transform="scale(9)"></svg>', '<svg></svg>'],
	['<dialog open="">a</dialog><dialog>b</dialog>', '<div>a</div><dialog>b</dialog>'],
])('nor by %s', (html, harmless) => {
	expect(disarm(html)).toBe(harmless);
});
