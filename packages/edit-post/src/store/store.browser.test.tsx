import { store as blockEditorStore } from '@veltrane/block-editor/store';
import { store as coreStore } from '@veltrane/core-data';
import { createRegistry, defaultRegistry } from '@veltrane/data';
import { store as editorStore } from '@veltrane/editor/browser';
import { addAction, removeAction, removeFilter } from '@veltrane/hooks';
import { store as interfaceStore } from '@veltrane/interface';
import { store as preferencesStore } from '@veltrane/preferences';
import { RestSite } from '@veltrane/preview/rest-site';
import { expect, onTestFinished, test, vi } from 'vitest';
import { store } from '.';

async function open(type = 'post', id = 102) {
	const site = new RestSite().connect();
	const stores = [
		coreStore,
		blockEditorStore,
		editorStore,
		interfaceStore,
		preferencesStore,
		store,
	];
	const registry = createRegistry(stores, defaultRegistry);
	const editor = registry.dispatch(editorStore);
	editor.setupEditor(
		(await registry.resolveSelect(coreStore).getEntityRecord('postType', type, id))!,
	);
	return { site, editor, select: registry.select(store), dispatch: registry.dispatch(store) };
}

test('boxes keep their places, and their forms go to the site with each save but no autosave', async () => {
	const earlier = await open('page', 105);
	earlier.dispatch.setAvailableMetaBoxesPerLocation({ side: [{ id: 'a' }] });
	earlier.dispatch.initializeMetaBoxes();
	const { site, editor, select, dispatch } = await open();
	const forms = document.body.appendChild(document.createElement('div'));
	// The post comes before the real forms and contains elements with the same classes.
	forms.innerHTML = `<div class="editor-styles-wrapper"><form class="metabox-base-form"></form>
			<p class="edit-post-meta-boxes-area is-side"><b class="metabox-location-side"></b></p></div>
		<form class="metabox-base-form"><input name="nonce" value="n"></form>
		<div id="metaboxes"><form class="metabox-location-side"><input name="mood" value="calm"></form></div>`;
	vi.stubGlobal('_vtMetaBoxUrl', '/boxes');
	onTestFinished(() => {
		forms.remove();
		vi.unstubAllGlobals();
		removeFilter('editor.__unstableSavePost', 'core/edit-post/save-metaboxes');
	});
	const sent: string[] = [];
	site.routes.unshift([
		/^POST \/boxes$/,
		({ body }) => sent.push([...(body as FormData)].join(' ')),
	]);

	dispatch.setAvailableMetaBoxesPerLocation({ side: [{ id: 'a' }, { id: 'b' }], normal: [] });
	dispatch.setAvailableMetaBoxesPerLocation({ side: [{ id: 'a', title: 'Mood' }] });
	expect(select.getAllMetaBoxes()).toEqual([{ id: 'a', title: 'Mood' }, { id: 'b' }]);
	expect(select.getActiveMetaBoxLocations()).toEqual(['side']);
	editor.removeEditorPanel('meta-box-a');
	expect(select.isMetaBoxLocationVisible('side')).toBe(true);
	editor.toggleEditorPanelEnabled('meta-box-b');
	expect(select.isMetaBoxLocationVisible('side')).toBe(false);

	dispatch.initializeMetaBoxes();
	dispatch.initializeMetaBoxes();
	await editor.autosave();
	await editor.savePost();
	expect(sent).toEqual(['nonce,n mood,calm post_author,1']);

	site.refuse(/boxes/);
	const sending = dispatch.requestMetaBoxUpdates();
	expect(select.isSavingMetaBoxes()).toBe(true);
	await sending;
	expect(select.isSavingMetaBoxes()).toBe(false);
});

test.each([
	['post', 102, {}, 0, 'plain//single'],
	['page', 105, {}, 0, 'plain//page'],
	['page', 105, { template: 'single' }, 0, 'plain//single'],
	['page', 105, { template: 'single' }, 105, 'plain//index'],
])('finds the template of the %s %i with %j', async (type, id, edits, pageForPosts, template) => {
	const { site, editor, select } = await open(type, id);
	site.settings.page_for_posts = pageForPosts;
	editor.editPost(edits);
	await expect.poll(() => select.getEditedPostTemplate()?.id).toBe(template);
});

test('former names lead to the stores that have taken them over, and say so', async () => {
	const { select, dispatch } = await open();
	const told: string[] = [];
	addAction('deprecated', 'test', (_feature, _options, message: string) => told.push(message));
	onTestFinished(() => void removeAction('deprecated', 'test'));
	dispatch.openModal('help');
	dispatch.__experimentalSetPreviewDeviceType('Tablet');
	dispatch.setIsInserterOpened({ insertionIndex: 1 });
	dispatch.toggleEditorPanelOpened('tags');
	dispatch.toggleEditorPanelEnabled('tags');
	expect([
		select.isModalActive('help'),
		select.__experimentalGetPreviewDeviceType(),
		select.__experimentalGetInsertionPoint(),
		select.getPreference('panels'),
		select.getPreference('editorMode', 'visual'),
	]).toEqual([
		true,
		'Tablet',
		{ insertionIndex: 1 },
		{ tags: { enabled: false, opened: true } },
		'visual',
	]);
	expect(told).toContain(
		"dispatch( 'core/edit-post' ).setIsInserterOpened is deprecated since version 6.5. Please use dispatch( 'core/editor').setIsInserterOpened instead.",
	);
});
