import { SERIF } from '@veltrane/components/style';
import { RichText } from '@veltrane/block-editor';
import type { RichTextContent } from '@veltrane/blocks';
import { __ } from '@veltrane/i18n';
import { type ReactNode, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { getPlaceOnSide } from '../media/side';

interface DownloadButtonProps {
	text: RichTextContent;
	onChange: (html: string) => void;
	onTap: () => void;
	/** The side on which the button stands. By default, it stands at the start of its row. */
	side?: 'left' | 'center' | 'right';
	isDimmed: boolean;
}

const PADDING = 8;
const MIN_WIDTH = 40;
const FONT_SIZE = 16;

/** A download button that is as wide as its label, which the user can edit. */
export function DownloadButton({ text, side, isDimmed, ...field }: DownloadButtonProps): ReactNode {
	const [maxWidth, setMaxWidth] = useState(0);
	const [placeholderWidth, setPlaceholderWidth] = useState(0);
	const [isFocused, setIsFocused] = useState(false);
	const placeholder = !isFocused && RichText.isEmpty(text) ? __('Add text…') : '';
	return (
		<View
			style={{ alignItems: side === 'center' ? side : side ? getPlaceOnSide(side) : 'flex-start' }}
			onLayout={({ nativeEvent }) => setMaxWidth(nativeEvent.layout.width - 2 * PADDING)}
		>
			{placeholder !== '' && (
				<Text
					aria-hidden
					style={styles.measure}
					onLayout={({ nativeEvent }) => setPlaceholderWidth(Math.ceil(nativeEvent.layout.width))}
				>
					{placeholder}
				</Text>
			)}
			{maxWidth > 0 && (
				<View
					// Otherwise, the text would lose the keyboard when an upload begins or ends.
					collapsable={false}
					style={[styles.button, isDimmed && styles.dimmed]}
				>
					<RichText
						identifier="downloadButtonText"
						tagName="p"
						value={text}
						{...field}
						placeholder={placeholder}
						placeholderTextColor="#fff9"
						selectionColor="#fff"
						style={styles.text}
						fontSize={FONT_SIZE}
						textAlign="center"
						minWidth={placeholder ? Math.min(placeholderWidth, maxWidth) : MIN_WIDTH}
						maxWidth={maxWidth}
						unstableOnFocus={() => setIsFocused(true)}
						onBlur={() => setIsFocused(false)}
						withoutInteractiveFormatting
						__unstableMobileNoFocusOnMount
						deleteEnter
					/>
				</View>
			)}
		</View>
	);
}

const styles = StyleSheet.create({
	button: { padding: PADDING, borderRadius: 4, backgroundColor: '#2271b1' },
	dimmed: { opacity: 0.45 },
	text: { color: '#fff', backgroundColor: 'transparent' },
	measure: { position: 'absolute', opacity: 0, fontFamily: SERIF, fontSize: FONT_SIZE },
});
