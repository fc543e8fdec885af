import { expect, test } from 'vitest';
import { registerBlockModels } from '../models';
import { embedPage } from './page-embed';

registerBlockModels();

test.each([
	['https://soundcloud.com/quay/tides', 'soundcloud'],
	['https://soundcloud.com/quay/tides.mp3', undefined],
	['https://vimeo.com/files/Tides.MP4?download=1', undefined],
	['https://site.example/tides', undefined],
])('of a typed address, only the page of a provider is embedded: %s', (url, provider) => {
	const embed = embedPage(url, { align: 'left' });
	expect(embed?.attributes.providerNameSlug).toBe(provider);
});
