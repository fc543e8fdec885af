import {
	type Block,
	parse,
	__unstableSerializeAndClean as serializeAndClean,
} from '@veltrane/blocks';
import {
	type EntityRecord,
	type PrivateSelect,
	encodeRecordKey,
	store as coreStore,
} from '@veltrane/core-data';
import { apiFetch } from '@veltrane/fetch';
import { decodeEntities } from '@veltrane/html';
import { __, sprintf } from '@veltrane/i18n';
import { store as noticesStore } from '@veltrane/notices';
import { addQueryArgs } from '@veltrane/url';
import { unlock } from '../../lock-unlock';
import type { Thunk } from '../../store/actions/thunk';
import { TEMPLATE_ORIGINS, TEMPLATE_POST_TYPE } from '../../store/constants';
import { type ServerError, describeError } from '../../store/save-notices';
import { isTemplateRevertable } from './templates';
import { describeFailures } from './failures';

const SNACKBAR = { type: 'snackbar' } as const;
const REVERTED_NOTICE_ID = 'edit-site-template-reverted';

/**
 * Saves a new template and gives it to the open post. Resolves to the template, or to undefined if the site
 * refuses it.
 */
export const createTemplate =
	(template: EntityRecord): Thunk<Promise<EntityRecord | undefined>> =>
	async ({ select, dispatch, registry }) => {
		const { saveEntityRecord, editEntityRecord } = registry.dispatch(coreStore);
		const { createErrorNotice, createSuccessNotice } = registry.dispatch(noticesStore);
		// The post is noted before the request, as another one may be open when the site answers.
		const post = ['postType', select.getCurrentPostType()!, select.getCurrentPostId()!] as const;
		let failure: ServerError | undefined;
		const saved = await saveEntityRecord('postType', TEMPLATE_POST_TYPE, template, {
			throwOnError: true,
		}).catch((error: ServerError) => void (failure = error));
		if (!saved?.slug) {
			const text = describeError(failure, __('An error occurred while creating the template.'));
			createErrorNotice(text, SNACKBAR);
			return undefined;
		}
		editEntityRecord(...post, { template: saved.slug });
		const goBack = () =>
			dispatch.setRenderingMode(select.getEditorSettings().defaultRenderingMode ?? 'post-only');
		createSuccessNotice(__("Custom template created. You're in template mode now."), {
			...SNACKBAR,
			actions: [{ label: __('Go back'), onClick: goBack }],
		});
		return saved;
	};

/**
 * Resets a changed template to the version in its theme. This is an edit, which the caller still has to save.
 * Resolves to whether the reset worked. If not, a notice tells the user.
 */
export const revertTemplate =
	(template?: EntityRecord, { allowUndo = true } = {}): Thunk<Promise<boolean>> =>
	async ({ registry }) => {
		const notices = registry.dispatch(noticesStore);
		const fail = (message: string) => {
			notices.createErrorNotice(message, SNACKBAR);
			return false;
		};
		notices.removeNotice(REVERTED_NOTICE_ID);
		if (!template || !isTemplateRevertable(template)) {
			return fail(__('This template is not revertable.'));
		}
		const { type, id } = template;
		try {
			const config = registry.select(coreStore).getEntityConfig('postType', type);
			const query = { context: 'edit', source: TEMPLATE_ORIGINS.theme };
			const original =
				config &&
				(await apiFetch<EntityRecord | undefined>({
					path: addQueryArgs(`${config.baseURL}/${encodeRecordKey(id)}`, query),
				}));
			if (!original) {
				return fail(__('The editor has encountered an unexpected error. Please reload.'));
			}

			const content = ({ blocks = [] }: EntityRecord) => serializeAndClean(blocks);
			const edit = (blocks: readonly Block[], source: string, undoIgnore = false) =>
				registry
					.dispatch(coreStore)
					.editEntityRecord('postType', type, id, { content, blocks, source }, { undoIgnore });
			// Undo has to restore the present blocks. But a template that wasn't edited yet has no blocks
			// among its edits, so they are added there first.
			await registry.resolveSelect(coreStore).getEntityRecord('postType', type, id);
			const custom = unlock<PrivateSelect>(registry.select(coreStore)).getEntityBlocks(
				'postType',
				type,
				id,
			);
			const ofTheme = parse(original.content.raw);
			edit(custom, TEMPLATE_ORIGINS.custom, true);
			edit(ofTheme, TEMPLATE_ORIGINS.theme);

			if (allowUndo) {
				notices.createSuccessNotice(__('Template reset.'), {
					...SNACKBAR,
					id: REVERTED_NOTICE_ID,
					actions: [{ label: __('Undo'), onClick: () => edit(custom, TEMPLATE_ORIGINS.custom) }],
				});
			}
			return true;
		} catch (error) {
			return fail(
				describeError(error as ServerError, __('Template revert failed. Please reload.')),
			);
		}
	};

function describeDeletion([first, second]: readonly EntityRecord[]): string {
	if (!first || second) {
		return __('Items deleted.');
	}
	const title: string = typeof first.title === 'string' ? first.title : first.title?.rendered;
	/* translators: %s: the title of a template or of a part of one. */
	return sprintf(__('"%s" deleted.'), decodeEntities(title ?? '') || __('(no title)'));
}

/** Deletes templates or template parts permanently, all at once. One notice tells the user about the result. */
export const removeTemplates =
	(items: readonly EntityRecord[]): Thunk<Promise<void>> =>
	async ({ registry }) => {
		const { deleteEntityRecord } = registry.dispatch(coreStore);
		const { createErrorNotice, createSuccessNotice } = registry.dispatch(noticesStore);
		const results = await Promise.allSettled(
			items.map(({ type, id }) =>
				deleteEntityRecord('postType', type, id, { force: true }, { throwOnError: true }),
			),
		);
		const failure = describeFailures(results, {
			one: __('An error occurred while deleting the item.'),
			several: __('An error occurred while deleting the items.'),
			/* translators: %s: an error message. */
			withMessage: __('An error occurred while deleting the items: %s'),
			/* translators: %s: a list of error messages. */
			withMessages: __('Some errors occurred while deleting the items: %s'),
		});
		if (failure) {
			createErrorNotice(failure, SNACKBAR);
		} else {
			const id = 'editor-template-deleted-success';
			createSuccessNotice(describeDeletion(items), { ...SNACKBAR, id });
		}
	};
