import { BlockList, InnerBlocks } from '@veltrane/block-editor';
import { GlobalStylesContext } from '@veltrane/block-editor/browser';
import { globalStylesDataKey, store as blockEditorStore } from '@veltrane/block-editor/store';
import { getBlockType, registerBlockType, store as blocksStore } from '@veltrane/blocks';
import { SlotFillProvider } from '@veltrane/components';
import { type EntityRecord, type PrivateDispatch, store as coreStore } from '@veltrane/core-data';
import { useEntityBlockEditor } from '@veltrane/core-data/react';
import { type Registry, createRegistry, defaultRegistry, select } from '@veltrane/data';
import { RegistryProvider, useRegistry } from '@veltrane/data/react';
import { store as interfaceStore } from '@veltrane/interface';
import { store as noticesStore } from '@veltrane/notices';
import { store as preferencesStore } from '@veltrane/preferences';
import { RestSite } from '@veltrane/preview/rest-site';
import { mountEditor } from '@veltrane/preview/testing/mount-editor';
import { useContext } from 'react';
import { createRoot } from 'react-dom/client';
import { expect, onTestFinished, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import {
	EditorKeyboardShortcutsRegister,
	EditorProvider,
	type EditorProviderProps,
	type GlobalStyles,
	store as editorStore,
	GlobalStylesProvider,
} from '..';
import { unlock } from '../../lock-unlock';

function PostContent() {
	const [blocks, onInput, onChange] = useEntityBlockEditor('postType', 'post');
	return <InnerBlocks value={blocks} onInput={onInput} onChange={onChange} />;
}

async function writeAfter(text: string) {
	await page.getByText(text).click();
	await userEvent.keyboard('{End}');
}

async function open(
	props: Partial<EditorProviderProps> = {},
	type = 'post',
	id = 101,
	refused?: RegExp,
) {
	// The phone's editor is mounted for a moment, as it registers the block types and installs a host for the
	// rich-text view.
	const phone = await mountEditor();
	await expect.element(page.getByTestId('post-title')).toBeVisible();
	phone.close();
	if (!getBlockType('core/post-content')) {
		registerBlockType('core/post-content', {
			title: 'Content',
			edit: PostContent,
			save: () => null,
		});
	}
	// On a small machine, all tests run in one tab, which keeps what other tests have written in the same post.
	sessionStorage.clear();
	const site = new RestSite().connect();
	if (refused) site.refuse(refused);
	const stores = [coreStore, noticesStore, preferencesStore, interfaceStore];
	const outer = createRegistry(stores, defaultRegistry);
	const { getEntityRecord } = outer.resolveSelect(coreStore);
	const post = (await getEntityRecord('postType', type, id))!;
	const template = (await getEntityRecord('postType', 'vt_template', 'plain//single'))!;

	const inside: { registry?: Registry; styles?: GlobalStyles } = {};
	function Probe() {
		Object.assign(inside, { registry: useRegistry(), styles: useContext(GlobalStylesContext) });
		return <input aria-label="Probe" />;
	}
	const element = document.body.appendChild(document.createElement('div'));
	element.style.cssText = 'position:fixed;inset:0;display:flex;flex-direction:column';
	const root = createRoot(element);
	const draw = (shown: EntityRecord) =>
		root.render(
			<RegistryProvider value={outer}>
				<SlotFillProvider>
					<EditorProvider post={shown} settings={{}} __unstableTemplate={template} {...props}>
						<GlobalStylesProvider>
							<Probe />
						</GlobalStylesProvider>
						<EditorKeyboardShortcutsRegister />
						<BlockList />
					</EditorProvider>
				</SlotFillProvider>
			</RegistryProvider>,
		);
	draw(post);
	onTestFinished(() => {
		root.unmount();
		element.remove();
	});
	await expect.poll(() => inside.registry).toBeDefined();
	const registry = inside.registry!;
	return {
		site,
		registry,
		leave: () => root.unmount(),
		goTo: async (next: number) => draw((await getEntityRecord('postType', type, next))!),
		styles: () => inside.styles!,
		blocks: registry.select(blockEditorStore),
		editor: registry.dispatch(editorStore),
		told: () =>
			registry
				.select(noticesStore)
				.getNotices()
				.map(({ content }) => content),
		dirty: () =>
			registry
				.select(coreStore)
				.__experimentalGetDirtyEntityRecords()
				.map(({ key }) => key),
	};
}

test('a post is written inside its locked template and saved by keys, also after a refusal', async () => {
	const { site, blocks, told, dirty } = await open({
		settings: { defaultRenderingMode: 'template-locked' },
	});
	await expect.element(page.getByText('The Harbour Journal')).toBeVisible();
	await writeAfter('The boats are still.');
	const [heading, content] = blocks.getBlockOrder();
	expect([heading, content].map((id) => blocks.getBlockEditingMode(id))).toEqual([
		'disabled',
		'contentOnly',
	]);
	expect(unlock<{ sectionRootClientId?: string }>(blocks.getSettings()).sectionRootClientId).toBe(
		content,
	);
	expect(dirty()).toEqual([]);

	await userEvent.keyboard(' So are we.');
	await expect.poll(dirty).toEqual([101]);
	const allow = site.refuse(/^PUT/);
	await userEvent.keyboard('{Control>}s{/Control}');
	await expect.poll(told).toEqual(['Updating failed. You may not do that.']);
	allow();
	await userEvent.keyboard('{Control>}s{/Control}');
	await expect.poll(told).toEqual(['Draft saved.']);
	expect(site.find('posts', 101)?.content).toMatchObject({
		raw: '<!-- vt:paragraph -->\n<p>The boats are still. So are we.</p>\n<!-- /vt:paragraph -->',
	});
	expect(dirty()).toEqual([]);
	// The phone's store, which is in the default registry, has no open post.
	expect(select(editorStore).getCurrentPostId()).toBeNull();
});

test.each<[string, (page: Awaited<ReturnType<typeof open>>) => unknown]>([
	['left', ({ leave }) => leave()],
	['followed by a published one', ({ goTo }) => goTo(102)],
])(
	'a post that is %s before its file has arrived is not published without that',
	async (_how, go) => {
		const opened = await open();
		const { site, blocks, editor, told } = opened;
		await expect.element(page.getByText('The boats are still.')).toBeVisible();
		let arrive = () => {};
		blocks.getSettings().holdPost!(new Promise<void>((resolve) => (arrive = resolve)));
		const publishing = editor.savePost({ status: 'publish' });
		await go(opened);
		await expect.poll(told).toContain('Publishing failed.');
		arrive();
		await publishing;
		expect(site.find('posts', 101)?.status).toBe('draft');
		expect(told()).toEqual([
			'Publishing failed.',
			'The post was left before all files had arrived.',
		]);
	},
);

test('undo takes nothing back in the post that was shown before', async () => {
	const { registry, editor, goTo } = await open();
	const { getCurrentPostId, hasEditorUndo } = registry.select(editorStore);
	editor.editPost({ title: 'Mine' });
	expect(hasEditorUndo()).toBe(true);
	await goTo(102);
	await expect.poll(getCurrentPostId).toBe(102);
	expect(hasEditorUndo()).toBe(false);
});

test('a save that fails once its editor is gone names its post', async () => {
	const { site, editor, leave, told } = await open();
	site.refuse(/^PUT/);
	editor.editPost({ title: 'Mine' });
	const saving = editor.savePost();
	leave();
	await saving;
	expect(told()).toEqual(['Mine: Updating failed. You may not do that.']);
});

test('the rendering mode says whose blocks are edited', async () => {
	const { editor, blocks, told, dirty } = await open({
		settings: { autosave: { editLink: '/old' } },
	});
	await expect.element(page.getByText('The boats are still.')).toBeVisible();
	expect(page.getByText('The Harbour Journal').query()).toBeNull();
	expect(told()).toEqual([expect.stringMatching(/^There is an autosave/)]);

	editor.setRenderingMode('template-locked');
	await expect.poll(() => blocks.getBlockEditingMode('')).toBe('disabled');
	editor.setRenderingMode('all');
	await expect.poll(() => blocks.getBlockEditingMode('')).toBe('default');
	expect(dirty()).toEqual([]);
	await writeAfter('The Harbour Journal');
	await userEvent.keyboard('!');
	await expect.poll(dirty).toEqual(['plain//single']);
	await userEvent.keyboard('{Control>}z{/Control}');
	await expect.element(page.getByText('The Harbour Journal', { exact: true })).toBeVisible();
});

test('a menu is shown through one block, whose changes reach no record', async () => {
	const { registry, blocks, dirty } = await open({}, 'vt_navigation', 301);
	await expect
		.poll(() => blocks.getBlockOrder().map((id) => blocks.getBlockEditingMode(id)))
		.toEqual(['contentOnly']);
	expect(blocks.getSettings().templateLock).toBe('insert');
	registry.dispatch(blockEditorStore).updateBlockAttributes(blocks.getBlockOrder()[0]!, { ref: 1 });
	expect(dirty()).toEqual([]);
});

test("the user's styles lie over the theme's, and become styles of their block types", async () => {
	const { registry, styles, blocks, dirty } = await open();
	const calm = { blockTypes: ['core/paragraph'], color: { text: 'gray' } };
	styles().setUserConfig((config) => ({
		...config,
		styles: { spacing: {}, typography: { fontSize: '18px' }, blocks: { variations: { calm } } },
	}));
	await expect
		.poll(() => Reflect.get(blocks.getSettings(), globalStylesDataKey))
		.toEqual({
			typography: { lineHeight: '1.6', fontSize: '18px' },
			blocks: { variations: { calm }, 'core/paragraph': { variations: { calm } } },
		});
	expect(registry.select(blocksStore).getBlockStyles('core/paragraph')).toEqual([
		{ name: 'calm', label: 'calm' },
	]);
	expect(dirty()).toEqual([401]);
});

test.each([/^GET .*global-styles.themes/, /^GET .*themes\?/])(
	'what is written is shown without the look of a theme that is not told: %s',
	async (refused) => {
		const { site, styles, registry } = await open({}, 'post', 101, refused);
		const asked = () => site.log.filter((line) => refused.test(line)).length;
		expect(asked()).toBe(1);
		expect(styles().merged).toEqual({});

		await page.getByLabelText('Probe').fill('Words');
		unlock<PrivateDispatch>(registry.dispatch(coreStore)).forgetFailures();
		await expect.poll(asked).toBeGreaterThan(1);
		await expect.element(page.getByLabelText('Probe')).toHaveValue('Words');
	},
);

test('keys open the list view and the sidebar, and change the mode where there are two', async () => {
	const { registry, editor, dirty } = await open();
	const { getEditorMode, isListViewOpened } = registry.select(editorStore);
	const area = () => registry.select(interfaceStore).getActiveComplementaryArea('core');
	const access = (key: string) => userEvent.keyboard(`{Shift>}{Alt>}${key}{/Alt}{/Shift}`);
	const toggleMode = () => userEvent.keyboard('{Control>}{Shift>}{Alt>}m{/Alt}{/Shift}{/Control}');
	await access('o');
	await access('i');
	expect([isListViewOpened(), area()]).toEqual([true, 'edit-post/document']);
	await access('i');
	expect(area()).toBeNull();
	await writeAfter('The boats are still.');
	await access('i');
	expect(area()).toBe('edit-post/block');

	await toggleMode();
	expect(getEditorMode()).toBe('visual');
	editor.updateEditorSettings({ codeEditingEnabled: true });
	await toggleMode();
	await expect.poll(getEditorMode).toBe('text');
	// The page still shows the post's blocks in text mode, and editing them changes the post.
	await writeAfter('The boats are still.');
	await userEvent.keyboard(' So are we.');
	await expect.poll(dirty).toEqual([101]);
	editor.undo();
	await expect.element(page.getByText('So are we.')).not.toBeInTheDocument();
	editor.updateEditorSettings({ richEditingEnabled: false });
	await toggleMode();
	expect(getEditorMode()).toBe('text');
});
