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
import { createStyles, fromLeft, spacing } from '../../style';
import { Bubble } from '../../toolbar/tooltip/bubble';
import { UnitControl } from '../../controls/unit-control';
import type { FocalPoint } from './focal-point';
import { FocalPointHandle } from './focal-point-handle';
import { FocalPointMedia } from './focal-point-media';
import type { MediaSize } from './focal-point-media';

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
	const hint = useFirstUseHint();

	// The sheet must not stay as it is when the picker goes in the middle of a drag.
	useEffect(() => () => shouldEnableBottomSheetScroll(true), [shouldEnableBottomSheetScroll]);

	const movePoint = ({ x, y }: AreaPoint) => onChange({ x: x.toFixed(2), y: y.toFixed(2) });
	const area = fit(media ?? { width: availableWidth, height: MAX_HEIGHT }, availableWidth);

	return (
		<View
			style={styles.container}
			onStartShouldSetResponderCapture={() => {
				hint.hide();
				return false;
			}}
		>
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
									{hint.isMounted && (
										<View style={styles.hint}>
											<Bubble
												text={__('Drag to adjust focal point')}
												anchor={HINT_ANCHOR}
												runsOn={false}
												isVisible={hint.isVisible}
												onHidden={hint.unmount}
											/>
										</View>
									)}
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
					min={0}
					max={100}
					unit="%"
					units={PERCENT}
					step={1}
					value={Math.round(100 * Number(focalPoint[axis]))}
					onChange={(value) => onChange({ [axis]: (value / 100).toFixed(2) })}
				/>
			))}
		</View>
	);
}

/** The text stands on one line, which is longer than the handle. */
const HINT_WIDTH = 320;
const HINT_ANCHOR = { start: 0, y: 0, width: HINT_WIDTH, height: 0 };

/** Whether to tell what the handle is for: once on each phone, until the first touch. */
function useFirstUseHint() {
	const [phase, setPhase] = useState<'none' | 'visible' | 'hiding'>('none');
	useEffect(() => {
		requestFocalPointPickerTooltipShown((wasShown) => {
			if (!wasShown) {
				setPhase('visible');
				setFocalPointPickerTooltipShown(true);
			}
		});
	}, []);
	return {
		isMounted: phase !== 'none',
		isVisible: phase === 'visible',
		hide: () => setPhase((current) => (current === 'visible' ? 'hiding' : current)),
		unmount: () => setPhase('none'),
	};
}

const useStyles = createStyles((colors) => ({
	container: { paddingHorizontal: spacing.large },
	media: {
		alignItems: 'center',
		justifyContent: 'center',
		minHeight: MAX_HEIGHT,
		backgroundColor: colors.fill,
	},
	hint: { position: 'absolute', width: HINT_WIDTH, ...fromLeft((HANDLE_SIZE - HINT_WIDTH) / 2) },
}));
