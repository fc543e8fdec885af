import { __unstableGetBlockProps } from '@veltrane/blocks';
import type { StyleProp, ViewStyle } from 'react-native';

/** Returns the props for a block's outermost view, which by default fills the available space. */
export function useBlockProps<Props extends { style?: StyleProp<ViewStyle> }>(
	props: Props = {} as Props,
) {
	return { ...props, style: [{ flex: 1 }, props.style] };
}

useBlockProps.save = __unstableGetBlockProps;
