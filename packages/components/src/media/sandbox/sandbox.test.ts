import { expect, it } from 'vitest';

import { makeDocument } from './make-document';
import { getReportedHeight, readMessage } from './messages';
import { decideNavigation } from './navigation';

const PROVIDER = 'https://reelix.test/embed';

it.each([
	['https://reelix.test/watch?v=1', 'load'],
	['HTTPS://REELIX.TEST', 'load'],
	['about:blank', 'load'],
	['http://reelix.test/watch', 'open'],
	['https://reelix.test.evil.test/', 'open'],
	['https://reelix.test@evil.test/', 'open'],
	['https://reelix.test:8080/', 'open'],
	['mailto:someone@reelix.test', 'open'],
])('takes the page to %s: %s', (url, expected) => {
	expect(decideNavigation({ url, isTopFrame: true }, PROVIDER)).toBe(expected);
});

it('opens everything outside for markup of no site, and lets frames load pages only', () => {
	expect(decideNavigation({ url: PROVIDER }, '')).toBe('open');
	const inFrame = (url: string) => decideNavigation({ url, isTopFrame: false }, PROVIDER);
	expect(['https://ads.test/', 'about:srcdoc', 'bank://pay?to=me'].map(inFrame)).toEqual([
		'load',
		'load',
		'ignore',
	]);
});

it.each([
	['{"action":"resize","height":300.2}', 300.2],
	['{"action":"resize","height":0}', 0],
	['{"action":"resize","height":-1}', undefined],
	['{"action":"resize","height":1e9}', undefined],
	['{"action":"resize","height":"300"}', undefined],
	['{"action":"resize"}', undefined],
	['{"height":300}', undefined],
	['[1]', undefined],
	['null', undefined],
	['"resize"', undefined],
	['{', undefined],
])('reads the height from %s: %s', (text, expected) => {
	const message = readMessage(text);
	expect(message && getReportedHeight(message)).toBe(expected);
});

it.each([
	['user-scalable=0', ', user-scalable=0'],
	[', user-scalable=0', ', user-scalable=0'],
	['  ', ''],
])('adds %j to the settings of the viewport', (viewportProps, expected) => {
	const page = { html: '<b>', lang: '"><script>', title: '</title>', styles: [], scripts: ['"'] };
	const document = makeDocument({ ...page, viewportProps });
	expect(document).toContain(`content="width=device-width, initial-scale=1${expected}"`);
	expect(document).toContain('<div><b></div>');
	expect(document).not.toContain('"><script>');
	expect(document.match(/<\/title>/g)).toHaveLength(1);
});

it('keeps a style within its element', () => {
	const page = { html: '', lang: 'en', title: '', scripts: [], viewportProps: '' };
	const document = makeDocument({ ...page, styles: ['a{}</STYLE ><script>steal()</script>'] });
	expect(document).toContain('<style>a{}<\\/STYLE ><script>steal()<\\/script></style>');
});
