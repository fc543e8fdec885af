import { useMemo } from 'react';
import { useWindowDimensions } from 'react-native';

import type { RawLength } from './quantity';
import { convertUnitToMobile } from './to-points';
import type { FontStyles } from './to-points';

/** Converts a CSS length to points, again whenever the size of the window changes. */
export function useConvertUnitToMobile(
	value: RawLength,
	unit?: string,
	fontStyles?: FontStyles,
): number | undefined {
	const { width, height } = useWindowDimensions();
	const fontSize = fontStyles?.fontSize;
	return useMemo(
		() => convertUnitToMobile({ width, height }, { fontSize }, value, unit),
		[fontSize, height, unit, value, width],
	);
}
