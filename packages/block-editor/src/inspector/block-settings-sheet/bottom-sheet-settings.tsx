import { useDispatch, useSelect } from '@veltrane/data/react';
import { type ReactNode, useEffect } from 'react';
import { store } from '../../store';
import { useCachedTruthy } from '../../toolbar/use-cached-truthy';
import { SettingsSheet, type SettingsSheetProps } from './settings-sheet';

/** The sheet with the settings of the selected block. It is mounted when it is first opened. */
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
		// Closing the sheet ends the undo step: without this, changes from the next time that the sheet is
		// open would belong to the same step.
		return isVisible ? () => void endUndoStep() : undefined;
	}, [endUndoStep, isVisible]);
	useEffect(() => {
		// If the host has removed the selected block, the sheet closes, so that it doesn't open again for the
		// next selected block.
		if (isOpened && !hasBlock) {
			closeGeneralSidebar?.();
		}
	}, [closeGeneralSidebar, hasBlock, isOpened]);
	return (
		hasOpened && <SettingsSheet isVisible={isVisible} onClose={closeGeneralSidebar} {...props} />
	);
}
