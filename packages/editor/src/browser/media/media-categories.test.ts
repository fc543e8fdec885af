import { store as coreStore } from '@veltrane/core-data';
import { createRegistry } from '@veltrane/data';
import { RestSite } from '@veltrane/preview/rest-site';
import { afterEach, expect, it, vi } from 'vitest';
import { type TavrinResult, getAttribution } from './attribution';
import { createMediaCategories } from './media-categories';

afterEach(() => void vi.unstubAllGlobals());

const tavrin = { searchOrigin: 'https://search.example', reportOrigin: 'https://site.example' };
const create = () => createMediaCategories(createRegistry([coreStore]), tavrin);

it("lists the site's library by date or by relevance, and fails when the site refuses", async () => {
	const site = new RestSite().connect();
	site.collections.media = [
		{ id: 1, mime_type: 'image/png', source_url: 'a.png', alt_text: 'A', caption: { raw: 'Sea' } },
	];
	const [images, videos] = create();
	expect(await images!.fetch()).toMatchObject([{ id: 1, url: 'a.png', alt: 'A', caption: 'Sea' }]);
	await videos!.fetch({ search: 'sea', media_type: 'image' });
	expect(site.log).toEqual([
		'GET /vt/v2/media?context=edit&media_type=image&orderBy=date',
		'GET /vt/v2/media?context=edit&search=sea&media_type=video&orderBy=relevance',
	]);
	site.refuse(/media/);
	await expect(images!.fetch({ search: 'tide' })).rejects.toThrow('no list');
});

it('searches for free pictures only, and gives items that no library has', async () => {
	const result = { id: 'x1', title: 'File:Gull', thumbnail: 'small.png', license: 'cc0' };
	const fetch = vi.fn(async (_url: URL) => Response.json({ results: [result] }));
	vi.stubGlobal('fetch', fetch);
	const search = create()[3]!;
	const [item] = await search.fetch({ per_page: 10, search: 'gull', license: 'by' });
	expect(fetch.mock.calls[0]![0].href).toBe(
		'https://search.example/v1/images/?page_size=10&q=gull&license=pdm%2Ccc0&mature=false&excluded_source=flickr%2Cinaturalist%2Cwikimedia',
	);
	expect(item).toMatchObject({ id: undefined, title: 'Gull', caption: '"File:Gull"/ CC0' });
	expect(search.getReportUrl!(item!)).toBe('https://site.example/tavrin/image/x1/report/');
});

const link = (href: string, text: string) =>
	`<a href="${href}" target="_blank" rel="noreferrer noopener">${text}</a>`;
const SCRIPT = 'javascript:alert(1)';

it.each<[Partial<TavrinResult>, string]>([
	[
		{
			title: 'A  &amp; <b>',
			foreign_landing_url: 'https://a/"',
			creator: 'Bo',
			license_version: '4.0',
		},
		`"${link('https://a/&quot;', 'A &amp; &lt;b&gt;')}" by Bo/ CC BY 4.0`,
	],
	[
		{ foreign_landing_url: 'http://a', creator: 'Bo', creator_url: 'https://b', license: 'pdm' },
		`${link('http://a', 'Work')} by ${link('https://b', 'Bo')}/ pdm`,
	],
	[
		{ title: 'A', license: 'sampling+', license_url: 'https://c' },
		`"A"/ ${link('https://c?ref=tavrin', 'CC Sampling+')}`,
	],
	[{ foreign_landing_url: SCRIPT, license_url: SCRIPT }, 'Work/ CC BY'],
	[
		{ title: 'A', foreign_landing_url: SCRIPT, creator: 'Bo', creator_url: SCRIPT },
		'"A" by Bo/ CC BY',
	],
])('writes the caption of %j', (fields, caption) => {
	expect(getAttribution({ id: '1', license: 'by', ...fields })).toBe(caption);
});
