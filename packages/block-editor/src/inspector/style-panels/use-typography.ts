import { type BlockAttributeValues, hasBlockSupport } from '@veltrane/blocks';
import type { FontSize } from '@veltrane/components';
import { useSettings } from '../../edit-context';
import { setImmutably } from '../../store/object-path';
import type { PresetFontSize } from '../../store/settings';
import { useHasTypographyPanel } from '../../styles/config/typography-choices';
import { useFontSizes } from '../../styles/preset-attributes/use-presets';
import { getOwnValue } from '../../styles/global-styles/own-values';
import { cleanEmptyObject } from '../../styles/supports/clean-empty-object';
import { type StylePanelProps, useAttributes } from './use-attributes';

type ThemeFontSize = PresetFontSize & FontSize;

const ATTRIBUTES = ['fontSize', 'style'];

const withTypography = (style: unknown, key: string, value: unknown): BlockAttributeValues => ({
	style: cleanEmptyObject(setImmutably(style as object, ['typography', key], value)),
});

export interface OfferedSizes {
	fontSizes: ThemeFontSize[];
	disableCustomFontSizes: boolean;
}

/** The font sizes that the block around may have; nothing where it has no choice of its typography. */
export function useOfferedSizes({
	name,
	settings,
}: Pick<StylePanelProps, 'name' | 'settings'>): OfferedSizes | undefined {
	const [fontSizes = [], isCustomSizeOn] = useSettings(
		'typography.fontSizes',
		'typography.customFontSize',
	) as [ThemeFontSize[]?, boolean?];
	// The sizes of an editor without a theme are in no tree of settings.
	const hasSizes = fontSizes.length > 0 && hasBlockSupport(name, 'typography.fontSize');
	return useHasTypographyPanel(settings) || hasSizes
		? { fontSizes, disableCustomFontSizes: !isCustomSizeOn }
		: undefined;
}

export interface TypographyProps extends Pick<StylePanelProps, 'clientId' | 'setAttributes'> {
	offered: OfferedSizes;
}

/** The properties of the controls for a block's font size and line height. */
export function useTypography({ clientId, setAttributes, offered }: TypographyProps) {
	const { fontSizes } = offered;
	const named = useFontSizes(clientId);
	const { fontSize, style } = useAttributes(clientId, ATTRIBUTES);
	const own = style?.typography;
	const setFontSize = (size?: string | number, chosen?: { slug: string }) => {
		const slug = (chosen ?? fontSizes.find((preset) => preset.size === size))?.slug;
		setAttributes({
			fontSize: slug,
			...withTypography(style, 'fontSize', slug ? undefined : size),
		});
	};
	return {
		fontSize: {
			...offered,
			value:
				named.find(({ slug }) => slug === fontSize)?.size ??
				getOwnValue(own?.fontSize, { fontSizes: named }) ??
				fontSize,
			onChange: setFontSize,
		},
		lineHeight: {
			value: own?.lineHeight,
			onChange: (value?: number) => setAttributes(withTypography(style, 'lineHeight', value)),
		},
	};
}
