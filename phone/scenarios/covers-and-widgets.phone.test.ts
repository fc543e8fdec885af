import {
	answering,
	block,
	expect,
	field,
	fields,
	fill,
	find,
	findAll,
	gestureAround,
	gesturesAround,
	handOver,
	host,
	open,
	paragraphs,
	postOf,
	savedHtml,
	scenario,
	tap,
	tapInto,
	type,
	wait,
} from '@veltrane/phone';

const cover = (comment: string, overlay: string, media = '', inside = '') =>
	`<!-- vt:cover ${comment}-->\n<div class="vt-block-cover"><span aria-hidden="true" class="vt-block-cover__background ${overlay}has-background-dim"></span>${media}<div class="vt-block-cover__inner-container">${inside}</div></div>\n<!-- /vt:cover -->`;
const EMPTY = cover('', 'has-background-dim-100 ');

scenario('adds a synced pattern after a post without any, and detaches it', async () => {
	const pattern = { id: 7, title: { raw: 'Hours' }, content: { raw: paragraphs('8 to 17') } };
	host.answer({ fetchRequest: async (path) => (path.includes('/blocks/7') ? pattern : [pattern]) });
	await open('');
	await tap('Add block');
	await open('', { capabilities: { reusableBlock: true } });
	await tap('Add block');
	await fill(find('Search blocks'), 'Hour');
	await wait(500);
	await tap('Hours');
	field('8 to 17');
	expect(await savedHtml()).toBe('<!-- vt:block {"ref":7} /-->');
	await tap('Help button');
	// The host has given no name of its own.
	find("'Pattern' is not fully-supported");
	await tap('Detach');
	expect(await savedHtml()).toBe(paragraphs('8 to 17'));
});

scenario('shows a pattern as the site has it now, not as the last post saw it', async () => {
	for (const hours of ['9 to 18', '10 to 19']) {
		const pattern = { id: 7, title: { raw: 'Hours' }, content: { raw: paragraphs(hours) } };
		host.answer({ fetchRequest: async (path) => (path.includes('/blocks/7') ? pattern : []) });
		await open('<!-- vt:block {"ref":7} /-->', { capabilities: { reusableBlock: true } });
		field(hours);
	}
});

scenario('puts a photo behind a title, and sets it', async () => {
	host.answer({ requestMediaPickFrom: answering({ id: 5, url: 'file:///a.jpg', type: 'image' }) });
	await open(EMPTY);
	await tap('Add image or video');
	await tap('Take a Photo');
	await type('Sea');
	const mediaUrl = 'https://site.example/a.jpg';
	host.send('mediaUpload', { mediaId: 5, state: 1, progress: 0.5 });
	await wait(300);
	host.send('mediaUpload', { mediaId: 5, state: 2, mediaUrl, mediaServerId: 77 });
	await wait(300);
	await tap('Navigate Up');
	await tap('Open Settings');
	await tap('Edit focal point');
	await tap('Apply');
	expect(await savedHtml()).toMatch(
		/"id":77,"dimRatio":50,"focalPoint":{"x":0.5,"y":0.5}}[^]*>Sea</,
	);
	await tap('Clear Media');
	expect(await savedHtml()).toMatch(/^<!-- vt:cover {"dimRatio":50} -->/);
});

scenario('mixes a colour for a cover', async () => {
	await open(EMPTY);
	await tap('Custom');
	await tap('Apply');
	await wait(500);
	await type('Hi');
	expect(await savedHtml()).toMatch(/"customOverlayColor":"#\w+"[^]*>Hi</);
});

scenario('takes a dark colour back and brings it again, with its light text', async () => {
	await open(EMPTY);
	await tap('Custom');
	await tap('Apply');
	for (const event of ['onUndoPressed', 'onRedoPressed'] as const) {
		host.send(event);
		await wait(600);
	}
	expect(await savedHtml()).toMatch(/^<!-- vt:cover {"customOverlayColor":"#\w+"} -->/);
});

scenario('takes back a mixed colour at once, whatever was dark or light on the way', async () => {
	await open(EMPTY);
	await tap('Custom');
	const square = find('hsv-color-picker').children[0]!.children[0]!;
	const { x, y, width } = gesturesAround(square, 'Tap')[0]!.detector.children[0]!.frame;
	for (const share of [0.9, 0.8, 0.1]) {
		const finger = gestureAround(square, 'Tap');
		for (const step of ['began', 'active', 'ended'] as const)
			finger(step, { x: x + share * width, y });
		await wait(300);
	}
	await tap('Apply');
	expect(await savedHtml()).toContain('"customOverlayColor":"#ffe6e6"');
	host.send('onUndoPressed');
	await wait(600);
	expect(await savedHtml()).not.toContain('customOverlayColor');
});

