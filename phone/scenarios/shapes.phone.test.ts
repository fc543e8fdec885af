/** What a phone's layout engine makes of the editor's views. It places some of them otherwise than a browser. */
import { block, emit, expect, host, open, scenario, views, wait } from '@veltrane/phone';

const FILM = 'https://vimeo.com/1';
const SITE_ANSWERS = {
	oembed: { type: 'video', provider_name: 'Vimeo', html: '<iframe></iframe>', width: 4, height: 3 },
	'/videos/': { post_id: 7, privacy_setting: 0, duration: 9 },
	'check-ownership': { 'video-belong-to-site': true },
};

for (const [name, html] of Object.entries({
	'an embed': block(
		'embed',
		`<figure class="vt-block-embed is-type-video is-provider-vimeo vt-block-embed-vimeo"><div class="vt-block-embed__wrapper">\n${FILM}\n</div></figure>`,
		{ url: FILM, type: 'video', providerNameSlug: 'vimeo' },
	),
	'a hosted video': '<!-- vt:reelix/video {"guid":"a1B2c3D4"} /-->',
})) {
	scenario(`shows the page of ${name} as high as it says`, async () => {
		host.answer({
			fetchRequest: (path) =>
				Promise.resolve(Object.entries(SITE_ANSWERS).find(([part]) => path.includes(part))![1]),
			postRequest: () => Promise.resolve({ metadata_token: 'T' }),
		});
		await open(html, { capabilities: { reelixBlock: true } });
		await wait(1000);
		const page = views().find((view) => view.name === 'RNCWebView')!;
		emit(page, 'topMessage', { data: JSON.stringify({ action: 'resize', height: 250 }) });
		await wait(500);
		expect(page.frame.height).toBe(250);
	});
}
