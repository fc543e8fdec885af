import {
	type BlockEditProps,
	__experimentalUseColorProps as useColorProps,
	useBlockProps,
} from '@veltrane/block-editor';
import { HorizontalRule } from '@veltrane/components';
import type { ReactNode } from 'react';
import { StyleSheet } from 'react-native';
import { useOpacityUpgrade } from './use-opacity-upgrade';
import type { SeparatorAttributes } from './index';

const styles = StyleSheet.create({
	// Nobody can hit a line of two points. So the space that the list leaves above and below it belongs to it.
	touchArea: { paddingVertical: 8, marginVertical: -8 },
});

export function SeparatorEdit({
	attributes,
	setAttributes,
}: BlockEditProps<SeparatorAttributes>): ReactNode {
	useOpacityUpgrade(attributes, setAttributes);
	const color = useColorProps(attributes).style.backgroundColor as string | undefined;
	return (
		<HorizontalRule
			// A phone would leave out a view that shows nothing, and with it the area.
			{...useBlockProps({ collapsable: false, style: styles.touchArea })}
			lineStyle={color && { backgroundColor: color }}
		/>
	);
}
