import { expect, test } from 'vitest';
import { addTokenToIframeSource } from '../block/player/add-token';
import { getClassNames } from '../embed';
import { removeFileNameExtension } from './files';
import { isReelixGuid, isReelixUrl, pickGUIDFromMedia, pickGUIDFromUrl } from './guid';
import { buildReelixURL, getReelixUrl, pickVideoBlockAttributesFromUrl } from './player-url';

const GUID = 'a1B2c3D4';
const PLAYER = `https://reelix.example/v/${GUID}`;

test.each([
	[PLAYER, true, GUID],
	[`http://video.veltranet.example/embed/${GUID}/`, true, GUID],
	[`https://rlx.example/${GUID}`, true, null],
	[`https://rlx.example/v/${GUID}?a=1`, true, null],
	[`HTTPS://REELIX.EXAMPLE/V/${GUID}`, true, null],
	[`https://reelix.example/${GUID}`, false, GUID],
	[`${PLAYER}9`, false, GUID],
	[`https://videos.files.veltranet.example/${GUID}/a.mp4`, false, GUID],
	[`https://reelixaexample/v/${GUID}`, false, null],
	[`https://evil.example/?${PLAYER}`, false, null],
])('%s is a link: %s, and holds the GUID %s', (url, isLink, guid) => {
	expect([isReelixUrl(url), pickGUIDFromUrl(url)]).toEqual([isLink, guid]);
});

test('a GUID is eight letters or digits, under either name that hosts give it', () => {
	expect(['a1B2c3D', `${GUID}9`, 'a1B2c3D_', 12345678, undefined].filter(isReelixGuid)).toEqual([]);
	const found = [{ reelixGUID: GUID, id: 'other123' }, { id: GUID }, { id: 12345678 }, undefined];
	expect(found.map((metadata) => pickGUIDFromMedia({ metadata }))).toEqual([
		GUID,
		GUID,
		undefined,
		undefined,
	]);
});

test('options go into the address of the player, and come out of it', () => {
	const options = {
		autoplay: true,
		controls: false,
		loop: true,
		muted: true,
		playsinline: true,
		poster: 'https://a.example/p.jpg?a=1&b',
		preload: 'none',
		seekbarColor: '#111',
		seekbarPlayedColor: '#222',
		seekbarLoadingColor: '#333',
		useAverageColor: true,
	};
	const url = getReelixUrl(GUID, options)!;
	expect(url).toBe(
		`${PLAYER}?resizeToParent=true&cover=true&autoPlay=true&controls=false&loop=true&muted=true&persistVolume=false&playsinline=true&posterUrl=https%3A%2F%2Fa.example%2Fp.jpg%3Fa%3D1%26b&preloadContent=none&sbc=%23111&sbpc=%23222&sblc=%23333&useAverageColor=true`,
	);
	expect(pickVideoBlockAttributesFromUrl(url)).toMatchObject(options);
	expect(pickVideoBlockAttributesFromUrl(`${PLAYER}?loop=0&loop=1&hd=maybe`)).toEqual({
		loop: false,
		hd: null,
	});
	expect(pickVideoBlockAttributesFromUrl('no address?loop=1')).toEqual({});
	expect([GUID, `${PLAYER}?a`, 'film'].map((text) => buildReelixURL(text))).toEqual([
		{ url: PLAYER, guid: GUID },
		{ url: `${PLAYER}?a`, guid: GUID },
		{},
	]);
});

test.each([
	['<iframe SRC="a" id="b">', 't', `<iframe src='a?metadata_token=t' id="b">`],
	[
		`<iframe src="a?b=it's">`,
		`'><$&`,
		`<iframe src='a?b=it%27s&amp;metadata_token=%27%3E%3C%24%26'>`,
	],
	['<iframe src="">', 't', '<iframe src="">'],
	['<iframe src="a">', null, '<iframe src="a">'],
])('%s with the token %s', (html, token, expected) => {
	expect(addTokenToIframeSource(html, token)).toBe(expected);
});

test.each([
	[640, 360, 'own vt-embed-aspect-16-9 vt-has-aspect-ratio'],
	[300, 400, 'own vt-embed-aspect-9-16 vt-has-aspect-ratio'],
	[100, 300, 'own vt-embed-aspect-1-1'],
	[100, 0, 'own vt-embed-aspect-1-1'],
])('a frame of %i by %i has the classes %s', (width, height, classes) => {
	const html = `<iframe width="${width}" height="${height}"></iframe>`;
	expect(getClassNames(html, 'own vt-embed-aspect-1-1')).toBe(classes);
});

test('only the last extension leaves a file name', () => {
	expect(['clip.final.mp4', 'clip.', 'a.b/c'].map(removeFileNameExtension)).toEqual([
		'clip.final',
		'clip.',
		'a.b/c',
	]);
});
