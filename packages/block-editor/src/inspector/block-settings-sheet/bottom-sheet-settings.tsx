import { useDispatch, useSelect } from '@veltrane/data/react';
import type { ReactNode } from 'react';
import { useCachedTruthy } from '../../toolbar/use-cached-truthy';
import { SettingsSheet, type SettingsSheetProps } from './settings-sheet';

/** The settings of the selected block. Their sheet and all its screens load when it is first opened. */
export function BottomSheetSettings(props: SettingsSheetProps): ReactNode {
	const isVisible = useSelect(
		(select): boolean => Boolean(select('core/edit-post')?.isEditorSidebarOpened()),
		[],
	);
	const hasOpened = useCachedTruthy(isVisible);
	const { closeGeneralSidebar } = useDispatch('core/edit-post') ?? {};
	return (
		hasOpened && <SettingsSheet isVisible={isVisible} onClose={closeGeneralSidebar} {...props} />
	);
}
