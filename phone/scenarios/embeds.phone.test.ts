import {
	emit,
	expect,
	findAll,
	handOver,
	host,
	isIOS,
	misplaced,
	open,
	paragraphs,
	paste,
	press,
	savedHtml,
	scenario,
	tap,
	tapInto,
	views,
	wait,
} from '@veltrane/phone';

const VIDEO = {
	type: 'video',
	provider_name: 'Films',
	html: '<iframe width="560" height="315"></iframe>',
};

const answerWith = (answer: object) =>
	host.answer({
		fetchRequest: (path) => Promise.resolve(JSON.stringify(path.includes('oembed') ? answer : [])),
	});

scenario('embeds a pasted address, after a failure that came as an answer', async () => {
	answerWith({ code: 503 });
	await open(paragraphs('One'));
	await tapInto('One');
	await press('Enter');
	await paste('https://vimeo.com/1');
	await wait(1000);
	await tap('Create embed');
	await wait(1000);
	await tap('More options');
	await wait(1000);
	answerWith(VIDEO);
	await tap('Retry');
	await wait(1500);
	expect(await savedHtml()).toContain(
		'is-provider-vimeo vt-block-embed-vimeo vt-embed-aspect-16-9',
	);
	const pages = () => views().filter(({ name }) => name === 'RNCWebView');
	expect(pages()).toHaveLength(1);
	const [page] = pages();
	emit(page!, 'topMessage', { data: JSON.stringify({ action: 'resize', height: 250 }) });
	await wait(500);
	expect(misplaced()).toEqual([]);

	// While another app is in front, phones end pages, whose views then stay blank.
	const end = isIOS ? 'topContentProcessDidTerminate' : 'topRenderProcessGone';
	await wait(20_000);
	emit(page!, end);
	await wait(500);
	const [next] = pages();
	expect(next === page).toBe(false);
	expect(next!.frame.height).toBe(250);
	// A page that ends at once would do so again and again.
	emit(next!, end);
	await wait(500);
	expect(pages()[0] === next).toBe(true);
});

const row = (...icons: object[]) =>
	`<!-- vt:social-links -->\n<ul class="vt-block-social-links">${icons.map((icon) => `<!-- vt:social-link ${JSON.stringify(icon)} /-->`).join('\n\n')}</ul>\n<!-- /vt:social-links -->`;

scenario(
	'shows the social icons that lead somewhere, also of a service that nobody knows',
	async () => {
		const html = `${row({ url: 'https://a.test', service: 'acme' }, { service: 'x' })}\n\n${row({ service: 'vk' }, { service: 'yelp' })}`;
		await open(html);
		expect(findAll(/ social icon$/)).toHaveLength(1);
		expect(findAll('social-links-placeholder')).toHaveLength(2);
		await tap('Social Icon social icon');
		expect(findAll(/ social icon$/)).toHaveLength(2);
		expect(await handOver()).toMatchObject({ html, changed: false });
	},
);
