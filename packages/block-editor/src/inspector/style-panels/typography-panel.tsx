import { type BlockAttributeValues, hasBlockSupport } from '@veltrane/blocks';
import { type FontSize, FontSizePicker, PanelBody } from '@veltrane/components';
import { __ } from '@veltrane/i18n';
import type { ReactNode } from 'react';
import { useSettings } from '../../edit-context';
import { InspectorControls } from '../inspector-controls';
import { LineHeightControl } from '../line-height';
import { setImmutably } from '../../store/object-path';
import type { PresetFontSize } from '../../store/settings';
import { cleanEmptyObject } from '../../styles/supports/clean-empty-object';
import type { StylePanelProps } from './color-panel';

type ThemeFontSize = PresetFontSize & FontSize;

const withTypography = (style: unknown, key: string, value: unknown): BlockAttributeValues => ({
	style: cleanEmptyObject(setImmutably(style as object, ['typography', key], value)),
});

/** The size and the line height of a block's text, in its settings. */
export function TypographyPanel({ name, attributes, setAttributes }: StylePanelProps): ReactNode {
	const [fontSizes = [], isCustomSizeOn, isLineHeightOn] = useSettings(
		'typography.fontSizes',
		'typography.customFontSize',
		'typography.lineHeight',
	) as [ThemeFontSize[]?, boolean?, boolean?];
	const { fontSize, style } = attributes;
	const hasSizes = fontSizes.length > 0 || isCustomSizeOn;
	const isShown =
		(hasSizes && hasBlockSupport(name, 'typography.fontSize')) ||
		(isLineHeightOn && hasBlockSupport(name, 'typography.lineHeight'));
	if (!isShown) return null;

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
