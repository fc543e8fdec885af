import { expect, it } from 'vitest';

import { createDirectEntry } from './link-suggestion';

it.each([
	['tessaro', 'URL', 'http://tessaro'],
	['https://tessaro.test', 'URL', 'https://tessaro.test'],
	['#about', 'internal', '#about'],
	['#mailto:', 'internal', '#mailto:'],
	['MAILTO:a@tessaro.test', 'mailto', 'MAILTO:a@tessaro.test'],
	['tel:123', 'tel', 'tel:123'],
	['telnet://tessaro.test', 'tel', 'telnet://tessaro.test'],
	['a@tessaro.test', 'URL', 'a@tessaro.test'],
	['', 'URL', ''],
	[' ', 'URL', ''],
])('takes %j for a link of the kind %s', (text, type, url) => {
	expect(createDirectEntry(text)).toEqual({ isDirectEntry: true, title: text, type, url });
});
