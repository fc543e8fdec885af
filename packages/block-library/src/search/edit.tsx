import type { BlockEditProps } from '@veltrane/block-editor';
import { createStyles, radius, spacing } from '@veltrane/components/style';
import { type ReactNode, useState } from 'react';
import { View, useWindowDimensions } from 'react-native';
import { SearchControls } from './controls';
import { Button, Field, Label, MARGINS, MIN_BUTTON_WIDTH } from './parts';
import type { SearchAttributes } from './index';

export function SearchEdit(props: BlockEditProps<SearchAttributes>): ReactNode {
	const { attributes, blockWidth, isSelected } = props;
	const { buttonPosition, buttonUseIcon, showLabel } = attributes;
	const { fontScale } = useWindowDimensions();
	const styles = useStyles();
	const [buttonWidth, setButtonWidth] = useState(MIN_BUTTON_WIDTH);
	// The button is placed below the field if it would leave too little room beside it, as a long text or a
	// large font does.
	const isStacked =
		buttonWidth > Math.floor(blockWidth / 2 - MARGINS) || (fontScale > 1.3 && !buttonUseIcon);
	const isInside = buttonPosition === 'button-inside';
	return (
		<View
			// Otherwise, the first tap on a text would select the block and close the keyboard again.
			collapsable={false}
			accessibilityElementsHidden={!isSelected}
			importantForAccessibility={isSelected ? 'yes' : 'no-hide-descendants'}
			style={styles.form}
		>
			{isSelected && <SearchControls {...props} />}
			{showLabel && <Label {...props} />}
			<View
				style={[styles.bar, !isStacked && styles.row, isInside && [styles.outline, styles.inset]]}
			>
				{buttonPosition !== 'button-only' && (
					<Field {...props} frameStyle={[!isStacked && styles.rest, !isInside && styles.outline]} />
				)}
				{buttonPosition !== 'no-button' && <Button {...props} onWidth={setButtonWidth} />}
			</View>
		</View>
	);
}

const useStyles = createStyles((colors) => ({
	form: { gap: spacing.small },
	bar: { columnGap: spacing.small, rowGap: spacing.tiny },
	row: { flexDirection: 'row' },
	rest: { flex: 1, justifyContent: 'center' },
	outline: { borderWidth: 1, borderRadius: radius.small, borderColor: colors.field },
	inset: { padding: spacing.tiny },
}));
