// The requests that the actions send to the site. Each function tells the user the result, and resolves to
// whether everything has worked.
import { type EntityRecord, store as coreStore } from '@veltrane/core-data';
import type { Registry } from '@veltrane/data';
import { __, sprintf } from '@veltrane/i18n';
import { store as noticesStore } from '@veltrane/notices';
import { unlock } from '../../../lock-unlock';
import { TEMPLATE_PART_POST_TYPE, TEMPLATE_POST_TYPE } from '../../../store/constants';
import { type ServerError, describeError } from '../../../store/save-notices';
import { type PrivateDispatch, type PrivateSelect, store } from '../../store';
import { type FailureTexts, describeFailures } from '../../store/failures';
import { type Items, getCopiedFields, getItemTitle } from './items';

const THROW = { throwOnError: true };

/** Returns the options for a save of an item that may be open in the editor, with texts that aren't saved. */
const spareOthers = (registry: Registry, item: EntityRecord) => ({
	...THROW,
	sparesOthers: true,
	keepsBlocks: () => unlock<PrivateSelect>(registry.select(store)).hasUploads(item),
});

export function tellSuccess(registry: Registry, text: string, id?: string): true {
	registry
		.dispatch(noticesStore)
		.createSuccessNotice(text, { type: 'snackbar', ...(id && { id }) });
	return true;
}

/** Shows the reason that the site gives for refusing a request, or the fallback if it gives none. */
export function tellFailure(registry: Registry, error: unknown, fallback: string): false {
	registry
		.dispatch(noticesStore)
		.createErrorNotice(describeError(error as ServerError, fallback), { type: 'snackbar' });
	return false;
}

async function requestEach(
	registry: Registry,
	items: Items,
	request: (item: EntityRecord) => Promise<unknown>,
	texts: { id: string; done: string; failed: FailureTexts },
): Promise<boolean> {
	const failure = describeFailures(await Promise.allSettled(items.map(request)), texts.failed);
	return failure
		? tellFailure(registry, undefined, failure)
		: tellSuccess(registry, texts.done, texts.id);
}

/** Returns the text for one item with its title, or the text for several items with their number. */
const describe = (items: Items, one: string, posts: string, pages = posts) =>
	items.length === 1
		? sprintf(one, getItemTitle(items[0]))
		: sprintf(items[0].type === 'page' ? pages : posts, items.length);

export const trash = (registry: Registry, items: Items) =>
	requestEach(registry, items, unlock<PrivateDispatch>(registry.dispatch(store)).moveToTrash, {
		id: 'move-to-trash-action',
		done: describe(
			items,
			__('"%s" moved to trash.'),
			__('%s items move to trash.'),
			__('%s items moved to trash.'),
		),
		failed: {
			one: __('An error occurred while moving to trash the item.'),
			several: __('An error occurred while moving to trash the items.'),
			withMessage: __('An error occurred while moving to trash the item: %s'),
			withMessages: __('Some errors occurred while moving to trash the items: %s'),
		},
	});

export const deleteForGood = (registry: Registry, items: Items) =>
	requestEach(
		registry,
		items,
		({ type, id }) =>
			registry.dispatch(coreStore).deleteEntityRecord('postType', type, id, { force: true }, THROW),
		{
			id: 'permanently-delete-post-action',
			done: describe(
				items,
				__('"%s" permanently deleted.'),
				__('The posts were permanently deleted.'),
			),
			failed: {
				one: __('An error occurred while permanently deleting the post.'),
				several: __('An error occurred while permanently deleting the posts.'),
				withMessage: __('An error occurred while permanently deleting the posts: %s'),
				withMessages: __('Some errors occurred while permanently deleting the posts: %s'),
			},
		},
	);

