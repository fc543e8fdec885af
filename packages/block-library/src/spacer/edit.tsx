import {
	type BlockEditProps,
	InspectorControls,
	getPxFromCssUnit,
	useSpacingSizes,
} from '@veltrane/block-editor';
import {
	type SpacingSize,
	getCustomValueFromPreset,
	isValueSpacingPreset,
} from '@veltrane/block-editor/supports';
import { store } from '@veltrane/block-editor/store';
import { ResizableBox, convertUnitToMobile } from '@veltrane/components';
import { useDispatch } from '@veltrane/data/react';
import { type ReactNode, useEffect } from 'react';
import { View, useWindowDimensions } from 'react-native';
import { DEFAULT_VALUES, SpacerControls } from './controls';
import type { SpacerAttributes } from './index';

const NO_SPACE: SpacingSize = { name: 0, slug: '0', size: 0 };
const FONT_SIZE = 16;

/**
 * Returns the width and height of a spacer in points. If a size refers to a spacing preset of the theme,
 * `preset` has the same value as `points`, otherwise it is missing.
 */
function useSizes({ height, width }: SpacerAttributes) {
	const window = useWindowDimensions();
	const themeSizes = useSpacingSizes();
	const measure = (size: string | undefined) => {
		if (!isValueSpacingPreset(size)) {
			return { points: convertUnitToMobile(window, undefined, size) };
		}
		const named = getCustomValueFromPreset(size, [NO_SPACE, ...themeSizes]);
		const pixels = parseFloat(getPxFromCssUnit(named, { ...window, fontSize: FONT_SIZE }) ?? '');
		const points = Number.isNaN(pixels) ? DEFAULT_VALUES.px : pixels;
		return { points, preset: points };
	};
	return { height: measure(height), width: measure(width) };
}

export function SpacerEdit({
	attributes,
	context: { orientation },
	setAttributes,
	isSelected,
}: BlockEditProps<SpacerAttributes>): ReactNode {
	const side = orientation === 'horizontal' ? 'width' : 'height';
	const sizes = useSizes(attributes);
	const { __unstableMarkNextChangeAsNotPersistent: changeSilently } = useDispatch(store);
	useEffect(() => {
		// A spacer that the user has just added to a row is selected, and gets a width. Spacers in a stored
		// post stay as they are.
		if (side === 'width' && !attributes.width && isSelected) {
			changeSilently();
			setAttributes({ height: '0px', width: '72px' });
		}
		// The effect runs only when the spacer is mounted.
		// oxlint-disable-next-line react/exhaustive-deps
	}, []);
	return (
		<>
			{isSelected && (
				<InspectorControls>
					<SpacerControls
						side={side}
						size={sizes[side].preset ?? attributes[side]}
						onChange={(size) => setAttributes({ [side]: size })}
					/>
				</InspectorControls>
			)}
			<View style={{ width: sizes.width.points }}>
				<ResizableBox size={{ height: sizes.height.points ?? 0 }} showHandle={isSelected} />
			</View>
		</>
	);
}
