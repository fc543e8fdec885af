import {
	FontSizePicker as Picker,
	type FontSize,
	type FontSizePickerProps,
} from '@veltrane/components';
import type { ReactNode } from 'react';
import { useSettings } from '../../edit-context';

/** Picks one of the font sizes that the theme offers to the block around, or one's own where that may be. */
export function FontSizePicker(
	props: Omit<FontSizePickerProps, 'fontSizes' | 'disableCustomFontSizes'>,
): ReactNode {
	const [fontSizes, isCustomAllowed] = useSettings(
		'typography.fontSizes',
		'typography.customFontSize',
	) as [FontSize[]?, boolean?];
	return <Picker {...props} fontSizes={fontSizes} disableCustomFontSizes={!isCustomAllowed} />;
}
