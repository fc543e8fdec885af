import { expect, it } from 'vitest';
import { FOLLOW_FRAME_HEIGHT } from './page';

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
	// A web view gets the script as text too.
	// oxlint-disable-next-line typescript/no-implied-eval
	new Function('window', 'document', FOLLOW_FRAME_HEIGHT)(window, {
		body: {},
		querySelectorAll: () => frames,
	});
	expect(frames.map((frame) => frame.height)).toEqual([height, undefined]);
	expect(posted).toEqual(height ? [{ action: 'resize', height }] : []);
});
