import { store as noticesStore } from '@veltrane/notices';
import { store as preferencesStore } from '@veltrane/preferences';
import { getNotificationArgumentsForSaveFail } from '../save-notices';
import type { Action, PendingWork, PostId } from '../state';
import type { Thunk } from './thunk';

/**
 * Has the post wait for work that ends with a change of it. Whoever reads the post gets it with that, and
 * the browser can ask before the page goes.
 */
export const holdPost =
	(work: Promise<unknown>, { isUpload = false } = {}): Thunk =>
	({ select, dispatch, registry }) => {
		const entry: PendingWork = { isUpload };
		dispatch<Action>({ type: 'BEGIN_PENDING_WORK', work: entry });
		const end = () => void dispatch<Action>({ type: 'END_PENDING_WORK', work: entry });
		work.then(end, () => {
			const post = select.getCurrentPost();
			const edits = { status: select.getEditedPostAttribute('status') };
			// What readers have got without it can't be taken back. Those of a post that is out miss nothing they had.
			if (select.isPressed() && !select.isCurrentPostPublished() && dispatch.takePressBack()) {
				const notice = getNotificationArgumentsForSaveFail({ post, edits, error: {} });
				if (notice) registry.dispatch(noticesStore).createErrorNotice(...notice);
			}
			end();
		});
	};

/** Takes back the press of the publish button. Gives false where the site has been asked already. */
export const takePressBack =
	(): Thunk<boolean> =>
	({ select, dispatch }) => {
		for (const { options, isSent } of select.getPendingSaves()) {
			if (options.status && !isSent) {
				dispatch<Action>({ type: 'REQUEST_POST_UPDATE_FINISH', options });
			}
		}
		return !select.isPressSent();
	};

export const setCurrentTemplateId = (id?: PostId): Action => ({
	type: 'SET_CURRENT_TEMPLATE_ID',
	id,
});

const changeHidden =
	(change: (hidden: readonly string[], names: readonly string[]) => readonly string[]) =>
	(blockNames: string | readonly string[]): Thunk =>
	({ registry }) => {
		const names = typeof blockNames === 'string' ? [blockNames] : blockNames;
		const hidden = registry.select(preferencesStore).get('core', 'hiddenBlockTypes');
		registry
			.dispatch(preferencesStore)
			.set('core', 'hiddenBlockTypes', change((hidden ?? []) as readonly string[], names));
	};

/** Offers block types in the inserter again. */
export const showBlockTypes = changeHidden((hidden, names) =>
	hidden.filter((name) => !names.includes(name)),
);

export const hideBlockTypes = changeHidden((hidden, names) => [...new Set([...hidden, ...names])]);
