import { speak } from '@veltrane/a11y';
import { __ } from '@veltrane/i18n';
import { getSectionRootClientId } from '../private-settings';
import type { BlockEditorSettings } from '../settings';
import type { Action } from '../state/actions';
import type { EditorMode, InserterMediaCategory } from '../state/types';
import { factsOf } from '../list-facts';
import type { Selectors, Thunk } from './thunk';

const FLASH_DURATION = 150;

/** Calls back when the device is idle. */
const whenIdle: (callback: () => void) => void = (callback) =>
	typeof globalThis.requestIdleCallback === 'function'
		? void globalThis.requestIdleCallback(callback)
		: void setTimeout(callback, 100);

/** Returns the section that contains the selected block: when zoomed out, only sections can be selected. */
function findSelectedSection(select: Selectors, selected: string): string | undefined {
	const sectionRoot = getSectionRootClientId(select.getSettings());
	return sectionRoot
		? select.getBlockParents(selected).find((id) => select.getBlockRootClientId(id) === sectionRoot)
		: select.getBlockHierarchyRootClientId(selected);
}

export function __unstableSetEditorMode(mode: EditorMode): Thunk {
	return ({ select, dispatch }) => {
		const selected = select.getBlockSelectionStart();
		if (mode === 'zoom-out' && selected) {
			const section = findSelectedSection(select, selected);
			if (section) {
				dispatch.selectBlock(section);
			} else {
				dispatch.clearSelectedBlock();
			}
		}
		dispatch({ type: 'SET_EDITOR_MODE', mode });
		switch (mode) {
			case 'navigation':
				speak(
					__(
						'You are currently in navigation mode. Navigate blocks using the Tab key and Arrow keys. Use Left and Right Arrow keys to move between nesting levels. To exit navigation mode and edit the selected block, press Enter.',
					),
				);
				break;
			case 'edit':
				speak(
					__('You are currently in edit mode. To return to the navigation mode, press Escape.'),
				);
				break;
			case 'zoom-out':
				speak(__('You are currently in zoom-out mode.'));
				break;
		}
	};
}

export const setNavigationMode = (isNavigationMode: boolean = true): Thunk =>
	__unstableSetEditorMode(isNavigationMode ? 'navigation' : 'edit');

export function setBlockMovingClientId(hasBlockMovingClientId: string | null = null): Thunk {
	return ({ dispatch }) => {
		dispatch({ type: 'SET_BLOCK_MOVING_MODE', hasBlockMovingClientId });
		if (hasBlockMovingClientId) {
			speak(
				__(
					'Use the Tab key and Arrow keys to choose new block location. Use Left and Right Arrow keys to move between nesting levels. Once location is selected press Enter or Space to move the block.',
				),
			);
		}
	};
}

/** Merges settings into the current ones, or into the defaults with `reset`. */
export const __experimentalUpdateSettings = (
	settings: Partial<BlockEditorSettings>,
	{ reset = false }: { reset?: boolean; stripExperimentalSettings?: boolean } = {},
): Action => ({ type: 'UPDATE_SETTINGS', settings, reset });

export const updateSettings = (settings: Partial<BlockEditorSettings>): Action =>
	__experimentalUpdateSettings(settings, { stripExperimentalSettings: true });

function setContentLock(clientId: string, templateLock: 'contentOnly' | undefined): Thunk {
	return ({ select, dispatch }) => {
		dispatch.syncDerivedUpdates(() => dispatch.updateBlockAttributes(clientId, { templateLock }));
		dispatch.updateBlockListSettings(clientId, {
			...select.getBlockListSettings(clientId),
			templateLock: templateLock ?? false,
		});
	};
}

/** Lets the user edit the inner blocks of a content-locked container as ordinary blocks, until `stopEditingAsBlocks`. */
export function modifyContentLockBlock(clientId: string): Thunk {
	return ({ select, dispatch }) => {
		dispatch(setContentLock(clientId, undefined));
		const focusModeToRevert = select.getSettings().focusMode;
		dispatch.updateSettings({ focusMode: true });
		dispatch.__unstableSetTemporarilyEditingAsBlocks(clientId, focusModeToRevert);
	};
}

export function stopEditingAsBlocks(clientId: string): Thunk {
	return ({ select, dispatch }) => {
		const focusMode = select.getTemporarilyEditingFocusModeToRevert();
		dispatch(setContentLock(clientId, 'contentOnly'));
		dispatch.updateSettings({ focusMode });
		dispatch.__unstableSetTemporarilyEditingAsBlocks();
	};
}

/** Returns the block list of the post, and that of each container whose blocks are kept in another record. */
const getOwnedLists = (select: Selectors) =>
	['', ...select.getControlledContainers()].map((clientId) => select.getBlocks(clientId));

/** Runs changes that the editor makes by itself, without an undo step of their own. */
export function syncDerivedUpdates(update: () => void): Thunk {
	return ({ select, dispatch, registry }) => {
		registry.batch(() => {
			const before = getOwnedLists(select);
			dispatch({ type: 'SET_EXPLICIT_PERSISTENT', isPersistentChange: false });
			try {
				update();
			} finally {
				dispatch({ type: 'SET_EXPLICIT_PERSISTENT', isPersistentChange: undefined });
			}
			getOwnedLists(select).forEach((blocks, index) => {
				const former = before[index];
				if (former && blocks !== former) {
					factsOf(blocks).derivedFrom = former;
				}
			});
		});
	};
}

/** Marks the last change as automatic, so that Backspace can revert it. */
export function __unstableMarkAutomaticChange(): Thunk {
	return ({ dispatch }) => {
		dispatch({ type: 'MARK_AUTOMATIC_CHANGE' });
		whenIdle(() => dispatch({ type: 'MARK_AUTOMATIC_CHANGE_FINAL' }));
	};
}

/** Highlights a block for a moment. */
export function flashBlock(clientId: string): Thunk<Promise<void>> {
	return async ({ dispatch }) => {
		dispatch.toggleBlockHighlight(clientId, true);
		await new Promise((resolve) => setTimeout(resolve, FLASH_DURATION));
		dispatch.toggleBlockHighlight(clientId, false);
	};
}

export function hideInsertionPoint(): Thunk {
	return ({ select, dispatch }) => {
		if (select.isBlockInsertionPointVisible()) {
			dispatch({ type: 'HIDE_INSERTION_POINT' });
		}
	};
}

const MEDIA_TYPES = ['image', 'audio', 'video'];

const isMediaCategory = (value: unknown): value is InserterMediaCategory => {
	const category = value as InserterMediaCategory | null | undefined;
	return (
		typeof category === 'object' &&
		Boolean(category?.name && category.labels?.name) &&
		MEDIA_TYPES.includes(category!.mediaType) &&
		typeof category!.fetch === 'function'
	);
};

/** Adds a media category to the inserter. Ignores a category that is incomplete or already registered. */
export function registerInserterMediaCategory(category: InserterMediaCategory): Thunk {
	return ({ select, dispatch }) => {
		const isTaken = (other: InserterMediaCategory) =>
			other.name === category.name || other.labels?.name === category.labels.name;
		if (isMediaCategory(category) && !select.getRegisteredInserterMediaCategories().some(isTaken)) {
			dispatch({
				type: 'REGISTER_INSERTER_MEDIA_CATEGORY',
				category: { ...category, isExternalResource: true },
			});
		}
	};
}
