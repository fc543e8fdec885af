import { expect, test, vi } from 'vitest';
import { transformStyles } from './transform-styles';

test.each([
	['a, :is(b, i){top:0}', '.w a, .w :is(b, i){top:0}'],
	[':root :where(body){top:0}html body p{top:0}', '.w{top:0}.w p{top:0}'],
	[':root :where(p){top:0}body-text{top:0}', '.w :where(p){top:0}.w body-text{top:0}'],
	['.w p, .wide, .kept{top:0}', '.w p, .w .wide, .kept{top:0}'],
	[
		'@media print{p{& b{top:0}}}@keyframes k{to{top:0}}',
		'@media print{.w p{& b{top:0}}}@keyframes k{to{top:0}}',
	],
	[
		'p{src:url("../a.png"), url(data:x), url( \'#f\' )}',
		'.w p{src:url("https://example.org/a.png"), url(data:x), url( \'#f\' )}',
	],
	[
		'@import url(a.css) print;@import "b.css";',
		'@import url(https://example.org/css/a.css) print;@import "https://example.org/css/b.css";',
	],
	['p{top:0', null],
])('scopes %s', (css, expected) => {
	const style = { css, baseURL: 'https://example.org/css/', ignoredSelectors: ['.kept'] };
	expect(transformStyles([style], '.w')).toEqual([expected]);
});

test('finds what lies beside a sheet of which only the folder is told', () => {
	vi.stubGlobal('document', { baseURI: 'https://site.example/posts/7' });
	const style = { css: 'p{src:url(a.png)}', baseURL: '/themes/plain/' };
	expect(transformStyles([style], '.w')).toEqual([
		'.w p{src:url(https://site.example/themes/plain/a.png)}',
	]);
	vi.unstubAllGlobals();
});
