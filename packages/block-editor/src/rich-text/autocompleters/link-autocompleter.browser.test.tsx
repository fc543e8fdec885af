import { renderToHTML } from '@veltrane/markup';
import type { ReactNode } from 'react';
import { expect, it } from 'vitest';
import { linkAutocompleter } from './link-autocompleter';

it.each([
	['https://a.test/?p=1&q=2', 'https://a.test/?p=1&amp;q=2'],
	['/tides', '/tides'],
	['javascript:ran()', 'http://javascript:ran()'],
])('a post that the site has found at %s is linked as %s', (url, href) => {
	const found = { title: '<img src=x onerror=ran()>', url, subtype: 'post' };
	const link = linkAutocompleter.getOptionCompletion!(found, '') as ReactNode;
	expect(renderToHTML(link)).toBe(`<a href="${href}">&lt;img src=x onerror=ran()></a>`);
});
