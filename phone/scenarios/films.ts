import { block, host, open, type View, views, wait } from '@veltrane/phone';
import { everything } from './everything';

const FILM = 'https://vimeo.com/1';
const SITE_ANSWERS = {
	oembed: { type: 'video', provider_name: 'Vimeo', html: '<iframe></iframe>', width: 4, height: 3 },
	'/videos/': { post_id: 7, privacy_setting: 0, duration: 9 },
	'check-ownership': { 'video-belong-to-site': true },
};

/** The blocks that show a film in a web page. */
export const films = {
	'an embed': block(
		'embed',
		`<figure class="vt-block-embed is-type-video is-provider-vimeo vt-block-embed-vimeo"><div class="vt-block-embed__wrapper">\n${FILM}\n</div></figure>`,
		{ url: FILM, type: 'video', providerNameSlug: 'vimeo' },
	),
	'a hosted video': '<!-- vt:reelix/video {"guid":"a1B2c3D4"} /-->',
};

/** Opens a post with a film, and returns the film's web page. */
export async function openFilm(post: string): Promise<View> {
	host.answer({
		fetchRequest: (path) =>
			Promise.resolve(Object.entries(SITE_ANSWERS).find(([part]) => path.includes(part))?.[1]),
		postRequest: () => Promise.resolve({ metadata_token: 'T' }),
	});
	await open(post, everything);
	await wait(1000);
	return views().find(({ name }) => name === 'RNCWebView')!;
}
