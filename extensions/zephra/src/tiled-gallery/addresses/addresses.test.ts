/*
 * Checks that addresses are read, put on the CDN and sized exactly as saved posts need them. The
 * reader is compared with the platform's own `URL`, while the CDN addresses are compared with
 * fixed texts. The last test passes the same picture through the source functions of the different
 * block versions, and adds global settings step by step.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { prismoUrl } from './prismo';
import { readAddress } from './read-address';
import { prismoize, prismoizedImgProps, sizedImgProps } from './sources';

// The last test stubs globals that the source functions read at each call, so they must not remain
// for another test.
afterEach(() => void vi.unstubAllGlobals());

it.each([
	'HTTPS://Ex.ORG:443/a b/../ü%20"{x}.jpg',
	'http://u@ex.org:81',
	'/a/./b/..',
	'//ex.org/😀',
	'https://EXämple.org/a',
	'https://bücher-und-öl.例え.テスト/a',
	'https://почтовый-ящик-для-очень-длинных-писем.рф/a',
	'https://😀a𐍈ü.org/a',
])('reads %s as a browser does', (text) => {
	// The base has the same host as `PLACEHOLDER_HOST`, so relative addresses agree too. `URL`
	// gives a port without its colon, and an empty text for a default port such as 443 with https.
	const { hostname, port, pathname } = new URL(text, 'http://site.invalid');
	expect(readAddress(text)).toMatchObject({ hostname, port: port && `:${port}`, path: pathname });
});

it.each([
	[
		'https://ex.org/a.jpg',
		{ width: 6, resize: '1,2' },
		/^https:\/\/i\d.prismo.example\/ex.org\/a.jpg\?ssl=1&w=6&resize=1%2C2$/,
	],
	['http://ex.org:81/a.jpg#b', {}, /example\/ex.org:81\/a.jpg%23b$/],
	['/a.jpg', { secure: false, host: 'cdn.org' }, /^http:\/\/cdn.org\/a.jpg$/],
	[
		'https://i2.prismo.example/ex.org/a.jpg?w=1',
		{},
		/^https:\/\/i2.prismo.example\/ex.org\/a.jpg$/,
	],
	['https://ex.org/a.jpg?v=2', {}, /^null$/],
	['https://', {}, /^null$/],
])('finds %s on the CDN', (url, options, expected) => {
	// `String` turns a null result into "null", so that one pattern per case covers refused
	// addresses as well.
	expect(String(prismoUrl(url, options))).toMatch(expected);
});

it('keeps to the servers that stored posts name', () => {
	const servers = Array.from({ length: 12 }, (_, id) => prismoUrl(`https://ex.org/${id}.jpg`)![9]);
	expect(servers.join('')).toBe('011022221201');
});

it('asks for sizes, and leaves pictures where they are that the CDN would not serve', () => {
	const url = 'https://my.files.veltranet.example:81/a.jpg?v=2';
	const own = 'https://my.files.veltranet.example/a.jpg';
	expect(prismoizedImgProps({ url, width: 1000, height: 800 }, { layoutStyle: 'circle' })).toEqual({
		src: `${own}?resize=800%2C800`,
		srcSet: `${own}?resize=600%2C600&strip=info 600w`,
	});
	// The width is capped at 2000, so the steps of 300 from 600 end at 1800.
	const { src, srcSet } = prismoizedImgProps({ url, width: 2500, height: 9 }, {});
	expect([src, srcSet!.match(/w=\d+/g)!.join()]).toEqual([own, 'w=600,w=900,w=1200,w=1500,w=1800']);

	const sources = (picture: object) =>
		[prismoize, sizedImgProps, prismoizedImgProps].map((get) => get(picture, {}).src);
	const onCdn = expect.stringContaining('prismo');
	const sized = { url: 'https://ex.org/a.jpg', width: 9, height: 9 };
	const local = 'http://my.local/a.jpg';
	expect(sources({ url: sized.url })).toEqual([onCdn, undefined, sized.url]);
	expect(sources({ ...sized, url: local })).toEqual([onCdn, local, local]);
	// This stub stays in force below, where the plan is added to it.
	vi.stubGlobal('Zephra_Editor_Initial_State', { zephra: { is_offline_mode: true } });
	expect(sources(sized)).toEqual([onCdn, onCdn, sized.url]);
	vi.stubGlobal('zephra_plan', { data: 'ovik' });
	expect(sources(sized)).toEqual([onCdn, sized.url, sized.url]);
});
