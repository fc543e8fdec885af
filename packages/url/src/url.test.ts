import { describe, expect, test } from 'vitest';
import * as url from '.';
import { isValidHref, toHref } from './link';

const cases = <Input, Output>(run: (input: Input) => Output, table: [Input, Output][]) =>
	test.each(table)(`${run.name} %j → %j`, (input, output) => {
		expect(run(input)).toEqual(output);
	});

const ADDRESS = 'https://user@example.org:8080/a/b%20c.html?x=1&y[]=2#part';

describe('parts', () => {
	cases(url.getProtocol, [
		[ADDRESS, 'https:'],
		['MailTo:me@example.org', 'MailTo:'],
		['file:///a.jpg', 'file:'],
		['example.org/a:b', undefined],
		['', undefined],
	]);
	cases(url.getAuthority, [
		[ADDRESS, 'user@example.org:8080'],
		['nothing', undefined],
	]);
	cases(url.getPath, [
		[ADDRESS, 'a/b%20c.html'],
		['https://example.org', undefined],
	]);
	cases(url.getQueryString, [
		[ADDRESS, 'x=1&y[]=2'],
		['/path?a=1?b', 'a=1?b'],
		['/path#a?b=1', undefined],
	]);
	cases(url.getFragment, [
		[ADDRESS, '#part'],
		['/a', undefined],
	]);
	cases(url.getFilename, [
		[ADDRESS, 'b%20c.html'],
		['https://example.org/a/photo.jpg?w=1/2', 'photo.jpg'],
		['https://example.org', undefined],
		['https://example.org/a/', undefined],
		['file:///tmp/x.png', 'x.png'],
		[undefined, undefined],
	]);
});

describe('validity', () => {
	cases(url.isOnPhone, [
		['file:///a.jpg', true],
		['content://media/external/images/media/7', true],
		['ph://7/L0/001', true],
		['https://example.org/file:', false],
		[undefined, false],
	]);
	cases(url.isURL, [
		[ADDRESS, true],
		['https://example.org', true],
		['http://[::1]:80/', true],
		['mailto:me@example.org', true],
		['file:///tmp/x.png', true],
		['JavaScript:alert(1)', false],
		['TODO:this', false],
		['http:example', false],
		['https://', false],
		['see https://example.org', false],
		['https://example.org and more', false],
		['example.org', false],
		['', false],
	]);
	cases(url.loadsFile, [
		['linear-gradient(red, blue), URL( "https://a.test/b" )', true],
		['-webkit-image-set("https://a.test/b" 1x)', true],
		['var(--a, u\\72 l(//a.test))', true],
		['\\75\r\nrl(//a.test)', true],
		['url( "#filter" )', false],
		['linear-gradient(red, blue)', false],
	]);
	cases(url.isSafeAddress, [
		[ADDRESS, true],
		['/a?b=javascript:c', true],
		['data:image/png;base64,AA', true],
		['\u0001 Java\tscr\nipt:alert(1)', false],
		['vbscript:x', false],
		['&#106;avascript:x', false],
		['javascript&colon;x', false],
		['&&#35;106;avascript:x', false],
		['Q&A.html', true],
		['a?b&amp;c', true],
		['data:text/html,<script>', false],
		['data:image/svg+xml,<svg>', false],
	]);
	cases(url.isEmail, [
		['me.too+x@example.org', true],
		['me@example', false],
		['me@example.org ', false],
		['', false],
	]);
});

describe('link targets', () => {
	cases(isValidHref, [
		['https://example.org/a?b=1#c', true],
		['mailto:me@example.org', true],
		['page/two', true],
		['#part', true],
		['http:/example.org', false],
		['http://', false],
		['#a b', false],
		[' javascript:alert(1)', false],
		['java\tscript:alert(1)', false],
		['data:text/html,x', false],
		['  ', false],
		[undefined, false],
	]);
	cases(toHref, [
		[' example.org ', 'http://example.org'],
		['HTTPS://example.org', 'HTTPS://example.org'],
		['git+ssh://example.org/a', 'git+ssh://example.org/a'],
		['../two', '../two'],
		['me@example.org', 'mailto:me@example.org'],
		[' javaScript:alert(1)', 'http://javaScript:alert(1)'],
		['data:text/html,x', 'http://data:text/html,x'],
		['', ''],
		['  ', ''],
	]);
});

describe('query', () => {
	test.each<[string, url.QueryArgs, string]>([
		['', { a: 'x y', b: true }, '?a=x%20y&b=true'],
		['/posts?a=1&c=3', { a: 2, d: 4 }, '/posts?a=2&c=3&d=4'],
		['/posts#end', { include: [3, 5] }, '/posts?include%5B0%5D=3&include%5B1%5D=5#end'],
		['/posts', { filter: { by: 'me' }, none: undefined }, '/posts?filter%5Bby%5D=me'],
		['/posts?a', {}, '/posts?a'],
		['/posts#end', { none: undefined }, '/posts#end'],
		['/posts', { search: 'half \ud83d' }, '/posts?search=half%20%EF%BF%BD'],
	])('adds to %s %j', (address, args, expected) => {
		expect(url.addQueryArgs(address, args)).toBe(expected);
	});
	cases(url.getQueryArgs, [
		['/?a=1&b[]=2&b[]=3&c[d][e]=x+y&f', { a: '1', b: ['2', '3'], c: { d: { e: 'x y' } }, f: '' }],
		['/?a[5]=1&a[5]=2&bad=%E0%A4', { a: ['1', '2'], bad: '%E0%A4' }],
		['/', {}],
	]);
	test('a hostile name changes no other object', () => {
		url.getQueryArgs('/?__proto__[polluted]=1&a[__proto__][polluted]=1');
		expect({}).not.toHaveProperty('polluted');
		expect(url.hasQueryArg('/?a=1', 'toString')).toBe(false);
	});
	test('removes and sorts', () => {
		expect(url.removeQueryArgs('/a?x=1&y=2#f', 'x')).toBe('/a?y=2#f');
		expect(url.removeQueryArgs('/a?x=1', 'x')).toBe('/a');
		expect(url.normalizePath('/a?b=2&a=%20')).toBe('/a?a=%20&b=2');
	});
});

describe('text', () => {
	cases(url.prependHTTP, [
		[' example.org ', 'http://example.org'],
		[' mailto:me@example.org ', 'mailto:me@example.org'],
		['#part', '#part'],
		['localhost:80', 'localhost:80'],
		['example.org:80', 'http://example.org:80'],
		['me@example.org', 'me@example.org'],
		['   ', 'http://'],
		['', ''],
		[undefined, undefined],
	]);
	cases(url.prependHTTPS, [
		['http://example.org', 'http://example.org'],
		[' http://example.org', 'https://example.org'],
		['example.org', 'https://example.org'],
		['HTTP://example.org', 'HTTP://example.org'],
		['#part', '#part'],
	]);
	cases(url.cleanForSlug, [
		['Café & Über uns!', 'cafe-uber-uns'],
		['Tiếng Việt ❤️ 1️⃣', 'tieng-viet-1'],
		['ガイド 한국어 हिन्दी мой', 'ガイド-한국어-हिन्दी-мой'],
		['  a / b.c  ', 'a-b-c'],
		['', ''],
	]);
	test('shortens an address for display', () => {
		expect(url.filterURLForDisplay('https://www.example.org/')).toBe('example.org');
		expect(url.filterURLForDisplay('https://example.org/a/photograph.jpg', 15)).toBe(
			'…photograph.jpg',
		);
	});
});
