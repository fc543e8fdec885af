import { registerBlockType } from '@veltrane/blocks';
import { mobile } from '@veltrane/icons';
import { expect, test } from 'vitest';
import { addMedia } from './add-media';
import { createMediaBlock } from './media-blocks';
import { getMediaOptionsItems } from './media-sources';

const FREE = { value: 'FREE', label: 'Free photos' };
const labels = (options: Parameters<typeof getMediaOptionsItems>[0]) =>
	getMediaOptionsItems({ takesURL: true, hostOptions: [FREE], ...options }).map(
		({ label }) => label,
	);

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

test('a source of the host has an icon that can be drawn', () => {
	const getIcon = (icon?: unknown) =>
		getMediaOptionsItems({ allowedTypes: ['any'], hostOptions: [{ ...FREE, icon }] }).at(-1)?.icon;
	expect([undefined, null, { name: 'photo' }, 'facebook'].map(getIcon)).toEqual([
		mobile,
		mobile,
		mobile,
		'facebook',
	]);
});

test('what is added to a gallery follows what it has, and nothing comes twice', () => {
	const held = [{ url: 'a' }, { url: 'b' }, { url: 'b' }, { id: '3', url: 'c' }, { id: 4 }];
	const picked = [{ id: 1, url: 'a' }, { id: 3, url: 'd' }, { id: 5 }, { url: 'e' }, { url: 'e' }];
	expect(addMedia(held, picked)).toEqual([...held, { id: 5 }, { url: 'e' }]);
});

test('a picture that finds its block gone says in its own one all that the library says of it', () => {
	const text = { type: 'string' } as const;
	registerBlockType('core/image', {
		title: 'Image',
		attributes: { id: { type: 'number' }, url: text, alt: text, caption: text },
	});
	const picture = { id: 5, url: 'https://a.org/5.jpg', alt: 'Dunes', caption: 'At <em>noon</em>' };
	expect(createMediaBlock({ ...picture, type: 'image' })?.attributes).toEqual(picture);
});
