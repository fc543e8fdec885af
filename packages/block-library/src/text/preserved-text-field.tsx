import { type BlockEditProps, RichText, type RichTextProps } from '@veltrane/block-editor';
import { type RichTextContent, createBlock, getDefaultBlockName } from '@veltrane/blocks';
import { usePreferredColorSchemeStyle } from '@veltrane/compose';
import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';

/** The props of the views of blocks whose white space is preserved, such as verses. */
export type PreservedTextEditProps = BlockEditProps<{
	content: RichTextContent;
	textAlign?: string;
}>;

type FieldProps = Omit<PreservedTextEditProps, 'style'> &
	Pick<
		RichTextProps,
		'accessibilityLabel' | 'fontFamily' | 'placeholder' | 'placeholderTextColor' | 'style'
	>;

/**
 * The text field of a block whose white space is preserved. Enter begins a new line. After an empty line,
 * Enter adds a block after this one.
 */
export function PreservedTextField({
	attributes: { content, textAlign },
	setAttributes,
	insertBlocksAfter,
	mergeBlocks,
	onRemove,
	...look
}: FieldProps): ReactNode {
	return (
		<RichText
			{...look}
			// The block's own "isSelected" would stand for a caret in the text, which would then not be put to its end.
			isSelected={undefined}
			identifier="content"
			tagName="pre"
			preserveWhiteSpace
			value={content}
			textAlign={textAlign}
			onChange={(value) => setAttributes({ content: value })}
			onMerge={mergeBlocks}
			onRemove={onRemove}
			__unstablePastePlainText
			__unstableOnSplitAtDoubleLineEnd={
				insertBlocksAfter && (() => insertBlocksAfter([createBlock(getDefaultBlockName()!)]))
			}
		/>
	);
}

const styles = StyleSheet.create({
	box: { paddingVertical: 12, paddingHorizontal: 16, borderRadius: 4, backgroundColor: '#f3f6f8' },
	boxDark: { backgroundColor: '#101517' },
});

/** A box with a background that distinguishes a preserved text from the texts around it. */
export function PreservedTextBox({
	style,
	children,
}: {
	style?: StyleProp<ViewStyle>;
	children: ReactNode;
}): ReactNode {
	const box = usePreferredColorSchemeStyle(styles.box, styles.boxDark);
	return <View style={[box, style]}>{children}</View>;
}
