import { speak } from '@veltrane/a11y';
import { store as coreStore } from '@veltrane/core-data';
import { EMPTY_ARRAY } from '@veltrane/data';
import { useRegistry } from '@veltrane/data/react';
import { _x, sprintf } from '@veltrane/i18n';
import { store as noticesStore } from '@veltrane/notices';
import { unlock } from '../../../lock-unlock';
import { type PrivateSelect, store } from '../../store';
import { useAttribute, useEditor, useEditorActions, useRight } from '../basics/use-editor';
import type { Term } from './terms';

/* translators: %s: what one term of a taxonomy is called. */
export const describeAdded = (singular: string): string =>
	sprintf(_x('%s added', 'term'), singular);

export const announceAdded = (singular: string): void =>
	speak(describeAdded(singular), 'assertive');

/** Returns a taxonomy, the ids of the post's terms in it, and what the user may do with them. */
export function useTaxonomy(slug: string) {
	const registry = useRegistry();
	const { holdPost } = useEditorActions();
	const taxonomy = useEditor((_editor, site) => site.getTaxonomy(slug));
	const field: string = taxonomy?.rest_base ?? '';
	const type = useEditor((editor) => editor.getCurrentPostType())!;
	const id = useEditor((editor) => editor.getCurrentPostId())!;
	return {
		taxonomy,
		canCreate: useRight(`create-${field}`),
		canAssign: useRight(`assign-${field}`),
		ids: (useAttribute(field) ?? EMPTY_ARRAY) as readonly number[],
		/**
		 * Changes the current ids, which may differ from `ids` when a late response arrives. The post gets its
		 * term even if another one is open by then, as its save can be waiting for the term.
		 */
		change(update: (ids: readonly number[]) => readonly number[]): void {
			const record = ['postType', type, id] as const;
			const post = registry.select(coreStore).getEditedEntityRecord(...record) || undefined;
			const before: readonly number[] = post?.[field] ?? [];
			const ids = [...new Set(update(before))];
			// The same ids in a new list would make an undo step.
			if (ids.join() === before.join()) return;
			// Undo must not change a post that isn't shown.
			const undoIgnore = !unlock<PrivateSelect>(registry.select(store)).isPostOpen({ type, id });
			registry.dispatch(coreStore).editEntityRecord(...record, { [field]: ids }, { undoIgnore });
		},
		create: (term: Omit<Term, 'id'>) =>
			registry
				.dispatch(coreStore)
				.saveEntityRecord('taxonomy', slug, term, { throwOnError: true }) as Promise<Term>,
		/**
		 * Delays the saving of the post until the work is complete, because the post needs its result. If the
		 * work fails, a notice tells why.
		 */
		async complete(work: Promise<void>): Promise<void> {
			holdPost(work);
			try {
				await work;
			} catch (error) {
				registry
					.dispatch(noticesStore)
					.createErrorNotice((error as Error).message, { type: 'snackbar' });
			}
		},
	};
}
