import { __unstableGetBlockProps } from '@veltrane/blocks';
import type { StyleProp, ViewStyle } from 'react-native';

/** The properties of a block's outermost view, which fills its place unless it says otherwise. */
export function useBlockProps<Props extends { style?: StyleProp<ViewStyle> }>(
	props: Props = {} as Props,
) {
	return { ...props, style: [{ flex: 1 }, props.style] };
}

useBlockProps.save = __unstableGetBlockProps;
