import {
	allowFault,
	answering,
	block,
	bundled,
	device,
	expect,
	field,
	find,
	findAll,
	host,
	modulesRun,
	mount,
	open,
	paragraphs,
	postOf,
	scenario,
	unmount,
	views,
	wait,
} from '@veltrane/phone';

device.scheme = 'dark';

/**
 * Returns a text's colour as hexadecimal digits. Native code gets colours as numbers, which are signed on
 * Android.
 */
const colorOf = (text: string, part = 'color') =>
	(Number(field(text).view.props[part]) >>> 0).toString(16);

// This scenario must be the first in the file, because a module runs only once.
scenario("runs a block's view only when it is first drawn", async () => {
	const VIEW = /^(?:packages\/(?:block-library|layout-grid)|extensions)\/.*\/([\w-]+)\/edit\.tsx$/;
	const viewsRun = () => modulesRun.flatMap(({ file }) => VIEW.exec(file)?.[1] ?? []);
	expect(viewsRun()).toEqual([]);
	await open(paragraphs('One'));
	expect(viewsRun()).toEqual(['paragraph']);
	await open(block('heading', '<h2 class="vt-block-heading">Two</h2>'));
	expect(viewsRun()).toEqual(['paragraph', 'heading']);
});

scenario(
	'has loaded nothing heavy that a first screen does without, and each store that is known by name',
	async () => {
		await open(paragraphs('One &amp; two'));
		const HEAVY =
			/^node_modules\/(entities|markdown-it|@react-navigation|react-native-(screens|video|webview)|@react-native-community\/slider)\//;
		expect(modulesRun.map(({ file }) => file).filter((file) => HEAVY.test(file))).toEqual([]);

		const { select } = bundled<{ select: (name: string) => unknown }>('platform/data/src/index.ts');
		const names = [
			'core',
			'core/editor',
			'core/interface',
			'core/preferences',
			'core/reusable-blocks',
			'core/viewport',
		];
		expect(names.filter((name) => !select(name))).toEqual([]);
	},
);

// A browser runs every imported module, so only the phone's bundle shows if one of these modules never runs.
scenario('has run each module that adds a filter or a format by running', async () => {
	await open(paragraphs('One'));
	const { hasFilter } = bundled<{ hasFilter: (hook: string, namespace: string) => boolean }>(
		'packages/hooks/src/index.ts',
	);
	const filters = [
		['blocks.registerBlockType', 'core/device-editor'],
		['blocks.getSaveContent.extraProps', 'core/editor/hooks'],
		['blocks.switchToBlockType.transformedBlock', 'core/gallery/update-third-party-transform-to'],
		['editor.BlockEdit', 'core/editor/hooks'],
		['editor.BlockListBlock', 'core/editor/hooks'],
	] as const;
	expect(filters.filter(([hook, namespace]) => !hasFilter(hook, namespace))).toEqual([]);

	const { formatTypes } = bundled<{ formatTypes: () => readonly { name: string }[] }>(
		'packages/rich-text/src/formats/format-types.ts',
	);
	expect(formatTypes().map(({ name }) => name)).toContain('core/bold');
});

scenario('has drawn title and blocks when it tells the host that it is there', async () => {
	let drawn: unknown[] = [];
	// Reads the texts that React has passed to the views. The views themselves may not have received them
	// yet.
	const given = () => views().flatMap(({ name, props }) => (name === 'Marquet' ? props.text : []));
	host.answer({ editorDidMount: () => (drawn = given()) });
	await open(paragraphs('One'));
	expect(drawn).toMatchObject([{ text: '<p>Title</p>' }, { text: '<p>One</p>' }]);
});

scenario('answers for no post that another has followed', async () => {
	await open(paragraphs('One'));
	const answers: string[] = [];
	host.answer({ provideToNative_Html: (html) => void answers.push(html) });
	mount({ initialData: paragraphs('Two') });
	host.send('requestGetHtml');
	host.answer({ editorDidMount: () => host.send('requestGetHtml') });
	await wait(1500);
	expect(answers).toEqual([paragraphs('Two')]);
});

scenario('asks for each post whether the phone is online', async () => {
	// The connection changes while no post is open, when a host may have nobody to tell of it.
	for (const isConnected of [false, true, false]) {
		host.answer({ requestConnectionStatus: answering(isConnected) });
		await open(paragraphs('One'));
		await wait(500);
		expect(findAll('Network connection lost, working offline')).toHaveLength(isConnected ? 0 : 1);
	}
	host.answer({ requestConnectionStatus: answering(true) });
});

