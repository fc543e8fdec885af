import { expect, test } from 'vitest';
import { parseAudioUrl } from './parse-audio-url';

test.each([
	['https://a.example/b/song.mp3?x=1/2.3#t=4', 'song', 'MP3 '],
	['file:///My%20song.tar.gz', 'My song.tar.gz', ''],
	['https://a.example/100%', '100%', ''],
])('%s is called %s', (url, title, extension) => {
	expect(parseAudioUrl(url)).toEqual({ title, extension });
});
