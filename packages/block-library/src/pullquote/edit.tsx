import {
	type BlockEditProps,
	AlignmentControl,
	BlockControls,
	IsInPage,
	RichText,
} from '@veltrane/block-editor';
import { createBlock, getDefaultBlockName } from '@veltrane/blocks';
import { usePreferredColorScheme } from '@veltrane/compose';
import { __ } from '@veltrane/i18n';
import { type ReactNode, useContext } from 'react';
import { StyleSheet, View } from 'react-native';
import { useThemeTextColor } from '../text/style';
import type { PullquoteAttributes } from './index';

const BORDER_COLOR = { light: '#c8d7e1', dark: '#646970' };

const styles = StyleSheet.create({
	figure: { borderTopWidth: 3, borderBottomWidth: 3, paddingVertical: 21, paddingHorizontal: 16 },
	citation: { marginTop: 14 },
	over: { position: 'absolute', width: '100%' },
});

export function PullquoteEdit({
	attributes: { value, citation, textAlign },
	insertBlocksAfter,
	isSelected,
	setAttributes,
	style = {},
	wrapperProps,
}: BlockEditProps<PullquoteAttributes>): ReactNode {
	const schemeColor = BORDER_COLOR[usePreferredColorScheme()];
	const themeColor = useThemeTextColor(style);
	const color = style.color || themeColor;
	const borderColor = wrapperProps?.style?.borderColor || color || schemeColor;
	const isCited = !RichText.isEmpty(citation);
	// The page must not move under the mouse when one clicks a text below and the empty citation goes. So it lies in the
	// space above the lower border.
	const isOver = useContext(IsInPage) && !isCited;
	const colors = { color, backgroundColor: style.backgroundColor };
	return (
		<>
			<BlockControls group="block">
				<AlignmentControl
					value={textAlign}
					onChange={(newAlign) => setAttributes({ textAlign: newAlign })}
				/>
			</BlockControls>
			<View style={[styles.figure, { borderColor, backgroundColor: style.backgroundColor }]}>
				<RichText
					identifier="value"
					value={value}
					onChange={(html) => setAttributes({ value: html })}
					accessibilityLabel={__('Pullquote text')}
					placeholder={__('Add quote')}
					textAlign={textAlign || 'center'}
					style={{ ...colors, fontSize: style.fontSize || 18 }}
				/>
				{(isSelected || isCited) && (
					<RichText
						identifier="citation"
						value={citation}
						onChange={(html) => setAttributes({ citation: html })}
						accessibilityLabel={__('Pullquote citation text')}
						placeholder={__('Add citation')}
						textAlign={textAlign || 'center'}
						style={{ ...colors, fontSize: 14, ...(isOver ? styles.over : styles.citation) }}
						__unstableMobileNoFocusOnMount
						__unstableOnSplitAtEnd={() =>
							insertBlocksAfter?.([createBlock(getDefaultBlockName()!)])
						}
					/>
				)}
			</View>
		</>
	);
}