scenario('marks an upload that was left over, until the host takes it up', async () => {
	await open(
		cover(
			'{"url":"file:///left.jpg","id":9,"dimRatio":50} ',
			'',
			'<img class="vt-block-cover__image-background vt-image-9" alt="" src="file:///left.jpg" data-object-fit="cover"/>',
		),
	);
	await tap('Write title…');
	await tap('Navigate Up');
	find('cover-upload-failed');
	host.send('mediaUpload', { mediaId: 9, state: 1, progress: 0.5 });
	await wait(300);
	expect(findAll('cover-upload-failed')).toEqual([]);
	host.send('mediaUpload', { mediaId: 9, state: 0, mediaUrl: 'file:///small.jpg' });
	await wait(300);
	expect(await savedHtml()).toContain('src="file:///small.jpg"');
	host.send('mediaUpload', { mediaId: 9, state: 4 });
	await wait(300);
	expect(await savedHtml()).toMatch(/^<!-- vt:cover {"dimRatio":50} -->/);
});

scenario('shows a cover with a video and its settings, and changes nothing', async () => {
	const html = cover(
		'{"url":"https://site.example/a.mp4","dimRatio":50,"backgroundType":"video"} ',
		'',
		'<video class="vt-block-cover__video-background intrinsic-ignore" autoplay muted loop playsinline src="https://site.example/a.mp4" data-object-fit="cover"></video>',
		paragraphs('Waves'),
	);
	await open(html);
	await tapInto('Waves');
	await tap('Navigate Up');
	find('Edit cover media');
	await tap('Open Settings');
	find('Edit focal point');
	expect(findAll('Fixed background')).toEqual([]);
	expect(await handOver()).toMatchObject({ html, changed: false });
});

scenario('writes a search form, and sets a list of posts', async () => {
	host.answer({ fetchRequest: async () => [] });
	await open('<!-- vt:search {"label":"Find"} /-->\n\n<!-- vt:latest-posts /-->');
	await tapInto('Find');
	await type(' it');
	find('Bold');
	await tap('Optional placeholder…');
	expect(findAll('Bold')).toEqual([]);
	await fill(find('Optional placeholder…'), 'Words');
	await tap('CUSTOMIZE');
	await tap('CUSTOMIZE');
	await tap('Display post date');
	expect(await savedHtml()).toBe(
		'<!-- vt:search {"label":"Find it","placeholder":"Words"} /-->\n\n<!-- vt:latest-posts {"displayPostDate":true} /-->',
	);
});

scenario(
	'goes on with the settings of a search form when one takes the text at the caret away',
	async () => {
		await open('<!-- vt:search {"label":"Find","buttonText":"Go"} /-->');
		await tapInto('Find');
		await tap('Open Settings');
		await tap('Hide search heading');
		await tap('Use icon button');
		expect(await savedHtml()).toBe(
			'<!-- vt:search {"label":"Find","showLabel":false,"buttonText":"Go","buttonUseIcon":true} /-->',
		);
	},
);

scenario("takes the host's edition of a block in a locked cover", async () => {
	const code = (text: string) =>
		block('code', `<pre class="vt-block-code"><code>${text}</code></pre>`);
	await open(cover('{"templateLock":"all"} ', '', '', code('Old')), {
		capabilities: { unsupportedBlockEditor: true },
	});
	await tap(/^Cover Block/);
	await tap(/^Unsupported Block/);
	await tap('Tap to edit');
	await wait(1000);
	const [, clientId = ''] = host.requests('requestUnsupportedBlockFallback')[0] ?? [];
	host.send('replaceBlock', { clientId, html: code('New') });
	expect(await savedHtml()).toContain('<code>New</code>');
});

scenario('writes captions and names in a dark group in the colour of its paragraphs', async () => {
	const quote = `<blockquote class="vt-block-quote">${paragraphs('Said')}<cite>Who</cite></blockquote>`;
	const picture =
		'<img src="https://site.example/5" alt=""/><figcaption class="vt-element-caption">Caption</figcaption>';
	const href = 'https://site.example/a.pdf';
	const inside = [
		block('quote', quote),
		block('image', `<figure class="vt-block-image">${picture}</figure>`),
		block('file', `<div class="vt-block-file"><a href="${href}">File</a></div>`, {
			href,
			showDownloadButton: false,
		}),
		'<!-- vt:search {"label":"Label","buttonUseIcon":true} /-->',
	].join('\n\n');
	await open(
		block(
			'group',
			`<div class="vt-block-group has-black-background-color has-background">${inside}</div>`,
			{ backgroundColor: 'black' },
		),
	);
	const texts = fields().slice(1);
	expect(texts.map(({ text }) => text)).toEqual(['Said', 'Who', 'Caption', 'File', 'Label']);
	expect(new Set(texts.map(({ view }) => view.props.color)).size).toBe(1);
});

scenario(
	'writes in a white group as on a white page, though a dark cover is around it',
	async () => {
		const white = block(
			'group',
			`<div class="vt-block-group has-white-background-color has-background">${paragraphs('On white')}</div>`,
			{ backgroundColor: 'white' },
		);
		await open(postOf(cover('', 'has-background-dim-100 ', '', white), paragraphs('On the page')));
		const [inside, outside] = [field('On white'), field('On the page')].map(
			({ view }) => view.props.color,
		);
		expect(inside).toBe(outside);
	},
);

scenario('fills a new cover with the colour that is tapped', async () => {
	await open('');
	await tap('Add block');
	await tap('Cover block');
	await tap('White');
	expect(await savedHtml()).toMatch(/white|#fff/);
});
