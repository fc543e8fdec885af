import { type BlockAttributeValues, getBlockType } from '@veltrane/blocks';
import { useSelect } from '@veltrane/data/react';
import { type ComponentType, useMemo } from 'react';
import { unlock } from '../../lock-unlock';
import { store } from '../../store';
import type { Selectors } from '../../store/actions/thunk';
import type { PresetColor, PresetFontSize } from '../../store/settings';
import { getLook, type Look, type Presets } from './look';

interface BlockProps {
	clientId: string;
	name: string;
	attributes: BlockAttributeValues;
	wrapperProps?: { style?: object };
}

/** The same object until something of the look has changed: most key strokes change none of it. */
function useLook({ clientId, name, attributes }: BlockProps): Look | undefined {
	const { style, textColor, backgroundColor, borderColor, fontSize } = attributes;
	return useSelect(
		(select) => {
			const type = getBlockType(name);
			if (!type || !(style || textColor || backgroundColor || borderColor || fontSize)) {
				return undefined;
			}
			const getPresets = (): Presets => {
				const [fontSizes = [], ...palettes] = unlock<Selectors>(select(store)).getBlockSettings(
					clientId,
					'typography.fontSizes',
					'color.palette.custom',
					'color.palette.theme',
					'color.palette.default',
				) as [PresetFontSize[]?, ...(PresetColor[] | undefined)[]];
				return {
					'font-size': fontSizes.map(({ slug, size }) => ({ slug, value: size })),
					color: palettes
						.flatMap((palette) => palette ?? [])
						.map(({ slug, color }) => ({ slug, value: color })),
				};
			};
			return getLook(
				type,
				{ style, textColor, backgroundColor, borderColor, fontSize },
				getPresets,
			);
		},
		[clientId, name, style, textColor, backgroundColor, borderColor, fontSize],
	);
}

/** Shows a block with the look that its attributes give it. */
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
