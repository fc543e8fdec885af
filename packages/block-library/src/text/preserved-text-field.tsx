import { type BlockEditProps, RichText, type RichTextProps } from '@veltrane/block-editor';
import { type RichTextContent, createBlock, getDefaultBlockName } from '@veltrane/blocks';
import { usePreferredColorSchemeStyle } from '@veltrane/compose';
import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';

/** What the block list gives the view of a block in which white space counts. */
export type PreservedTextEditProps = BlockEditProps<{
	content: RichTextContent;
	textAlign?: string;
}>;

type FieldProps = Omit<PreservedTextEditProps, 'style'> &
	Pick<
		RichTextProps,
		'accessibilityLabel' | 'fontFamily' | 'placeholder' | 'placeholderTextColor' | 'style'
	>;

/** The text of such a block. Enter makes a line in it; after an empty one, it leads out of the block. */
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

/** What sets such a text apart from those around it. */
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
