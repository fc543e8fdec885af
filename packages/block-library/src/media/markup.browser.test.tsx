import { createBlock, serialize } from '@veltrane/blocks';
import { expect, test } from 'vitest';
import { registerBlockModels } from '../models';

registerBlockModels();

test.each(['Quay_(Lisbon).jpg', "O'Hara.jpg", 'a b.jpg', 'a"b.jpg'])(
	'readers see a picture behind a text, or one that fills its side: %s',
	(name) => {
		const url = `https://example.org/${name}`;
		document.body.innerHTML = serialize([
			createBlock('core/cover', { url, hasParallax: true }),
			createBlock('core/media-text', { mediaUrl: url, mediaType: 'image', imageFill: true }),
		]);
		const shown = [...document.querySelectorAll('[style*=url]')].map(
			(element) => getComputedStyle(element).backgroundImage,
		);
		expect(shown).toEqual([`url("${encodeURI(url)}")`, `url("${encodeURI(url)}")`]);
	},
);
