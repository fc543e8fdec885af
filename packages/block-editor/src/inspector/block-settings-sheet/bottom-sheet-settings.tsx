import { useDispatch, useSelect } from '@veltrane/data/react';
import { type ReactNode, useEffect } from 'react';
import { store } from '../../store';
import { useCachedTruthy } from '../../toolbar/use-cached-truthy';
import { SettingsSheet, type SettingsSheetProps } from './settings-sheet';

/** The settings of the selected block. Their sheet and all its screens load when it is first opened. */
export function BottomSheetSettings(props: SettingsSheetProps): ReactNode {
	const isOpened = useSelect(
		(select): boolean => Boolean(select('core/edit-post')?.isEditorSidebarOpened()),
		[],
	);
	const hasBlock = useSelect((select) => Boolean(select(store).getSelectedBlockClientId()), []);
	const isVisible = isOpened && hasBlock;
	const hasOpened = useCachedTruthy(isVisible);
	const { closeGeneralSidebar } = useDispatch('core/edit-post') ?? {};
	const { __unstableMarkLastChangeAsPersistent: endUndoStep } = useDispatch(store);
	useEffect(() => {
		// Undo would take back with it what is set when they are opened again.
		return isVisible ? () => void endUndoStep() : undefined;
	}, [endUndoStep, isVisible]);
	useEffect(() => {
		// The host has taken the block away: the next one that is selected didn't ask for its settings.
		if (isOpened && !hasBlock) {
			closeGeneralSidebar?.();
		}
	}, [closeGeneralSidebar, hasBlock, isOpened]);
	return (
		hasOpened && <SettingsSheet isVisible={isVisible} onClose={closeGeneralSidebar} {...props} />
	);
}
