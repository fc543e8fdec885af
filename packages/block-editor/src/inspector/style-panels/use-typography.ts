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

/**
 * Returns the font sizes that the user can choose for the current block, or undefined if the block has no
 * typography settings.
 */
export function useOfferedSizes({
	name,
	settings,
}: Pick<StylePanelProps, 'name' | 'settings'>): OfferedSizes | undefined {
	const [fontSizes = [], isCustomSizeOn] = useSettings(
		'typography.fontSizes',
		'typography.customFontSize',
	) as [ThemeFontSize[]?, boolean?];
	// Without a theme, the font sizes are in the editor's flat settings, which `useHasTypographyPanel`
	// doesn't read.
	const hasSizes = fontSizes.length > 0 && hasBlockSupport(name, 'typography.fontSize');
	return useHasTypographyPanel(settings) || hasSizes
		? { fontSizes, disableCustomFontSizes: !isCustomSizeOn }
		: undefined;
}

export interface TypographyProps extends Pick<StylePanelProps, 'clientId' | 'setAttributes'> {
	offered: OfferedSizes;
}

/** Returns the props for the controls of a block's font size and line height. */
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
