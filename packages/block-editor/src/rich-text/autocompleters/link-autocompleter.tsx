import { type Completer, Icon } from '@veltrane/components';
import { readRecords, request } from '@veltrane/fetch';
import { decodeEntities } from '@veltrane/html';
import { page, post } from '@veltrane/icons';
import { addQueryArgs } from '@veltrane/url';
import { toHref } from '@veltrane/url/link';

interface FoundPost {
	title: string;
	url: string;
	subtype: string;
}

/** Links to a post of the site whose title is typed after "[[". */
export const linkAutocompleter: Completer<FoundPost> = {
	name: 'links',
	className: 'block-editor-autocompleters__link',
	triggerPrefix: '[[',
	async options(search) {
		const path = addQueryArgs('/vt/v2/search', {
			per_page: 10,
			search,
			type: 'post',
			order_by: 'menu_order',
		});
		return readRecords<FoundPost>(await request({ path }), 'title', 'url')
			.filter(({ title }) => title !== '')
			.map((item) => ({ ...item, title: decodeEntities(item.title) }));
	},
	getOptionKeywords: ({ title }) => title.split(/\s+/),
	getOptionLabel: ({ title, subtype }) => (
		<>
			<Icon icon={subtype === 'page' ? page : post} />
			{title}
		</>
	),
	getOptionCompletion: ({ title, url }) => <a href={toHref(url)}>{title}</a>,
};
