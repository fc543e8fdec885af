import { createBlock } from '@veltrane/blocks';
import { __ } from '@veltrane/i18n';
import { create, getTextContent } from '@veltrane/rich-text';
import type { ReactNode } from 'react';
import { StyleSheet, type TextStyle, View } from 'react-native';
import { RichText, type RichTextProps } from '../rich-text';

type CaptionValue = RichTextProps['value'];

export interface CaptionProps extends Pick<
	RichTextProps,
	'value' | 'isSelected' | 'onBlur' | 'placeholder' | 'placeholderTextColor' | 'inlineToolbar'
> {
	onChange: (caption: string) => void;
	onFocus?: () => void;
	style?: TextStyle;
	/** Whether the caption is shown. A hidden caption keeps its text. */
	shouldDisplay?: boolean;
	accessible?: boolean;
	/** Returns the label for screen readers. `text` is the caption without markup. */
	accessibilityLabelCreator?: (text: string) => string;
	insertBlocksAfter?: (blocks: ReturnType<typeof createBlock>[]) => void;
}

const FONT_SIZE = 14;

/** Returns the text of a caption without markup, as screen readers need it. */
export const getCaptionText = (caption: CaptionValue): string =>
	getTextContent(create({ html: String(caption ?? '') }));

/** The caption under a medium. Enter at the end of the caption inserts a paragraph after the block. */
export function Caption({
	value,
	onFocus,
	placeholder,
	style,
	shouldDisplay = true,
	accessible,
	accessibilityLabelCreator,
	insertBlocksAfter,
	...field
}: CaptionProps): ReactNode {
	return (
		<View
			// Otherwise, React Native would take the text off the screen when `accessible` changes, and the text
			// would lose the keyboard as soon as it is tapped.
			collapsable={false}
			accessible={accessible}
			accessibilityLabel={accessibilityLabelCreator?.(getCaptionText(value))}
			accessibilityRole="button"
			style={!shouldDisplay && styles.hidden}
		>
			{/* Screen readers on Android skip this view if the one around it is accessible. Otherwise, they
			   would read the caption twice. */}
			<View
				collapsable={false}
				importantForAccessibility={accessible ? 'no-hide-descendants' : 'auto'}
			>
				<RichText
					{...field}
					identifier="caption"
					tagName="p"
					value={value}
					placeholder={placeholder ?? __('Add caption')}
					unstableOnFocus={onFocus}
					style={style}
					fontSize={style?.fontSize || FONT_SIZE}
					textAlign="center"
					__unstableMobileNoFocusOnMount
					deleteEnter
					__unstableOnSplitAtEnd={() => insertBlocksAfter?.([createBlock('core/paragraph')])}
				/>
			</View>
		</View>
	);
}

const styles = StyleSheet.create({ hidden: { display: 'none' } });
