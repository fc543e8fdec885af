import { type BlockAttributeValues, hasBlockSupport } from '@veltrane/blocks';
import { type FontSize, FontSizePicker, PanelBody } from '@veltrane/components';
import { __ } from '@veltrane/i18n';
import type { ReactNode } from 'react';
import { useSettings } from '../../edit-context';
import { InspectorControls } from '../inspector-controls';
import { LineHeightControl } from '../line-height';
import { setImmutably } from '../../store/object-path';
import type { PresetFontSize } from '../../store/settings';
import { useHasTypographyPanel } from '../../styles/config/typography-choices';
import { cleanEmptyObject } from '../../styles/supports/clean-empty-object';
import { type StylePanelProps, useAttributes } from './use-attributes';

type ThemeFontSize = PresetFontSize & FontSize;

const ATTRIBUTES = ['fontSize', 'style'];

const withTypography = (style: unknown, key: string, value: unknown): BlockAttributeValues => ({
	style: cleanEmptyObject(setImmutably(style as object, ['typography', key], value)),
});

/** The size and the line height of a block's text, in its settings. */
export function TypographyPanel({
	clientId,
	name,
	setAttributes,
	settings,
}: StylePanelProps): ReactNode {
	const [fontSizes = [], isCustomSizeOn] = useSettings(
		'typography.fontSizes',
		'typography.customFontSize',
	) as [ThemeFontSize[]?, boolean?];
	const { fontSize, style } = useAttributes(clientId, ATTRIBUTES);
	// The sizes of an editor without a theme are in no tree of settings.
	const hasSizes = fontSizes.length > 0 && hasBlockSupport(name, 'typography.fontSize');
	if (!useHasTypographyPanel(settings) && !hasSizes) return null;

	const own = style?.typography;
	const preset = fontSizes.find(({ slug }) => slug === fontSize);
	const setFontSize = (size?: string) => {
		const slug = fontSizes.find((choice) => choice.size === size)?.slug;
		setAttributes({
			fontSize: slug,
			...withTypography(style, 'fontSize', slug ? undefined : size),
		});
	};
	return (
		<InspectorControls>
			<PanelBody title={__('Typography')}>
				<FontSizePicker
					fontSizes={fontSizes}
					disableCustomFontSizes={!isCustomSizeOn}
					value={preset?.size ?? own?.fontSize ?? fontSize}
					onChange={setFontSize}
				/>
				<LineHeightControl
					value={own?.lineHeight}
					onChange={(value) => setAttributes(withTypography(style, 'lineHeight', value))}
				/>
			</PanelBody>
		</InspectorControls>
	);
}