scenario('can hide a keyboard that came before the toolbar', async () => {
	host.answer({ editorDidMount: () => host.send('setFocusOnTitle') });
	await open('');
	find('Hide keyboard');
});

scenario('writes white on a dark phone', async () => {
	await open(
		postOf(
			paragraphs('One'),
			block('preformatted', '<pre class="vt-block-preformatted">Two</pre>'),
		),
	);
	expect([colorOf('One'), colorOf('Two')]).toEqual(['ffffffff', 'ffffffff']);
});

scenario('gives the rich-text view its sizes as numbers', async () => {
	const typography = { fontSize: '1.75rem', lineHeight: '1.8' };
	await open(
		block('paragraph', '<p style="font-size:1.75rem;line-height:1.8">One</p>', {
			style: { typography },
		}),
		{
			rawStyles: JSON.stringify({ color: { text: '#123456', background: '#ffffff' } }),
			rawFeatures: '{}',
		},
	);
	expect(field('One').view.props).toMatchObject({ fontSize: 28, lineHeight: 1.8 });
	expect(colorOf('One')).toBe('ff123456');
});

scenario(
	'gives the rich-text view only what its spec takes, whatever the theme holds',
	async () => {
		const styles = {
			color: { text: '#123456', background: '#ffffff' },
			typography: { fontWeight: 300, fontFamily: { ref: 'styles.elements.link.typography' } },
			elements: { link: { color: { text: { ref: 'styles.color.text' } } } },
		};
		await open(
			block('paragraph', '<p style="font-weight:700">One</p>', {
				style: { typography: { fontWeight: 700 } },
			}),
			{ rawStyles: JSON.stringify(styles), rawFeatures: '{}' },
		);
		expect(field('One').html).toBe('<p>One</p>');
	},
);

scenario('shows every block under a theme with holes and paths in it', async () => {
	allowFault(/Presets without a name or a value are left out: color.palette, typography.fontSizes/);
	const sea = { name: 'Sea', slug: 'sea', color: 'rgb(11, 92, 138)' };
	const large = { name: 'Large', slug: 'large', size: '40px' };
	const ref = 'styles.color.text';
	await open(
		postOf(
			block('paragraph', '<p class="has-sea-color has-text-color has-large-font-size">One</p>', {
				textColor: 'sea',
				fontSize: 'large',
			}),
			block(
				'buttons',
				`<div class="vt-block-buttons">${block('button', '<div class="vt-block-button"><a class="vt-block-button__link vt-element-button">Buy</a></div>')}</div>`,
			),
			block(
				'spacer',
				'<div style="height:var(--vt--preset--spacing--60)" aria-hidden="true" class="vt-block-spacer"></div>',
				{ height: 'var:preset|spacing|60' },
			),
		),
		{
			rawStyles: JSON.stringify({
				color: { text: '#123456', background: '#ffffff' },
				blocks: { 'core/button': { color: { background: { ref } } } },
			}),
			rawFeatures: JSON.stringify({
				color: { palette: { theme: [null, { ...sea, color: 7 }, sea] } },
				// The site's own lists (`custom`) take precedence over the theme's, even if they are empty.
				// The post must still get the theme's sizes.
				typography: { fontSizes: { theme: [null, large], custom: [] } },
				spacing: { spacingSizes: { theme: [{ slug: '60', size: '150px' }], custom: [] } },
			}),
		},
	);
	expect([colorOf('One'), field('One').view.props.fontSize]).toEqual(['ff0b5c8a', 40]);
	expect(colorOf('One', 'placeholderTextColor')).toBe('d40b5c8a');
	field('Buy');
	expect(find(/^Spacer Block/).frame.height).toBeGreaterThan(145);
});

scenario('opens the next post in the colours that the host has named meanwhile', async () => {
	const colors = [];
	for (const isPreferredColorSchemeDark of [false, true]) {
		unmount();
		host.send('preferredColorScheme', { isPreferredColorSchemeDark });
		await open(paragraphs('One'));
		colors.push(colorOf('One'));
	}
	expect(colors[0] === colors[1]).toBe(false);
});
