import { expect, it } from 'vitest';

import { isVideoType } from './is-video-type';

it.each([
	['https://example.test/clip.webm', true],
	['file:///phone/IMG_0001.MOV', true],
	['https://example.test/clip.mp4?w=480#t=2', true],
	['data:video/mp4;base64,AAAA', true],
	['https://example.test/still.jpg?from=clip.mp4', false],
	['https://example.test/mp4', false],
	['', false],
	[undefined, false],
])('%s is a video: %s', (url, isVideo) => {
	expect(isVideoType(url)).toBe(isVideo);
});
