import type { Registry } from '@veltrane/data';
import { store as editorStore } from '@veltrane/editor/store';
import { apiFetch } from '@veltrane/fetch';

/** The variables that the scripts of a site's page define if the page has meta boxes. */
const page = globalThis as {
	_vtMetaBoxUrl?: string;
	postboxes?: { page?: string; add_postbox_toggles: (postType: string) => void };
	classicEditor?: { triggerSave: () => void };
};

/** Returns the first matching element outside the post. Blocks and texts in the post may have any class. */
const find = (selector: string): Element | null =>
	document.querySelector(`${selector}:not(.editor-styles-wrapper *)`);

/**
 * Returns the element with a location's boxes: in the editor if it shows them already, otherwise in the page.
 */
function getMetaBoxContainer(location: string): Element | null {
	const name = CSS.escape(location);
	return (
		find(`.edit-post-meta-boxes-area.is-${name} .metabox-location-${name}`) ??
		find(`#metaboxes .metabox-location-${name}`)
	);
}

/**
 * Fields of the post that are sent together with the forms, because the site takes a missing field for a
 * setting that is switched off.
 */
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

/** Sends the forms of the boxes in these locations to the site, in one request. */
export async function sendForms(registry: Registry, locations: readonly string[]): Promise<void> {
	page.classicEditor?.triggerSave();
	const body = collectForms(registry, locations);
	await apiFetch({ url: page._vtMetaBoxUrl, method: 'POST', body, parse: false });
}

/** Lets the page's script make the boxes collapsible, unless it has already done so for this post type. */
export function addToggles(postType: string): void {
	if (page.postboxes?.page !== postType) {
		page.postboxes?.add_postbox_toggles(postType);
	}
}
