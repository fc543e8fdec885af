import { createContext, useContext, useState } from 'react';
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import type { StyleProp, ViewStyle } from 'react-native';

import { Bubble } from '../../toolbar/tooltip/bubble';
import { ARROW_INSET } from '../../toolbar/tooltip/placement';

const VisibilityContext = createContext<boolean | undefined>(undefined);

interface TooltipProps {
	visible: boolean;
	/**
	 * Called at every touch inside the tooltip while its label is visible. The touched view still receives
	 * the touch.
	 */
	onPress: () => void;
	style?: StyleProp<ViewStyle>;
	children: ReactNode;
}

/** Shows and hides the `Tooltip.Label` somewhere among its children. */
export const Tooltip = ({ visible, onPress, style, children }: TooltipProps) => (
	<VisibilityContext value={visible}>
		<View
			style={style}
			onStartShouldSetResponderCapture={() => {
				if (visible) {
					onPress();
				}
				return false;
			}}
		>
			{children}
		</View>
	</VisibilityContext>
);

interface LabelProps {
	text: string;
	/** The position of the arrow under the bubble. */
	align?: 'center' | 'left';
	xOffset?: number;
	yOffset?: number;
}

/** The text of a tooltip, in a bubble that points at the upper edge of the surrounding view. */
Tooltip.Label = function Label({ text, align = 'center', xOffset = 0, yOffset = 0 }: LabelProps) {
	const isVisible = useContext(VisibilityContext);
	if (isVisible === undefined) {
		throw new Error('Tooltip.Label cannot be rendered outside of the Tooltip component');
	}
	const [isThere, setIsThere] = useState(isVisible);
	if (isVisible && !isThere) {
		setIsThere(true);
	}
	const runsOn = align === 'left';
	const start = xOffset + (runsOn ? ARROW_INSET : WIDTH / 2);
	return (
		isThere && (
			<View style={[styles.line, runsOn ? styles.fromStart : styles.aroundMiddle]}>
				<Bubble
					text={text}
					anchor={{ start, y: yOffset, width: 0, height: 0 }}
					runsOn={runsOn}
					isVisible={isVisible}
					onHidden={() => setIsThere(false)}
				/>
			</View>
		)
	);
};

/**
 * The width available to the bubble. The text is on one line, which is wider than the view at which it
 * points.
 */
const WIDTH = 320;

const styles = StyleSheet.create({
	line: { position: 'absolute', top: 0, width: WIDTH },
	fromStart: { start: 0 },
	aroundMiddle: { start: '50%', marginStart: -WIDTH / 2 },
});
