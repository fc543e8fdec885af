import { ToolbarButton, ToolbarGroup } from '@veltrane/components';
import { TOUCH_TARGET, createStyles, radius, spacing } from '@veltrane/components/style';
import { useDispatch } from '@veltrane/data/react';
import { __ } from '@veltrane/i18n';
import { type ReactNode, useEffect } from 'react';
import { Platform, View } from 'react-native';
import Animated, {
	Easing,
	useAnimatedStyle,
	useSharedValue,
	withTiming,
} from 'react-native-reanimated';
import { store } from '../../store';
import { FloatingToolbarBreadcrumb } from './breadcrumb';
import { NavigateUpIcon } from './icons';

/** The distance that the toolbar slides in: from the top of the screen, or from the bar under the post. */
const OFFSET = Platform.OS === 'ios' ? 8 : -8;
const EASING = Easing.inOut(Easing.ease);
const ENTER = { duration: 250, easing: EASING };
const LEAVE = { duration: 80, easing: EASING };

const useStyles = createStyles((colors) => ({
	place: {
		position: 'absolute',
		left: spacing.small,
		right: spacing.small,
		alignItems: 'center',
		zIndex: 1,
		// On iOS, the toolbar stands on the upper edge of the bar.
		...(Platform.OS === 'ios' ? { top: -8, height: 0, justifyContent: 'flex-end' } : { top: 8 }),
	},
	pill: {
		flexDirection: 'row',
		alignItems: 'center',
		justifyContent: 'center',
		minWidth: 100,
		maxWidth: '100%',
		height: TOUCH_TARGET,
		borderRadius: radius.pill,
		backgroundColor: colors.bubble,
	},
	group: { width: TOUCH_TARGET, borderLeftWidth: 0, marginStart: spacing.tiny },
	divider: { width: 1, height: 28, backgroundColor: 'white', opacity: 0.4 },
}));

const whiteArrow = <NavigateUpIcon fill="white" />;

interface PlacePillProps {
	clientId: string;
	parentId: string | null;
	isShown: boolean;
}

/** Shows where a block is, and a button that selects its container. */
export function PlacePill({ clientId, parentId, isShown }: PlacePillProps): ReactNode {
	const styles = useStyles();
	const { selectBlock } = useDispatch(store);
	const visibility = useSharedValue(0);
	useEffect(() => {
		visibility.value = withTiming(isShown ? 1 : 0, isShown ? ENTER : LEAVE);
	}, [isShown, visibility]);
	const animation = useAnimatedStyle(() => ({
		opacity: visibility.value,
		transform: [{ translateY: OFFSET * (1 - visibility.value) }],
	}));

	return (
		<Animated.View
			style={[styles.place, animation]}
			pointerEvents={isShown ? 'box-none' : 'none'}
			aria-hidden={!isShown}
		>
			<View style={styles.pill}>
				{parentId ? (
					<>
						<ToolbarGroup passedStyle={styles.group}>
							<ToolbarButton
								title={__('Navigate Up')}
								icon={whiteArrow}
								onClick={() => selectBlock(parentId)}
							/>
						</ToolbarGroup>
						<View style={styles.divider} />
					</>
				) : null}
				<FloatingToolbarBreadcrumb clientId={clientId} />
			</View>
		</Animated.View>
	);
}
