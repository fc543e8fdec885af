import { usePreferredColorSchemeStyle } from '@veltrane/compose';
import { Children, cloneElement, isValidElement } from 'react';
import type { ReactNode, Ref } from 'react';
import { StyleSheet, View } from 'react-native';
import type { ColorValue, StyleProp, TextStyle, ViewStyle } from 'react-native';

/** The parts of a block's merged style that a quotation uses. */
export type QuotationStyle = ViewStyle & {
	color?: ColorValue;
	fontSize?: unknown;
	lineHeight?: unknown;
	baseColors?: { color?: { text?: ColorValue } };
};

interface BlockQuotationProps {
	style?: QuotationStyle;
	children?: ReactNode;
	ref?: Ref<View>;
}

/** The props that a quotation reads and sets on its children. */
interface PartProps {
	identifier?: string;
	attributeKey?: string;
	style?: StyleProp<TextStyle>;
	tagsToEliminate?: string[];
}

/**
 * The container of a quotation, with a border in the colour of its text. The child with the `identifier`
 * "citation" is styled as the citation.
 */
export function BlockQuotation({ style = {}, children, ref }: BlockQuotationProps) {
	// `baseColors`, `fontSize` and `lineHeight` are for texts, and no part of the container's style.
	const { baseColors, fontSize: _size, lineHeight: _height, ...blockStyle } = style;
	const { color, backgroundColor } = blockStyle;
	const baseColor = baseColors?.color?.text;
	const textStyle = { ...(color && { color }), ...(backgroundColor && { backgroundColor }) };
	return (
		<View
			ref={ref}
			style={[
				usePreferredColorSchemeStyle(styles.vtBlockQuoteLight, styles.vtBlockQuoteDark),
				baseColor && { borderStartColor: baseColor },
				color && { borderStartColor: color },
				blockStyle,
				backgroundColor && styles.paddingWithBackground,
			]}
		>
			{Children.map(children, (child) => {
				if (!isValidElement<PartProps>(child)) {
					return child;
				}
				const { identifier, attributeKey } = child.props;
				if ((identifier ?? attributeKey) === 'citation') {
					return cloneElement(child, { style: { ...styles.vtBlockQuoteCitation, ...textStyle } });
				}
				if (identifier === 'value') {
					return cloneElement(child, { tagsToEliminate: ['div'], style: textStyle });
				}
				return child;
			})}
		</View>
	);
}

const border = {
	borderStartWidth: 4,
	paddingStart: 16,
} as const;

const styles = StyleSheet.create({
	vtBlockQuoteLight: { ...border, borderStartColor: '#000' },
	vtBlockQuoteDark: { ...border, borderStartColor: '#fff' },
	vtBlockQuoteCitation: { marginTop: 16, fontSize: 14 },
	paddingWithBackground: { paddingTop: 13 },
});
