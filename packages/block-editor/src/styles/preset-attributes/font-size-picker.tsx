import {
	FontSizePicker as Picker,
	type FontSize,
	type FontSizePickerProps,
} from '@veltrane/components';
import type { ReactNode } from 'react';
import { useSettings } from '../../edit-context';

/**
 * A picker for the font sizes that the theme offers to the current block, and for custom sizes where the
 * theme allows those.
 */
export function FontSizePicker(
	props: Omit<FontSizePickerProps, 'fontSizes' | 'disableCustomFontSizes'>,
): ReactNode {
	const [fontSizes, isCustomAllowed] = useSettings(
		'typography.fontSizes',
		'typography.customFontSize',
	) as [FontSize[]?, boolean?];
	return <Picker {...props} fontSizes={fontSizes} disableCustomFontSizes={!isCustomAllowed} />;
}
