// What the tests of the workspace share: the site, and functions that act like a user.
import { store as blockEditorStore } from '@veltrane/block-editor/store';
import { store as coreStore } from '@veltrane/core-data';
import { type Registry, dispatch, select } from '@veltrane/data';
import { useRegistry } from '@veltrane/data/react';
import { store as interfaceStore } from '@veltrane/interface';
import { store as noticesStore } from '@veltrane/notices';
import { store as preferencesStore } from '@veltrane/preferences';
import { type ComponentProps, useEffect } from 'react';
import { createRoot } from 'react-dom/client';
import { expect, onTestFinished } from 'vitest';
import { type Locator, page, userEvent } from 'vitest/browser';
import { newPost, text } from '../host/site/rest/records';
import { RestSite, type Route } from '../host/site/rest/site';
import { Workspace } from './workspace';

export const site = new RestSite().connect();

/** Delays the answers to this kind of request until the returned function is called. */
export function delay(pattern: RegExp): () => void {
	const [, answer] = site.routes.find(([route]) => route.source === pattern.source)!;
	let release = () => {};
	const released = new Promise<void>((resolve) => (release = resolve));
	const slow: Route = [pattern, (call) => released.then(() => answer(call))];
	site.routes.unshift(slow);
	onTestFinished(() => void site.routes.splice(site.routes.indexOf(slow), 1));
	return release;
}

/** Adds a draft to the site, and returns its id. */
export function addPost(id: number, fields: object = {}): number {
	site.collections.posts!.push({ ...newPost(id, 'post'), title: text('Tides'), ...fields });
	return id;
}

export const control = (role: string, name: string | RegExp) =>
	page.getByRole(role, { name, exact: true });
export const button = (name: string | RegExp) => control('button', name);

export const notices = () =>
	select(noticesStore)
		.getNotices()
		.map(({ content }) => content);
export const told = (text: string) => expect.poll(notices).toContain(text);
export const forgetNotices = () =>
	['snackbar', 'default'].forEach((type) =>
		dispatch(noticesStore).removeAllNotices(type as 'default'),
	);

/** Presses a control by the keyboard alone. */
export async function press(target: Locator, keys = '{Enter}'): Promise<void> {
	await expect.element(target).toBeVisible();
	target.element().focus();
	await userEvent.keyboard(keys);
}

/**
 * Presses the button that publishes the post, unless it is disabled. Before that, `note` gets the button's
 * label.
 */
export async function publish(note: (label: string) => void): Promise<void> {
	const find = (className: string) => document.querySelector<HTMLElement>(`.${className}`);
	const isOn = (element: HTMLElement | null) => element?.ariaDisabled === 'false';
	// For a draft, the first button opens a panel with checks. The button in this panel publishes the post.
	const opener = find('editor-post-publish-panel__toggle');
	if (opener && !isOn(opener)) return;
	if (opener?.ariaExpanded === 'false') opener.click();
	await expect
		.poll(() => find('editor-post-publish-panel') ?? find('editor-post-publish-button'))
		.not.toBeNull();
	const target = find('editor-post-publish-button');
	if (!target || !isOn(target)) return;
	note(target.innerText);
	target.click();
}

/** Waits until no menu and no dialog lies over the page. */
export const uncovered = () =>
	expect.poll(() => document.querySelector('[role=menu], .components-modal__frame')).toBeNull();

/** Chooses an item of the post's menu "Actions". */
export async function act(name: string): Promise<void> {
	await uncovered();
	await press(button('Actions'));
	await press(control('menuitem', name));
}

/** Closes what may still be open, and forgets the preferences, so that the next post is opened as in a fresh page. */
export async function forget(): Promise<void> {
	for (const dialog of document.querySelectorAll('dialog')) dialog.close();
	dispatch(interfaceStore).closeModal();
	await dispatch(preferencesStore).setPersistenceLayer({ get: () => ({}), set() {} });
	sessionStorage.clear();
}

/**
 * Opens a record of the site in the editor, until `leave` is called or the test ends. Returns the editor's
 * stores.
 */
export async function open(
	id: number | string,
	type?: string,
	props?: Partial<ComponentProps<typeof Workspace>>,
) {
	let registry: Registry | undefined;
	function Stores() {
		const own = useRegistry();
		useEffect(() => void (registry = own), [own]);
		return null;
	}
	await page.viewport(1280, 900);
	const element = document.body.appendChild(document.createElement('div'));
	const root = createRoot(element);
	function leave(): void {
		if (!element.isConnected) return;
		root.unmount();
		element.remove();
		// Removes all unsaved edits, as the editor of the next test would offer to save them.
		for (const { kind, name, key } of select(coreStore).__experimentalGetDirtyEntityRecords()) {
			const fields = Object.keys(select(coreStore).getEntityRecordEdits(kind, name, key) ?? {});
			const none = Object.fromEntries(fields.map((field) => [field, undefined]));
			dispatch(coreStore).editEntityRecord(kind, name, key, none, { undoIgnore: true });
		}
		forgetNotices();
	}
	onTestFinished(leave);
	root.render(
		<Workspace {...props} id={id} type={type}>
			<Stores />
		</Workspace>,
	);
	await expect.element(button('Actions')).toHaveAttribute('aria-disabled', 'false');
	await expect.poll(() => document.querySelector('.is-root-container')).not.toBeNull();
	return { registry: registry!, blocks: registry!.select(blockEditorStore), leave };
}
