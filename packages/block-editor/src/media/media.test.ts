import { describe, expect, test } from 'vitest';
import { getMediaSources } from './media-sources';
import { IDLE, readReport } from './upload-states';

const FREE = { value: 'FREE', label: 'Free photos' };
const labels = (options: Parameters<typeof getMediaSources>[0]) =>
	getMediaSources({ takesURL: true, hostOptions: [FREE], ...options }).map(({ label }) => label);

const DEVICE = 'Choose from device';
const [PHOTO, VIDEO] = ['Take a Photo', 'Take a Video'];
const LIBRARY = 'Veltrane Media Library';
const ADDRESS = 'Insert from URL';

test.each([
	[{ allowedTypes: ['image'] }, [DEVICE, PHOTO, LIBRARY, ADDRESS, FREE.label]],
	[{ allowedTypes: ['image'], takesURL: false }, [DEVICE, PHOTO, LIBRARY, FREE.label]],
	[{ allowedTypes: ['video', 'image'] }, [DEVICE, PHOTO, VIDEO, LIBRARY, ADDRESS, FREE.label]],
	[{ allowedTypes: ['audio'] }, [ADDRESS]],
	[{ allowedTypes: ['audio'], isAudioUploadEnabled: true }, [LIBRARY, ADDRESS, FREE.label]],
	[{ allowedTypes: ['any'] }, [LIBRARY, FREE.label]],
	[{ allowedTypes: ['audio'], onlyMediaLibrary: true }, [LIBRARY]],
])('%j comes from %j', (options, expected) => {
	expect(labels(options)).toEqual(expected);
});

describe('a report about an upload', () => {
	const running = { ...IDLE, state: 1, progress: 0.5, isInProgress: true };
	const read = (state: number | undefined, progress?: number, arePausesKnown = true) =>
		readReport(running, { mediaId: 1, state, progress, mediaUrl: 'a.jpg' }, arePausesKnown);

	test('that says nothing new is passed over', () => {
		expect(read(1, 0.5)).toBeUndefined();
		expect(read(7)).toBeUndefined();
	});

	test('without a state brings a thumbnail and changes nothing else', () => {
		expect(read(undefined)).toEqual({ status: running, listener: 'onUpdateMediaProgress' });
	});

	test('of a pause is one of a failure for blocks that know no pauses', () => {
		expect(read(11)?.status).toMatchObject({ isInProgress: true, isFailed: false, progress: 0.5 });
		expect(read(11, 0, false)?.status).toMatchObject({ isInProgress: false, isFailed: true });
		expect(read(11, 0, false)?.listener).toBe('onFinishMediaUploadWithFailure');
	});
});
