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
	/** Called with what has changed of the point. */
	onChange: (change: Partial<FocalPoint>) => void;
	/** Switched off while the point is dragged. */
	shouldEnableBottomSheetScroll: (isEnabled: boolean) => void;
	/** Of a picture or a video. */
	url: string;
}

const HANDLE_SIZE = 50;
const MAX_HEIGHT = 200;
const PERCENT = CSS_UNITS.filter(({ value }) => value === '%');

/** How large the media is drawn to be seen whole. */
function fit({ width, height }: MediaSize, availableWidth: number): MediaSize {
	const scale = Math.min(availableWidth / width, MAX_HEIGHT / height);
	return { width: width * scale, height: height * scale };
}

/** Lets the user choose the spot of a picture or video that always stays in view. */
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

	// The sheet must not stay as it is when the picker goes in the middle of a drag.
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

/** Whether to tell what the handle is for: once on each phone, until the first touch. */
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
