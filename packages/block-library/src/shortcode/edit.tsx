/*
 * Draws the editing view of a shortcode: a caption above a shaded box with a plain text field. The
 * field shows the `text` attribute and hands each change straight to `setAttributes`, so no second
 * copy of the text is held here.
 */
import { type BlockEditProps, PlainText, useLabelColor } from '@veltrane/block-editor';
import { MONOSPACE, createStyles, radius, spacing } from '@veltrane/components/style';
import { __ } from '@veltrane/i18n';
import type { ReactNode } from 'react';
import { Text, View } from 'react-native';
import type { ShortcodeAttributes } from './index';

/**
 * The component also reads the padding of `box` and the colour of `placeholder` as plain values.
 * The padding must stay a single number, because twice its value is subtracted from the block's
 * width.
 */
const useStyles = createStyles((colors) => ({
	caption: {
		marginBottom: spacing.tiny,
		fontSize: 12,
		letterSpacing: 0.5,
		textTransform: 'uppercase',
	},
	box: {
		padding: spacing.medium,
		borderRadius: radius.small,
		backgroundColor: colors.well,
	},
	text: { fontFamily: MONOSPACE, fontSize: 14, color: colors.text, backgroundColor: colors.well },
	placeholder: { color: colors.secondaryText },
}));

export function ShortcodeEdit({
	attributes: { text },
	setAttributes,
	onFocus,
	onBlur,
	blockWidth,
}: BlockEditProps<ShortcodeAttributes> & { onBlur?: () => void }): ReactNode {
	const styles = useStyles();
	return (
		<View>
			<Text style={[styles.caption, { color: useLabelColor() }]}>{__('Shortcode')}</Text>
			<View style={styles.box}>
				<PlainText
					__experimentalVersion={2}
					value={text}
					onChange={(value) => setAttributes({ text: value })}
					placeholder={__('Add a shortcode…')}
					placeholderTextColor={styles.placeholder.color}
					style={styles.text}
					disableAutocorrection
					onFocus={onFocus}
					onBlur={onBlur}
					maxWidth={blockWidth - 2 * styles.box.padding}
				/>
			</View>
		</View>
	);
}
