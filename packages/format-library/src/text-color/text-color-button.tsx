import { BlockControls, useMobileGlobalStylesColors } from '@veltrane/block-editor';
import { Icon, ToolbarButton, ToolbarGroup } from '@veltrane/components';
import { toNativeColor } from '@veltrane/components/plain';
import { createStyles, HAIRLINE } from '@veltrane/components/style';
import { __ } from '@veltrane/i18n';
import { color as colorIcon, textColor as textColorIcon } from '@veltrane/icons';
import { memo } from 'react';
import { View } from 'react-native';
import { readColors } from './colors';

interface TextColorButtonProps {
	isActive: boolean;
	/** The `style` attribute of the text colour's format at the selection. */
	style?: string;
	className?: string;
	/** The background colour on which the text is shown. */
	background?: string;
	onPress: (hasColors: boolean) => void;
}

/**
 * A toolbar button that shows the colour of the selected text on its background. The button is rendered anew
 * only when one of its props changes.
 */
export const TextColorButton = memo(function TextColorButton({
	isActive,
	style,
	className,
	background = 'transparent',
	onPress,
}: TextColorButtonProps) {
	const styles = useStyles();
	const palette = useMobileGlobalStylesColors();
	const hasColors = palette.length > 0;
	if (!hasColors && !isActive) {
		return null;
	}
	const { color } = readColors({ style, class: className }, palette);
	const icon = isActive ? textColorIcon : colorIcon;
	return (
		<BlockControls>
			<ToolbarGroup>
				{isActive && <View pointerEvents="none" style={styles.outline} />}
				<ToolbarButton
					title={__('Text color')}
					icon={
						color ? <Icon icon={icon} style={{ color: toNativeColor(color) ?? color }} /> : icon
					}
					isActive={isActive}
					onClick={() => onPress(hasColors)}
					extraProps={{
						isActiveStyle: isActive ? { borderRadius: 18, backgroundColor: background } : undefined,
						customContainerStyles: styles.container,
					}}
				/>
			</ToolbarGroup>
		</BlockControls>
	);
});

const useStyles = createStyles((colors) => ({
	container: { padding: 4 },
	outline: {
		position: 'absolute',
		inset: 4,
		zIndex: 2,
		borderWidth: HAIRLINE,
		borderRadius: 24,
		borderColor: colors.outline,
	},
}));