export function restore(registry: Registry, items: Items): Promise<boolean> {
	const { editEntityRecord, saveEditedEntityRecord } = registry.dispatch(coreStore);
	async function restoreOne(item: EntityRecord) {
		const { type, id } = item;
		editEntityRecord('postType', type, id, { status: 'draft' }, { undoIgnore: true });
		await saveEditedEntityRecord('postType', type, id, spareOthers(registry, item));
	}
	return requestEach(registry, items, restoreOne, {
		id: 'restore-post-action',
		done: describe(
			items,
			__('"%s" has been restored.'),
			__('%d posts have been restored.'),
			__('%d pages have been restored.'),
		),
		failed: {
			one: __('An error occurred while restoring the post.'),
			several: __('An error occurred while restoring the posts.'),
			withMessage: __('An error occurred while restoring the posts: %s'),
			withMessages: __('Some errors occurred while restoring the posts: %s'),
		},
	});
}

export const remove = (registry: Registry, items: Items) =>
	unlock<PrivateDispatch>(registry.dispatch(store)).removeTemplates(items);

/**
 * Reverts a template, and resolves to whether that was possible. If the site refuses to save the change, the
 * template gets its previous content back.
 */
async function resetOne(registry: Registry, item: EntityRecord): Promise<boolean> {
	const record = ['postType', item.type, item.id] as const;
	const { editEntityRecord, saveEditedEntityRecord } = registry.dispatch(coreStore);
	const { content, blocks, source } =
		registry.select(coreStore).getEditedEntityRecord(...record) || item;
	const editor = unlock<PrivateDispatch>(registry.dispatch(store));
	if (!(await editor.revertTemplate(item, { allowUndo: false }))) return false;
	try {
		await saveEditedEntityRecord(...record, THROW);
		return true;
	} catch (error) {
		editEntityRecord(...record, { content, blocks, source }, { undoIgnore: true });
		throw error;
	}
}

/** Restores templates or template parts to the version of the theme. */
export async function reset(registry: Registry, items: Items): Promise<unknown> {
	if (items[0].type === TEMPLATE_PART_POST_TYPE) return remove(registry, items);
	try {
		for (const item of items.filter(({ type }) => type === TEMPLATE_POST_TYPE)) {
			if (!(await resetOne(registry, item))) return false;
		}
		return tellSuccess(
			registry,
			describe(items, __('"%s" reset.'), __('%s items reset.')),
			'revert-template-action',
		);
	} catch (error) {
		return tellFailure(
			registry,
			error,
			items.length === 1
				? __('An error occurred while reverting the template.')
				: __('An error occurred while reverting the templates.'),
		);
	}
}

export async function rename(
	registry: Registry,
	item: EntityRecord,
	title: string,
): Promise<boolean> {
	const record = ['postType', item.type, item.id] as const;
	const core = registry.dispatch(coreStore);
	try {
		core.editEntityRecord(...record, { title });
		// Saves only the title, because other changes may not be ready for the site's readers.
		const options = spareOthers(registry, item);
		await core.__experimentalSaveSpecifiedEntityEdits(...record, ['title'], options);
		return tellSuccess(registry, __('Name updated'));
	} catch (error) {
		return tellFailure(registry, error, __('An error occurred while updating the name'));
	}
}

/** Copies a post to a new draft, and resolves to that draft, or to false if the site refuses. */
export async function duplicate(
	registry: Registry,
	item: EntityRecord,
	title: string,
): Promise<EntityRecord | false> {
	try {
		const draft = {
			status: 'draft',
			title,
			slug: title || __('No title'),
			...getCopiedFields(item),
		};
		const copy = (await registry
			.dispatch(coreStore)
			.saveEntityRecord('postType', item.type, draft, THROW))!;
		tellSuccess(
			registry,
			sprintf(
				__('"%s" successfully created.'),
				getItemTitle(copy.title?.rendered ? copy : { title }),
			),
			'duplicate-post-action',
		);
		return copy;
	} catch (error) {
		return tellFailure(registry, error, __('An error occurred while duplicating the page.'));
	}
}
