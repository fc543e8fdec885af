import { expect, it } from 'vitest';
import { FOLLOW_FRAME_HEIGHT, getBaseAddress } from './page';

const own = {};
const other = {};
const good = { secret: 'a', message: 'height', value: '120' };

it.each([
	['its own frame', good, own, 120],
	['a frame with another secret', good, other, undefined],
	['a stranger', good, {}, undefined],
	['a wrong secret', { ...good, secret: '"], iframe[x="' }, own, undefined],
	['another kind of message', { ...good, message: 'link' }, own, undefined],
	['a height of nothing', { ...good, value: 0 }, own, undefined],
	['a height that is no number', { ...good, value: true }, own, undefined],
	['no data', null, own, undefined],
])('the page answers %s', (_name, data, source, height) => {
	const frames = [
		{ contentWindow: own, getAttribute: () => 'a', height: undefined },
		{ contentWindow: other, getAttribute: () => 'b', height: undefined },
	];
	const posted: unknown[] = [];
	const window = {
		parent: {},
		addEventListener: (_type: string, listener: (event: object) => void) =>
			listener({ data, source }),
		ReactNativeWebView: { postMessage: (text: string) => posted.push(JSON.parse(text)) },
	};
	// The script is run from a text, as in a web view.
	// oxlint-disable-next-line typescript/no-implied-eval
	new Function('window', 'document', FOLLOW_FRAME_HEIGHT)(window, {
		body: {},
		querySelectorAll: () => frames,
	});
	expect(frames.map((frame) => frame.height)).toEqual([height, undefined]);
	expect(posted).toEqual(height ? [{ action: 'resize', height }] : []);
});

it.each([
	['https://vimeo.com/1', 'https://vimeo.com/', true],
	['https://open.music.test/1', 'https://www.music.test', true],
	['https://youtu.be/1', 'https://www.youtube.com/', true],
	['https://a.test/1', 'https://bank.example/', false],
	['https://a.test/1', 'https://a.test@bank.example/', false],
	['https://a.test\\@bank.example/1', 'https://bank.example/', false],
	['https://a.test/1', 'file:///a.test/', false],
	['https://a.test/1', 'https://test/', false],
	['https://a.test/1', undefined, false],
])('the page of %s runs in the name of %s: %s', (url, provider, does) => {
	const patterns = [/^https:\/\/youtu\.be\/./, /^https:\/\/youtube\.com\/./];
	const known = url.includes('youtu') ? patterns : [];
	expect(getBaseAddress(url, provider, known)).toBe(does ? provider : undefined);
});
