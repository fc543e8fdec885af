import { BottomSheet } from '@veltrane/components';
import { createStyles, fontSize, spacing } from '@veltrane/components/style';
import type { ReactNode } from 'react';
import { Image, Pressable, Text, View, useWindowDimensions } from 'react-native';
import Animated, {
	Easing,
	useAnimatedStyle,
	useSharedValue,
	withTiming,
} from 'react-native-reanimated';

interface StylePreviewProps {
	label: string;
	isActive: boolean;
	isRounded: boolean;
	/** The address of the picture that is shown in the style. */
	url?: string;
	onPress: () => void;
}

const TILE_WIDTH = 120;
const IMAGE_HEIGHT = 64;

/**
 * Returns a width at which half a tile is visible at the edge, so that the user notices that the row scrolls.
 * In large text the tiles are wider, so that no name is torn apart.
 */
function useTileWidth(): number {
	const { fontScale } = useWindowDimensions();
	const width = BottomSheet.getWidth();
	const count = Math.floor(width / (TILE_WIDTH * Math.max(1, fontScale)));
	return width / (Math.max(1, count) + 0.5);
}

const useStyles = createStyles((colors) => ({
	tile: { alignItems: 'center', padding: spacing.small },
	picture: { width: '100%', height: IMAGE_HEIGHT },
	image: { flex: 1, backgroundColor: colors.fill },
	rounded: { borderRadius: IMAGE_HEIGHT / 2, overflow: 'hidden' },
	outline: { position: 'absolute', inset: 0, borderWidth: 1, borderColor: colors.accent },
	innerOutline: { position: 'absolute', inset: 0, borderWidth: 2, borderColor: colors.surface },
	label: {
		paddingTop: spacing.tiny,
		fontSize: fontSize.note,
		textAlign: 'center',
		color: colors.text,
	},
	activeLabel: { color: colors.accent },
}));

/** A tile that previews a block style on a picture. */
export function StylePreview({
	label,
	isActive,
	isRounded,
	url,
	onPress,
}: StylePreviewProps): ReactNode {
	const styles = useStyles();
	const width = useTileWidth();
	const outline = useSharedValue(1);
	const outlineStyle = useAnimatedStyle(() => ({ opacity: outline.value }));
	const shape = isRounded && styles.rounded;
	const choose = () => {
		onPress();
		outline.value = 0;
		outline.value = withTiming(1, { duration: 100, easing: Easing.linear });
	};
	return (
		<Pressable
			role="radio"
			aria-checked={isActive}
			aria-label={label}
			onPress={choose}
			style={[styles.tile, { width }]}
		>
			<View style={styles.picture}>
				<Image source={{ uri: url }} style={[styles.image, shape]} />
				{isActive && (
					<Animated.View style={[styles.outline, shape, outlineStyle]}>
						<View style={[styles.innerOutline, shape]} />
					</Animated.View>
				)}
			</View>
			<Text style={[styles.label, isActive && styles.activeLabel]}>{label}</Text>
		</Pressable>
	);
}
