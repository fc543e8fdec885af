import type { Registry } from '@veltrane/data';
import { store as editorStore } from '@veltrane/editor/store';
import { apiFetch } from '@veltrane/fetch';

/** What the scripts of a page with such boxes have put there. */
const page = globalThis as {
	_vtMetaBoxUrl?: string;
	postboxes?: { page?: string; add_postbox_toggles: (postType: string) => void };
	classicEditor?: { triggerSave: () => void };
};

/** The first such element outside the post, whose blocks and texts may have any class. */
const find = (selector: string): Element | null =>
	document.querySelector(`${selector}:not(.editor-styles-wrapper *)`);

/** Where a location's boxes stand: in the editor once it shows them, in the page before. */
function getMetaBoxContainer(location: string): Element | null {
	const name = CSS.escape(location);
	return (
		find(`.edit-post-meta-boxes-area.is-${name} .metabox-location-${name}`) ??
		find(`#metaboxes .metabox-location-${name}`)
	);
}

/** The site takes what is missing from the form as switched off, so these come along from the post. */
const POST_FIELDS = {
	comment_status: 'comment_status',
	ping_status: 'ping_status',
	sticky: 'sticky',
	post_author: 'author',
};

function collectForms(registry: Registry, locations: readonly string[]): FormData {
	const body = new FormData();
	const places = [find('.metabox-base-form'), ...locations.map(getMetaBoxContainer)];
	for (const place of places) {
		const form = place instanceof HTMLFormElement ? place : place?.querySelector('form');
		new FormData(form ?? undefined).forEach((value, name) => body.append(name, value));
	}
	const post = registry.select(editorStore).getCurrentPost();
	for (const [name, field] of Object.entries(POST_FIELDS)) {
		if (post[field]) {
			body.append(name, post[field]);
		}
	}
	return body;
}

/** Sends the forms of the boxes in these locations to the site, as one. */
export async function sendForms(registry: Registry, locations: readonly string[]): Promise<void> {
	page.classicEditor?.triggerSave();
	const body = collectForms(registry, locations);
	await apiFetch({ url: page._vtMetaBoxUrl, method: 'POST', body, parse: false });
}

/** Has the page's script let the boxes fold, unless it does so for this type of post already. */
export function addToggles(postType: string): void {
	if (page.postboxes?.page !== postType) {
		page.postboxes?.add_postbox_toggles(postType);
	}
}
