import { type BlockAttributeValues, getBlockType } from '@veltrane/blocks';
import { useSelect } from '@veltrane/data/react';
import { type ComponentType, useMemo } from 'react';
import { getNamedPresets } from '../preset-attributes/use-presets';
import { getLook, type Look, type Presets } from './look';

interface BlockProps {
	clientId: string;
	name: string;
	attributes: BlockAttributeValues;
	wrapperProps?: { style?: object };
}

/**
 * Returns the styles that a block's attributes give it. The object stays the same until one of the styles
 * changes, which most key strokes don't do.
 */
function useLook({ clientId, name, attributes }: BlockProps): Look | undefined {
	const { style, textColor, backgroundColor, borderColor, fontSize } = attributes;
	return useSelect(
		(select) => {
			const type = getBlockType(name);
			if (!type || !(style || textColor || backgroundColor || borderColor || fontSize)) {
				return undefined;
			}
			const getPresets = (): Presets => ({
				'font-size': getNamedPresets(select, clientId, 'typography.fontSizes').map(
					({ slug, size }) => ({ slug, value: size }),
				),
				color: getNamedPresets(select, clientId, 'color.palette').map(({ slug, color }) => ({
					slug,
					value: color,
				})),
			});
			return getLook(
				type,
				{ style, textColor, backgroundColor, borderColor, fontSize },
				getPresets,
			);
		},
		[clientId, name, style, textColor, backgroundColor, borderColor, fontSize],
	);
}

/** Wraps a block's view so that it gets the styles from the block's attributes. */
export const withLook = (BlockView: ComponentType<BlockProps>): ComponentType<BlockProps> =>
	function BlockWithLook(props) {
		const { wrapperProps } = props;
		const look = useLook(props);
		const withStyle = useMemo(
			() => look && { ...wrapperProps, style: { ...wrapperProps?.style, ...look } },
			[wrapperProps, look],
		);
		return <BlockView {...props} wrapperProps={withStyle ?? wrapperProps} />;
	};
