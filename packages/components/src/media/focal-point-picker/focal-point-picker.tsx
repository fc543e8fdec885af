import {
	requestFocalPointPickerTooltipShown,
	setFocalPointPickerTooltipShown,
} from '@veltrane/host';
import { __ } from '@veltrane/i18n';
import { useEffect, useRef, useState } from 'react';
import { View } from 'react-native';

import { CSS_UNITS } from '../../css/css-units';
import { DragArea } from '../../basics/drag-area';
import type { AreaPoint } from '../../basics/drag-area';
import { createStyles, spacing } from '../../style';
import { UnitControl } from '../../controls/unit-control';
import { fractionToPercentage } from './focal-point';
import type { FocalPoint } from './focal-point';
import { FocalPointHandle } from './focal-point-handle';
import { FocalPointMedia } from './focal-point-media';
import type { MediaSize } from './focal-point-media';
import { Tooltip } from './tooltip';

export interface FocalPointPickerProps {
	focalPoint: FocalPoint;
	/** Called with the coordinates that have changed. */
	onChange: (change: Partial<FocalPoint>) => void;
	/** Called with false while the point is dragged, because the sheet must not scroll then. */
	shouldEnableBottomSheetScroll: (isEnabled: boolean) => void;
	/** The address of the picture or video. */
	url: string;
}

const HANDLE_SIZE = 50;
const MAX_HEIGHT = 200;
const PERCENT = CSS_UNITS.filter(({ value }) => value === '%');

/** Returns the size at which the whole picture or video fits into the available space. */
function fit({ width, height }: MediaSize, availableWidth: number): MediaSize {
	const scale = Math.min(availableWidth / width, MAX_HEIGHT / height);
	return { width: width * scale, height: height * scale };
}

/** Lets the user choose the point of a picture or video that always stays visible. */
export function FocalPointPicker({
	focalPoint,
	onChange,
	shouldEnableBottomSheetScroll,
	url,
}: FocalPointPickerProps) {
	const styles = useStyles();
	const [availableWidth, setAvailableWidth] = useState(0);
	const [media, setMedia] = useState<MediaSize>();
	const dragged = useRef<AreaPoint>(null);
	const [isHintVisible, hideHint] = useFirstUseHint();

	// Lets the sheet scroll again if the picker is unmounted during a drag.
	useEffect(() => () => shouldEnableBottomSheetScroll(true), [shouldEnableBottomSheetScroll]);

	const movePoint = ({ x, y }: AreaPoint) => onChange({ x: x.toFixed(2), y: y.toFixed(2) });
	const area = fit(media ?? { width: availableWidth, height: MAX_HEIGHT }, availableWidth);

	return (
		<Tooltip visible={isHintVisible} onPress={hideHint} style={styles.container}>
			<View
				style={styles.media}
				onLayout={({ nativeEvent }) => setAvailableWidth(nativeEvent.layout.width)}
			>
				{availableWidth > 0 && (
					<DragArea
						{...area}
						point={{ x: Number(focalPoint.x), y: Number(focalPoint.y) }}
						onDragStart={() => shouldEnableBottomSheetScroll(false)}
						onDragMove={(point) => {
							dragged.current = point;
						}}
						onDragEnd={() => {
							shouldEnableBottomSheetScroll(true);
							if (dragged.current) {
								movePoint(dragged.current);
							}
						}}
						onPress={movePoint}
						knobSize={HANDLE_SIZE}
						knob={
							media && (
								<>
									<Tooltip.Label text={__('Drag to adjust focal point')} />
									<FocalPointHandle size={HANDLE_SIZE} />
								</>
							)
						}
					>
						<FocalPointMedia url={url} onLoad={setMedia} />
					</DragArea>
				)}
			</View>
			{(['x', 'y'] as const).map((axis) => (
				<UnitControl
					key={axis}
					label={axis === 'x' ? __('X-Axis Position') : __('Y-Axis Position')}
					isFromLeft={axis === 'x'}
					min={0}
					max={100}
					unit="%"
					units={PERCENT}
					step={1}
					value={fractionToPercentage(Number(focalPoint[axis]))}
					onChange={(value) => onChange({ [axis]: (value / 100).toFixed(2) })}
				/>
			))}
		</Tooltip>
	);
}

/**
 * Returns whether to show an explanation of the handle, and a function that hides it. Each phone shows the
 * explanation once, until the first touch.
 */
function useFirstUseHint(): [isVisible: boolean, hide: () => void] {
	const [isVisible, setIsVisible] = useState(false);
	useEffect(() => {
		requestFocalPointPickerTooltipShown((wasShown) => {
			if (!wasShown) {
				setIsVisible(true);
				setFocalPointPickerTooltipShown(true);
			}
		});
	}, []);
	return [isVisible, () => setIsVisible(false)];
}

const useStyles = createStyles((colors) => ({
	container: { paddingHorizontal: spacing.large },
	media: {
		alignItems: 'center',
		justifyContent: 'center',
		minHeight: MAX_HEIGHT,
		backgroundColor: colors.fill,
	},
}));
